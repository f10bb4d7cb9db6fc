/*
 * Carries out check-ins and the requests around them. The constructor registers signIn() as the
 * handler of CLICK_REGISTRATION_EVENT and checkedIn() as the step after success, along with the
 * report and the words for both outcomes. checkedIn() updates the community's record and
 * BrokerRegistrationManager, asks the server for the new state, and then tells the screens.
 * Requests for the state have their own LineCalls object, so that cancelling one does not touch a
 * check-in or a search for communities.
 */
#include "desk/CheckInCalls.h"

#include "imsocket/IMSocket.h"
#include "imsocket/sign/ISign.h"
#include "platform/PlatformManager.h"
#include "ui/alerts/Hints.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/component/ViewNavigator.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr double CHECK_IN_HINT_SECONDS = 3;

// `left` is the number of remaining check-ins, either plain or wrapped in markup. The result has
// exactly one line break, on which tellCheckIn() relies.
QString wordsFor(const SignInResp& done, const QString& left) {
  return "签到成功\n" + (done.remain_sign_count > 0 ? "还可以签到" + left + "个小区" : QString("今日签到已满"));
}

// Adds a text to the two refusals of a check-in, which the server sends only as codes.
Failure worded(Failure failure) {
  // Failures with other codes keep the text they came with.
  if (failure.serverCode == ConstPBSignRespCodes::PB_RESP_SIGN_IN_COUNT_EXCEED)
    failure.text = "今日签到已满，明日可继续签到";
  if (failure.serverCode == ConstPBSignRespCodes::PB_RESP_REPEAT_SIGN_IN)
    failure.text = "签到失败<br><font color='#99928D'>此小区已经签到</font>";
  return failure;
}

}  // namespace

std::shared_ptr<const LocationVo> checkInPosition() {
  const auto fix = PlatformManager::instance().locationManager().vo;
  return fix && LocationVo::isPlace(fix->b_latitude, fix->b_lontitude) ? fix : nullptr;
}

void reportCheckIn(const char* key, const VilageInfo& community) {
  ReportLog::report(key, {"communityId", "communityName"},
                    {QString::number(community.vilage_id), community.vilage_name});
}

void tellCheckIn(const SignInResp& done, const QString& countColor) {
  // While the app is in the background, show a hint that stays until the merchant has read it. The usual hint below
  // closes after a few seconds.
  if (!ViewNavigator::instance().appIsActivate)
    return showPassingHint(wordsFor(done, QString::number(done.remain_sign_count)), true);
  const QString left = QString("<font color='%1'>%2</font>").arg(countColor).arg(done.remain_sign_count);
  // The line break becomes the start of a grey second line, and the tag opened there is closed at
  // the end. A second break in the words would leave a tag open.
  const QString html = wordsFor(done, left).replace("\n", "<br><font color='#99928D'>") + "</font>";
  TinyAlertView::instance().showMarkedUpHint(html, TinyAlertMode::STATE_SUCCESS, CHECK_IN_HINT_SECONDS);
}

CheckInCalls::CheckInCalls() {
  Changes::instance()
      .define(HouseEvent::CLICK_REGISTRATION_EVENT,
              [this](const CheckIn& wanted, const Reply<SignInResp>& reply) { signIn(*wanted.community, reply); })
      .to([](const CheckIn& wanted) {
        // The id identifies the target, in line with the comparison in CheckIn.
        return ChangeTarget{QString::number(wanted.community->vilage_id), wanted.community->vilage_name};
      })
      .repeatable()
      .then([this](const CheckIn& wanted, const SignInResp& done) { checkedIn(wanted.community, done); })
      .reporting([](const CheckIn& wanted, bool isDone) {
        if (isDone) reportCheckIn(wanted.report, *wanted.community);
      })
      .saying([](const CheckIn&, const SignInResp& done) {
        return wordsFor(done, QString::number(done.remain_sign_count));
      })
      .orSaying("签到失败<br><font color='#99928D'>请重新尝试</font>");
}

void CheckInCalls::askNearby(const Reply<GetNearVilageResp>& reply) {
  const auto here = checkInPosition();
  // This reply arrives before askNearby() returns, so callers must have their own state in order
  // before the call.
  if (!here) return reply(Failure{});
  GetNearVilageReq request;
  request.latitude = here->b_latitude;
  request.longitude = here->b_lontitude;
  line_.ask(IMSocket::sign(), &ISign::GetNearVilage, request, reply);
}

void CheckInCalls::askState() {
  state_.cancel();  // a late answer to the previous request would replace the answer to this one
  // takingState() runs here, before the request is sent, and not when the answer comes. A failed
  // request leaves the stored state as it is.
  const auto take = [take = BrokerRegistrationManager::getInstance().takingState()](const auto& state) {
    if (state) take(*state);
  };
  state_.ask<GetStateResp>(IMSocket::sign(), &ISign::getState, GetStateReq(), take);
}

// Needs userInfo and vipUserInfo to be set. The position is optional: without a valid one, the
// request goes out with its coordinates unset.
void CheckInCalls::signIn(const VilageInfo& community, const Reply<SignInResp>& reply) {
  SignInReq request;
  request.vilage_id = community.vilage_id;
  request.name = userInfo->realName.isEmpty() ? userInfo->account : userInfo->realName;
  request.company = vipUserInfo->userServerCompany();
  // A category is sent only if it is unambiguous; with none or several, the field keeps its
  // default.
  if (const std::set<int> categories = vipUserInfo->getSupportCate(); categories.size() == 1)
    request.cate_id = quint32(*categories.begin());
  if (const auto here = checkInPosition()) {
    request.latitude = here->b_latitude;
    request.longitude = here->b_lontitude;
  }
  request.timeOut = Changes::LISTENING_MS;
  line_.ask<SignInResp>(IMSocket::sign(), &ISign::signIn, request, [reply](const Outcome<SignInResp>& done) {
    done ? reply(done) : reply(worded(done.failure()));
  });
}

void CheckInCalls::checkedIn(const CommunityPtr& community, const SignInResp& done) {
  // The lists may hold this same record, so changing it in place updates them as well.
  community->sign_count = done.vilage_sign_count;
  community->rank = done.rank;
  community->is_signed = true;
  BrokerRegistrationManager& known = BrokerRegistrationManager::getInstance();
  known.noteCheckIn(community->vilage_id, done);
  known.putFirst(community);
  // Must follow noteCheckIn(), which raises the counter that takingState() remembers. In the
  // reverse order, the fresh answer would be taken for an outdated one and ignored.
  askState();
  broadcast(HouseEvent::GET_REGISTRATION_DATA_REFRESH);
}

}  // namespace velmora
