#include "desk/CheckInCalls.h"

#include "desk/BrokerRegistrationManager.h"
#include "imsocket/IMSocket.h"
#include "imsocket/sign/ISign.h"
#include "platform/PlatformManager.h"
#include "ui/alerts/TinyAlertView.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr double CHECK_IN_HINT_SECONDS = 3;

QString wordsFor(const Outcome<SignInResp>& outcome, const QString& countColor) {
  if (outcome && outcome->remain_sign_count > 0)
    return QString("签到成功<br><font color='#99928D'>还可以签到<font color='%1'>%2</font>个小区</font>")
        .arg(countColor)
        .arg(outcome->remain_sign_count);
  if (outcome) return "签到成功<br><font color='#99928D'>今日签到已满</font>";
  switch (outcome.failure().serverCode) {
    case ConstPBSignRespCodes::PB_RESP_SIGN_IN_COUNT_EXCEED:
      return "今日签到已满，明日可继续签到";
    case ConstPBSignRespCodes::PB_RESP_REPEAT_SIGN_IN:
      return "签到失败<br><font color='#99928D'>此小区已经签到</font>";
    default:
      return "签到失败<br><font color='#99928D'>请重新尝试</font>";
  }
}

}  // namespace

std::shared_ptr<const LocationVo> checkInPosition() {
  const auto fix = PlatformManager::instance().locationManager().vo;
  return fix && LocationVo::isPlace(fix->b_latitude, fix->b_lontitude) ? fix : nullptr;
}

void reportCheckIn(const char* key) {
  ReportLog::startReport(UserInfo::getInstance().selfUid, key);
}

void reportCheckIn(const char* key, const VilageInfo& community) {
  ReportLog::startReport(UserInfo::getInstance().selfUid, key, {"communityId", "communityName"},
                         {QString::number(community.vilage_id), community.vilage_name});
}

void tellCheckIn(const Outcome<SignInResp>& outcome, const QString& countColor) {
  TinyAlertView::instance().showMarkedUpHint(wordsFor(outcome, countColor),
                                             outcome ? TinyAlertMode::STATE_SUCCESS : TinyAlertMode::STATE_WARN,
                                             CHECK_IN_HINT_SECONDS);
}

void CheckInCalls::askNearby(const Reply<GetNearVilageResp>& reply) {
  const auto here = checkInPosition();
  if (!here) return reply(Failure{});
  GetNearVilageReq request;
  request.latitude = here->b_latitude;
  request.longitude = here->b_lontitude;
  line_.ask(IMSocket::sign(), &ISign::GetNearVilage, request, reply);
}

void CheckInCalls::signIn(const VilageInfo& community, const UserInfo& user, const VipUserInfo& membership,
                          const Reply<SignInResp>& reply) {
  SignInReq request;
  request.vilage_id = community.vilage_id;
  request.name = user.realName.isEmpty() ? user.account : user.realName;
  request.company = membership.userServerCompany();
  if (const std::set<int> categories = membership.getSupportCate(); categories.size() == 1)
    request.cate_id = quint32(*categories.begin());
  if (const auto here = checkInPosition()) {
    request.latitude = here->b_latitude;
    request.longitude = here->b_lontitude;
  }
  line_.ask<SignInResp>(IMSocket::sign(), &ISign::signIn, request,
                        [id = community.vilage_id, reply](const Outcome<SignInResp>& outcome) {
                          if (outcome) BrokerRegistrationManager::getInstance().noteCheckIn(id, *outcome);
                          reply(outcome);
                        });
}

}  // namespace velmora
