#include "car/promotion/JingZhunModel.h"

#include "car/Reports.h"
#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"
#include "model/VerificationCodeManager.h"

namespace velmora {
namespace {

constexpr quint32 WHOLE_CITY_PERCENT = 100;

QList<CpcCityInfo> cityInfosOf(const ClickPromotionTerms& terms) {
  QList<CpcCityInfo> infos;
  for (const int id : terms.cities) infos += CpcCityInfo{id, {}, WHOLE_CITY_PERCENT};
  return infos;
}

template <class Message>
Message withTerms(Message change, const ClickPromotionTerms& terms) {
  change.bid = int(terms.bid.fen());
  change.budget = int(terms.budget.fen());
  change.city_info_list = cityInfosOf(terms);
  return change;
}

template <class Message>
Message changeOf(const ClickPromotionIds& ids) {
  Message change;
  change.subscribe_id = ids.subscribe_id;
  if constexpr (requires { change.creative_id; }) change.creative_id = ids.creative_id;
  return change;
}

// Returns the cities and prices to send. Those that the dealer has not edited are taken from `entry`, as just read from
// the server. If `entry` contains no promotion, or the form knew of none, all are taken from the form.
ClickPromotionTerms termsOver(const CpcEntry& entry, const Edited<ClickPromotionTerms>& wanted) {
  ClickPromotionTerms terms = wanted.edited();
  if (entry.subscribe_id == 0 || terms.ids.subscribe_id == 0) return terms;
  ClickPromotionTerms now{{}, {}, Money::fromFen(entry.bid), Money::fromFen(entry.budget)};
  for (const CpcCityInfo& city : entry.city_info_list) now.cities += city.displocal_id;
  terms.cities = wanted.over(now, &ClickPromotionTerms::cities);
  terms.bid = wanted.over(now, &ClickPromotionTerms::bid);
  terms.budget = wanted.over(now, &ClickPromotionTerms::budget);
  return terms;
}

auto asEntry(const Reply<CpcEntry>& reply) {
  return [reply](const auto& answer) { answer ? reply(CpcEntry(*answer)) : reply(answer.failure()); };
}

QList<DispLocal> fromBeijingOn(QList<DispLocal> cities) {
  const auto beijing = std::ranges::find(cities, QString("北京"), &DispLocal::displocal_name);
  std::ranges::rotate(cities, beijing);
  return cities;
}

}  // namespace

// Sends a change. If the server has asked for an SMS code, the code that the dealer has typed is sent, too. When the
// server has answered, the code is cleared: the next change needs a new one.
template <class Receipt, class Operation, class Message>
void JingZhunModel::sendGuarded(Operation operation, Message change, const Reply<Nothing>& reply) {
  if (!UserInfo::isOnline) return reply(Failure{ResultCode::FAIL_OFFLINE, "您已经掉线"});
  VerificationCodeManager& codes = VerificationCodeManager::getInstance();
  if (!codes.userAccountIsSafe) change.sms_code = codes.smsCode;
  change.timeOut = Changes::LISTENING_MS;
  const auto answered = [&codes, reply](const Outcome<Nothing>& done) {
    if (!done && done.failure().code != ResultCode::FAIL_SERVER) return reply(done);
    codes.userAccountIsSafe = done || done.failure().serverCode != RespErrorCodes::PB_RESP_SMS_CODE;
    codes.smsCode.clear();
    if (done) return reply(done);
    // A failure with a text is a refusal: the server has changed nothing, and the text says why. The caller learns this
    // from the code FAIL_OTHER_SERVER. A failure without a text keeps the code FAIL_SERVER, because the server may have
    // made the change before it failed.
    Failure refusal = done.failure();
    if (!codes.userAccountIsSafe) refusal.text = "操作存在风险";
    if (!refusal.text.isEmpty()) refusal.code = ResultCode::FAIL_OTHER_SERVER;
    reply(refusal);
  };
  line_.confirm<Receipt>(IMSocket::vip(), operation, change, &CpcReceipt::resp_data, answered);
}

JingZhunModel::JingZhunModel() {
  using namespace JingZhunEvent;
  serve(INIT_JING_ZHUN, [this](const QString& postID, const auto& answer) { getCpcEntry(postID, answer); });
  serve(LOAD_CITY_LIST, &JingZhunModel::loadCityList);
  serve(CHANGE_CITY, &JingZhunModel::changeCity);
  defineChanges();
}

void JingZhunModel::getCpcEntry(const QString& postID, const Reply<CpcEntry>& reply, quint32 timeOut) {
  line_.ask<GetCpcEntryResp>(IMSocket::vip(), &IVip::getCpcEntry, GetCpcEntryReq{{.timeOut = timeOut}, postID},
                             asEntry(reply));
}

void JingZhunModel::loadCityList(const Reply<QList<DispLocal>>& reply) {
  if (!cityList_.isEmpty()) return reply(cityList_);
  const GetGetDisplocalReq country{{.timeOut = 200'000}, 0, DisplocalGetType::DISPLOCAL_GET_CHILD};
  line_.ask<GetGetDisplocalResp>(IMSocket::vip(), &IVip::getDisplocal, country, [this, reply](const auto& answer) {
    if (!answer) return reply(answer.failure());
    cityList_ = fromBeijingOn(answer->disp_locals);
    cityList_.isEmpty() ? reply(Failure{ResultCode::FAIL_SERVER_DATA}) : reply(cityList_);
  });
}

void JingZhunModel::changeCity(const ClickPromotionTerms& terms, const Reply<CpcEntry>& reply) {
  line_.ask<GetCpcEntryByCityResp>(IMSocket::vip(), &IVip::getCpcEntryByCity,
                                   GetCpcEntryByCityReq{{}, terms.ids.postID, cityInfosOf(terms)}, asEntry(reply));
}

void JingZhunModel::defineChanges() {
  using namespace JingZhunEvent;
  using enum ClickPromotionStatus;
  Changes::instance()
      .define(UPLOAD_JING_ZHUN)
      .to([](const Edited<ClickPromotionTerms>& wanted) {
        return ChangeTarget{wanted.edited().ids.postID, wanted.edited().ids.title};
      })
      .over<CpcEntry>(
          [this](const auto& wanted, const auto& reply) {
            getCpcEntry(wanted.edited().ids.postID, reply, LineCalls::ANSWER_MS);
          },
          std::bind_front(&JingZhunModel::upload, this))
      .undoing(DELETE_JING_ZHUN)
      .then([this](const Edited<ClickPromotionTerms>& wanted, Nothing) {
        const ClickPromotionIds& ids = wanted.edited().ids;
        if (ids.subscribe_id != 0) return;  // editing an existing promotion does not change its status
        broadcast(CarPostEvent::CLICK_PROMOTION_STATUS_CHANGED, ids.postID, IN_USE);
        ReportLog::report(CarReportLogData::CAR_CREAT_JING_ZHUN_SUCCESS);
      })
      .saying([](auto&, auto&) { return "操作成功"; })
      .orSaying("精准操作失败");
  defineSwitch<StopCpcResp, StopCpcReq>(STOP_JING_ZHUN, &IVip::stopCpc, PAUSED).undoing(BEGIN_JING_ZHUN);
  defineSwitch<BeginCpcResp, BeginCpcReq>(BEGIN_JING_ZHUN, &IVip::beginCpc, IN_USE)
      .undoing(STOP_JING_ZHUN)
      .reporting([this](const ClickPromotionIds& ids, bool isDone) {
        // After a start without an answer, the promotion's screen shows it as running, because it might cost money. Now
        // it is known that the promotion was not started, so tell the screens that it is paused.
        if (!isDone && !Changes::instance().isOpen(BEGIN_JING_ZHUN, ids.postID))
          broadcast(CarPostEvent::CLICK_PROMOTION_STATUS_CHANGED, ids.postID, PAUSED);
      });
  defineSwitch<DeleteCpcResp, DeleteCpcReq>(DELETE_JING_ZHUN, &IVip::deleteCpc, NOT_USED)
      .undoing(UPLOAD_JING_ZHUN)
      .undoing(STOP_JING_ZHUN)
      .undoing(BEGIN_JING_ZHUN);
}

// Defines `change`, which sends `operation` and gives the promotion this `status`.
template <class Receipt, class Message, class Operation>
ChangeDefinition<ClickPromotionIds, Nothing>& JingZhunModel::defineSwitch(const Change<ClickPromotionIds>& change,
                                                                          Operation operation,
                                                                          ClickPromotionStatus status) {
  return Changes::instance()
      .define(change,
              [this, operation](const ClickPromotionIds& ids, const auto& reply) {
                sendGuarded<Receipt>(operation, changeOf<Message>(ids), reply);
              })
      .to(&ClickPromotionIds::postID, &ClickPromotionIds::title)
      .repeatable()
      .then([this, status](const ClickPromotionIds& ids, Nothing) {
        broadcast(CarPostEvent::CLICK_PROMOTION_STATUS_CHANGED, ids.postID, status);
      })
      .orSaying("网络不给力");
}

// Changes the post's promotion, or creates one if there is none. `now` is the promotion as just read from the server;
// nullopt if that failed. Then no promotion is created, because the post may already have one.
void JingZhunModel::upload(const Edited<ClickPromotionTerms>& wanted, const std::optional<CpcEntry>& now,
                           const Reply<Nothing>& reply) {
  if (!now && wanted.edited().ids.subscribe_id == 0) return reply(Failure{ResultCode::FAIL_OTHER_SERVER_DATA});
  const CpcEntry entry = now.value_or(CpcEntry());
  const ClickPromotionTerms terms = termsOver(entry, wanted);
  if (terms.bid > terms.budget) return reply(Failure{ResultCode::FAIL_CLIENT, JingZhunEvent::BID_ABOVE_BUDGET});
  ClickPromotionIds ids = terms.ids;
  if (ids.subscribe_id == 0) ids.subscribe_id = entry.subscribe_id;
  if (ids.subscribe_id != 0)
    return sendGuarded<UpdateCpcInfoResp>(&IVip::updateCpcInfo, withTerms(changeOf<UpdateCpcInfoReq>(ids), terms),
                                          reply);
  SubmitToCpcReq creation;
  creation.info_id = ids.postID;
  sendGuarded<SubmitToCpcResp>(&IVip::submitToCpc, withTerms(creation, terms), reply);
}

}  // namespace velmora
