#include "car/promotion/JingZhunModel.h"

#include "car/CarReportLogData.h"
#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"
#include "model/VerificationCodeManager.h"
#include "services/membership/MemberPosts.h"

namespace velmora {
namespace {

constexpr quint32 WHOLE_CITY_PERCENT = 100, CITY_LIST_MS = 200'000;

QList<CpcCityInfo> cityInfosOf(const JingZhunTerms& terms) {
  QList<CpcCityInfo> infos;
  for (const int id : terms.cities) infos += CpcCityInfo{id, {}, WHOLE_CITY_PERCENT};
  return infos;
}

template <class Change>
Change withTerms(Change change, const JingZhunTerms& terms) {
  change.bid = int(terms.bid.fen());
  change.budget = int(terms.budget.fen());
  change.city_info_list = cityInfosOf(terms);
  return change;
}

template <class Change>
Change changeOf(const JingZhunIds& ids) {
  Change change;
  change.subscribe_id = ids.subscribe_id;
  if constexpr (requires { change.creative_id; }) change.creative_id = ids.creative_id;
  return change;
}

auto asEntry(const Reply<CpcEntry>& reply) {
  return [reply](const auto& answer) { reply(answer ? Outcome<CpcEntry>(*answer) : answer.failure()); };
}

QList<DispLocal> fromBeijingOn(QList<DispLocal> cities) {
  const auto beijing = std::ranges::find(cities, QString("北京"), &DispLocal::displocal_name);
  std::ranges::rotate(cities, beijing);
  return cities;
}

}  // namespace

// A code that was typed goes along until the server has had its say about it.
template <class Receipt, class Operation, class Change>
void JingZhunModel::sendGuarded(Operation operation, Change change, const Reply<Nothing>& reply) {
  VerificationCodeManager& codes = VerificationCodeManager::getInstance();
  if (!codes.userAccountIsSafe) change.sms_code = codes.smsCode;
  change.timeOut = POST_CHANGE_PATIENCE_MS;
  const auto answered = [&codes, reply](const Outcome<Nothing>& done) {
    if (done || done.failure().code == ResultCode::FAIL_SERVER)
      codes.userAccountIsSafe = done || done.failure().serverCode != RespErrorCodes::PB_RESP_SMS_CODE;
    reply(done);
  };
  line_.confirm<Receipt>(IMSocket::vip(), operation, change, &CpcReceipt::resp_data, answered);
}

JingZhunModel::JingZhunModel() {
  using namespace JingZhunEvent;
  using enum JingZhunStatus;
  serve(INIT_JING_ZHUN, &JingZhunModel::getCpcEntry);
  serve(LOAD_CITY_LIST, &JingZhunModel::loadCityList);
  serve(CHANGE_CITY, &JingZhunModel::changeCity);
  serve(UPLOAD_JING_ZHUN, [this](const JingZhunTerms& terms, auto answer) {
    const auto uploaded = [=, this](const Outcome<Nothing>& done) {
      if (done) broadcast(JING_ZHUN_UPLOADED, terms.ids.postID);
      answer(done);
    };
    terms.ids.subscribe_id == 0 ? create(terms, uploaded) : update(terms, uploaded);
  });
  serve(STOP_JING_ZHUN, [this](const JingZhunIds& ids, auto answer) {
    sendGuarded<StopCpcResp>(&IVip::stopCpc, changeOf<StopCpcReq>(ids), announcing(ids.postID, PAUSED, answer));
  });
  serve(BEGIN_JING_ZHUN, [this](const JingZhunIds& ids, auto answer) {
    sendGuarded<BeginCpcResp>(&IVip::beginCpc, changeOf<BeginCpcReq>(ids), announcing(ids.postID, IN_USE, answer));
  });
  serve(DELETE_JING_ZHUN, [this](const JingZhunIds& ids, auto answer) {
    sendGuarded<DeleteCpcResp>(&IVip::deleteCpc, changeOf<DeleteCpcReq>(ids), announcing(ids.postID, NOT_USED, answer));
  });
}

void JingZhunModel::getCpcEntry(const QString& postID, const Reply<CpcEntry>& reply) {
  line_.ask<GetCpcEntryResp>(IMSocket::vip(), &IVip::getCpcEntry, GetCpcEntryReq{{}, postID}, asEntry(reply));
}

void JingZhunModel::loadCityList(const Reply<QList<DispLocal>>& reply) {
  if (!cityList_.isEmpty()) return reply(cityList_);
  const GetGetDisplocalReq country{{.timeOut = CITY_LIST_MS}, 0, DisplocalGetType::DISPLOCAL_GET_CHILD};
  line_.ask<GetGetDisplocalResp>(IMSocket::vip(), &IVip::getDisplocal, country, [this, reply](const auto& answer) {
    if (!answer) return reply(answer.failure());
    cityList_ = fromBeijingOn(answer->disp_locals);
    cityList_.isEmpty() ? reply(Failure{ResultCode::FAIL_SERVER_DATA}) : reply(cityList_);
  });
}

void JingZhunModel::changeCity(const JingZhunTerms& terms, const Reply<CpcEntry>& reply) {
  line_.ask<GetCpcEntryByCityResp>(IMSocket::vip(), &IVip::getCpcEntryByCity,
                                   GetCpcEntryByCityReq{{}, terms.ids.postID, cityInfosOf(terms)}, asEntry(reply));
}

void JingZhunModel::create(const JingZhunTerms& terms, const Reply<Nothing>& reply) {
  SubmitToCpcReq change;
  change.info_id = terms.ids.postID;
  const auto reported = [reply](const Outcome<Nothing>& done) {
    if (done) CarReportLogData::send(CarReportLogData::CAR_CREAT_JING_ZHUN_SUCCESS);
    reply(done);
  };
  sendGuarded<SubmitToCpcResp>(&IVip::submitToCpc, withTerms(change, terms),
                               announcing(terms.ids.postID, JingZhunStatus::IN_USE, reported));
}

// A paused one stays paused.
void JingZhunModel::update(const JingZhunTerms& terms, const Reply<Nothing>& reply) {
  sendGuarded<UpdateCpcInfoResp>(&IVip::updateCpcInfo, withTerms(changeOf<UpdateCpcInfoReq>(terms.ids), terms), reply);
}

Reply<Nothing> JingZhunModel::announcing(const QString& postID, JingZhunStatus status, const Reply<Nothing>& reply) {
  return [=, this](const Outcome<Nothing>& done) {
    if (done) broadcast(CarPostEvent::JINGZHUN_STATUS_CHANGED, postID, status);
    reply(done);
  };
}

}  // namespace velmora
