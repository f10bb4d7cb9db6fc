#include "businesspay/smart/IntelligenModel.h"

#include "ui/alerts/Hints.h"

namespace velmora {
namespace {

enum AdvtState { SWITCHED_ON = 0, SWITCHED_OFF = 1 };
enum AdvtOperation { NEW_ADVT = 1, CHANGED_ADVT = 2 };

QList<PromotionTarget> targetsOf(const Json& list, const char* id, const char* name) {
  return list.list([=](const Json& one) {
    return PromotionTarget{one[id].text(), one[name].text(), one["isUse"].flag(), one["canUse"].flag()};
  });
}

// Without its subscription's id, a promotion that exists would be made a second time.
std::optional<IntelligentEntry> entryOf(const Json& data) {
  if (!data["subscribeId"].number()) return std::nullopt;
  return IntelligentEntry{.bid = {data["defaultBid"].text(), data["minBid"].yuan(), data["maxBid"].yuan()},
                          .budget = {data["defaultBudget"].text(), data["minBudget"].yuan(), data["maxBudget"].yuan()},
                          .cateId = data["cateId"].toInt(),
                          .localId = data["localId"].toInt(),
                          .cateList = targetsOf(data["cateList"], "cateId", "cateName"),
                          .localList = targetsOf(data["localList"], "localId", "localName"),
                          .offersCoupons = data["couponFlag"].toInt() != 0,
                          .couponDesc = data["couponDesc"].text(),
                          .campaignId = data["campaignId"].text(),
                          .subscribeId = data["subscribeId"].text(),
                          .creativeId = data["creativeId"].text(),
                          .picUrl = data["picUrl"].text(),
                          .advtDesc = data["advtDesc"].text(),
                          .isOn = data["advtState"] == SWITCHED_ON};
}

QString idsInUse(const QList<PromotionTarget>& targets) {
  QStringList ids;
  for (const PromotionTarget& target : targets)
    if (target.isUse) ids += target.id;
  return ids.join(',');
}

Outcome<QString> wordsOf(const Json& page) {
  const Outcome<Json> data = WEB_ENVELOPE.open(page);
  return data ? Outcome(page["errMsg"].text().trimmed()) : data.failure();
}

}  // namespace

IntelligenModel::IntelligenModel() {
  using namespace IntelligentEvent;
  serve(REQ_INTELLIGENTINFO, [this](const Promoted& post, auto answer) {
    web_.get("/business/advt/getentry/", {{"infoid", post.id()}}).read(entryOf, answer);
  });
  serve(INTELLIGENT_INFO_SUBMIT, &IntelligenModel::commit);
  serve(INTELLIGENT_STATE_SUBMIT, &IntelligenModel::switchOver);
}

Outcome<Nothing> IntelligenModel::commit(const IntelligentOrder& order) {
  if (!commits_.begin(order.post)) return Failure{ResultCode::FAIL_CLIENT, Commits::STILL_RUNNING};
  const IntelligentEntry& entry = order.entry;
  const Parameters fields{{"userId", userInfo->selfUid},
                          {"infoId", order.post.id()},
                          {"buget", entry.budget.text},
                          {"bid", entry.bid.text},
                          {"picUrl", entry.picUrl},
                          {"campaignId", entry.campaignId},
                          {"subscribeId", entry.subscribeId},
                          {"creativeId", entry.creativeId},
                          {"cateIds", idsInUse(entry.cateList)},
                          {"couponCodes", order.couponCodes.join(',')},
                          {"localIds", idsInUse(entry.localList)},
                          {"imei", buyersImei()},
                          {"opType", entry.isNew() ? NEW_ADVT : CHANGED_ADVT}};
  write("commitadvt", fields, [this, post = order.post](const Outcome<QString>& said) {
    if (said) return commits_.end(post, Commits::FINISHED);
    commits_.end(post, said.failure().code == ResultCode::FAIL_OTHER_SERVER ? Commits::REJECTED : Commits::FAILED);
  });
  return Nothing();
}

Outcome<Nothing> IntelligenModel::switchOver(const IntelligentOrder& order) {
  if (switching_.contains(order.post.id())) return Failure{ResultCode::FAIL_CLIENT, Commits::STILL_RUNNING};
  switching_.insert(order.post.id());
  const bool wanted = order.entry.isOn;
  const Parameters fields{{"userId", userInfo->selfUid},
                          {"state", wanted ? SWITCHED_ON : SWITCHED_OFF},
                          {"subscribeId", order.entry.subscribeId},
                          {"infoId", order.post.id()},
                          {"imei", buyersImei()}};
  write("updatestate", fields, [this, wanted, post = order.post](const Outcome<QString>& said) {
    switching_.remove(post.id());
    broadcast(IntelligentEvent::INTELLIGENT_STATE_SETTLED, post.id(), said ? wanted : !wanted);
    post.refreshDetail();
  });
  return Nothing();
}

void IntelligenModel::write(const QString& name, const Parameters& fields, const Reply<QString>& reply) {
  web_.post("/business/advt/" + name, fields).readPage(wordsOf, [reply](const Outcome<QString>& said) {
    reply(said);
    said ? showSuccess(said->isEmpty() ? "操作成功" : *said)
         : showWarning(textOf(said.failure(), Config::SERVER_FAIL_TEXT));
  });
}

}  // namespace velmora
