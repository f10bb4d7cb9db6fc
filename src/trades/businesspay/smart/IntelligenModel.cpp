#include "businesspay/smart/IntelligenModel.h"

namespace velmora {
namespace {

enum AdvtState { SWITCHED_ON = 0, SWITCHED_OFF = 1 };
enum AdvtOperation { NEW_ADVT = 1, CHANGED_ADVT = 2 };

QList<PromotionTarget> targetsOf(const Json& list, const char* id, const char* name) {
  return list.list([=](const Json& one) {
    return PromotionTarget{one[id].text(), one[name].text(), one["isUse"].flag(), one["canUse"].flag()};
  });
}

// Returns nullopt if the answer has no subscription id. An id of 0 means a new promotion: if a missing id were read as
// 0, the merchant could pay for a second promotion of the post.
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

Parameters termsOf(const IntelligentEntry& entry) {
  return {{"buget", entry.budget.text},
          {"bid", entry.bid.text},
          {"picUrl", entry.picUrl},
          {"cateIds", idsInUse(entry.cateList)},
          {"localIds", idsInUse(entry.localList)}};
}

}  // namespace

IntelligenModel::IntelligenModel() {
  serve(IntelligentEvent::REQ_INTELLIGENTINFO,
        [this](const Promoted& post, const auto& answer) { readEntry(post, answer); });
  defineChanges();
}

void IntelligenModel::defineChanges() {
  using namespace IntelligentEvent;
  const auto words = [](const auto&, const QString& said) { return said.isEmpty() ? "操作成功" : said; };
  Changes::instance()
      .define(INTELLIGENT_INFO_SUBMIT)
      .to([](const IntelligentOrder& order) { return order.post.thing(); })
      .over<IntelligentEntry>(
          [this](const auto& order, const auto& reply) { readEntry(order.post, reply, WebCalls::ANSWER_MS); },
          std::bind_front(&IntelligenModel::commit, this))
      .then([this](const IntelligentOrder& order, const QString&) {
        for (const QString& code : order.couponCodes) spent_.emplace(order.post.id(), code);
      })
      .reporting([](const IntelligentOrder& order, bool) { order.post.refreshDetail(); })
      .saying(words);
  Changes::instance()
      .define(INTELLIGENT_STATE_SUBMIT,
              [this](const PromotionSwitch& wanted, const Reply<QString>& reply) { switchOver(wanted, reply); })
      .to([](const PromotionSwitch& wanted) { return wanted.post.thing(); })
      .repeatable()
      .reporting([this](const PromotionSwitch& wanted, bool isDone) {
        wanted.post.refreshDetail();
        // If the server has not answered, the promotion may be running: show it as on, so that the merchant does not
        // overlook its costs. If the server has refused the change, show the former state.
        const bool isUnknown = Changes::instance().isOpen(INTELLIGENT_STATE_SUBMIT, wanted.post.id());
        broadcast(INTELLIGENT_STATE_SETTLED, wanted.post.id(), isDone ? wanted.isOn : !wanted.isOn || isUnknown);
      })
      .saying(words);
}

void IntelligenModel::readEntry(const Promoted& post, const Reply<IntelligentEntry>& reply, qint64 deadlineMs) {
  web_.get("/business/advt/getentry/", {{"infoid", post.id()}}).within(deadlineMs).read(entryOf, reply);
}

// Sends the order. `now` is the promotion as the server has it; nullopt if it could not be read.
// The merchant must not pay for two promotions of one post. If another order has created a promotion since the form was
// opened, this order changes that promotion to the values of the form. If `now` is nullopt, an order for a new
// promotion is refused.
// Coupons that an earlier order has spent are left out. This order can still contain them: if the merchant has sent it
// before the earlier one was answered, the form still offered these coupons.
void IntelligenModel::commit(IntelligentOrder current, const std::optional<IntelligentEntry>& now,
                             const Reply<QString>& reply) {
  const IntelligentEntry& his = current.entry.edited();
  if (!now && his.isNew()) return reply(Failure{ResultCode::FAIL_OTHER_SERVER_DATA});
  const IntelligentEntry known = now.value_or(his);
  const bool isWhole = his.isNew() || known.isNew();
  const auto yuan = [&](auto amount) { return Money::fromYuan(current.entry.over(known, amount).text); };
  if (!isWhole && yuan(&IntelligentEntry::bid) > yuan(&IntelligentEntry::budget))
    return reply(Failure{ResultCode::FAIL_CLIENT, IntelligentEvent::BID_ABOVE_BUDGET});
  current.couponCodes.removeIf([&](const QString& code) { return spent_.contains({current.post.id(), code}); });
  const IntelligentEntry& one = his.isNew() ? known : his;
  const Parameters order{{"userId", userInfo->selfUid},  {"infoId", current.post.id()},
                         {"campaignId", one.campaignId}, {"subscribeId", one.subscribeId},
                         {"creativeId", one.creativeId}, {"couponCodes", current.couponCodes.join(',')},
                         {"imei", buyersImei()},         {"opType", one.isNew() ? NEW_ADVT : CHANGED_ADVT}};
  const Parameters terms = isWhole ? termsOf(his) : current.entry.fieldsOver(known, termsOf);
  web_.post("/business/advt/commitadvt", order + terms).changing().readPage(wordsOf, reply);
}

void IntelligenModel::switchOver(const PromotionSwitch& wanted, const Reply<QString>& reply) {
  web_.post("/business/advt/updatestate", {{"userId", userInfo->selfUid},
                                           {"state", wanted.isOn ? SWITCHED_ON : SWITCHED_OFF},
                                           {"subscribeId", wanted.subscribeId},
                                           {"infoId", wanted.post.id()},
                                           {"imei", buyersImei()}})
      .changing()
      .readPage(wordsOf, reply);
}

}  // namespace velmora
