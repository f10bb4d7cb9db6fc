/*
 * Answers the requests that the campaign's screens send. Sharing goes through the platform's share
 * kit or the clipboard, phone numbers go to the report server by web request, and rewards come
 * from the statistics service over the socket. The parts meet in the stored phone number: submit()
 * writes it after a successful report, and myNumber() reads it for the invitation text. The number
 * should therefore be submitted before an invitation is shared.
 */
#include "settings/invite/InviteFriendNewModel.h"

#include "events/Reports.h"
#include "imsocket/IMSocket.h"
#include "imsocket/statis/Istatis.h"
#include "model/Config.h"
#include "platform/GetAddress.h"
#include "platform/PlatformManager.h"
#include "runtime/Device.h"
#include "services/changes/Changes.h"
#include "settings/invite/InviteFriendEvent.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "ui/alerts/TinyAlertView.h"
#include "utils/AppConfig.h"

namespace velmora {
namespace {

using namespace InviteFriendEvent;

// The key under which submit() stores the number and myNumber() finds it again. With a different
// key, numbers already stored on a device would no longer be found.
constexpr char MY_NUMBER[] = "myNumber";
constexpr quint32 MOST_INVITED = 100;

// The link has the channel, such as SMS, so that the landing page knows how the invitation was sent.
QString invitationText(const QString& channel) {
  // Reads the phone number at each call, so a newly submitted one is used at once. If none is
  // stored, the sentence has a gap where the number belongs, so callers need a stored number.
  return "给你推荐一个应用，叫“OrvaneVelmora”，"
         " 是Orvane商家专属营销平台，"
         "手机上免费做生意，客户上门如此简单！现在下载安装，"
         "在里面输入我的手机号" +
         InviteFriendNewModel::myNumber() + "，我们都能领" + AppBuildConfig::active_gift + AppBuildConfig::activeTitle +
         "，" + "下载地址：" + Config::UPDATE_LINK() + "/wx/hyyq.htm?from=" + channel;
}

// Only the text differs between destinations, through the channel at the end of its link. The
// title and both site links are the same for each.
void shareInvitation(IShareKit::Target destination, const QString& channel) {
  const QString home = Config::UPDATE_LINK();
  PlatformManager::instance().share().share(destination, {.title = ShareSite::NAME,
                                                          .text = invitationText(channel),
                                                          .titleUrl = home,
                                                          .imageUrl = home + "/mobile/static/invite/invite01.png",
                                                          .site = ShareSite::SLOGAN,
                                                          .siteUrl = home});
}

// The presence of an amount, not its size, tells a reward from a heading. With 5, the right side
// reads "+5元"; with 0 it reads "+0元" and is still no heading; without an amount, the line is a
// heading and its right side stays empty.
std::shared_ptr<RewardLine> rewardLine(const QString& left, std::optional<quint32> money = {}) {
  const auto line = std::make_shared<RewardLine>();
  line->left = left;
  line->isHeading = !money;
  if (money) line->right = QString("+%1元").arg(*money);
  return line;
}

// Without a name or a reward there is nothing to show, so the result is empty and the screen adds
// no line.
RewardLines inviterOf(const StatisInviteDataResp& inviter) {
  if (inviter.name.isEmpty() || inviter.money == 0) return {};
  return {rewardLine(inviter.name + "邀请了您", inviter.money)};
}

// The heading is added only if at least one friend follows it. Two friends give three lines, and
// no friends give none, which lets the screen show its hint for an empty list.
RewardLines invitedOf(const StatisInvitedListResp& list) {
  if (list.info.isEmpty()) return {};
  RewardLines lines{rewardLine("你邀请了以下小伙伴：")};
  for (const InvitedInfoValue& invited : list.info) lines.push_back(rewardLine(invited.mobile, invited.money));
  return lines;
}

// Returns a callback that passes the server's answer, converted by `read`, on to `answer`. If the server has no data,
// LineCalls reports a failure with the server code 0. `answer` then gets an empty result instead.
template <class Figures, class Read, class Answered>
Reply<Figures> reading(Read read, const Answer<Answered>& answer) {
  // The callback runs after this function has returned, so it keeps copies of both arguments.
  // std::invoke accepts a pointer to a field, as for the sum, as well as a function such as
  // inviterOf. The empty result is 0 for the sum and no lines for the lists.
  return [read, answer](const Outcome<Figures>& figures) {
    if (figures) return answer(Answered(std::invoke(read, *figures)));
    const Failure& failure = figures.failure();
    if (failure.code == ResultCode::FAIL_SERVER && failure.serverCode == 0) return answer(Answered());
    answer(failure);
  };
}

}  // namespace

// userInfo is injected only after construction. The handlers registered here may therefore use it
// when they run, but the constructor itself must not.
InviteFriendNewModel::InviteFriendNewModel() : hints_(TinyAlertMode::STATE_WARN) {
  serveInvitation();
  serveNumbers();
  serveRewards();
}

QString InviteFriendNewModel::myNumber() {
  return CustomKeyValueProxy::getInstance().select(MY_NUMBER);
}

void InviteFriendNewModel::serveInvitation() {
  serve(SHARE_BY_WEIXIN, [] { shareInvitation(IShareKit::WECHAT_SESSION, "wxyq"); });
  serve(SHARE_BY_PENGYOUQUAN, [] { shareInvitation(IShareKit::WECHAT_TIMELINE, "pyqyq"); });
  serve(SHARE_BY_WEIBO, [] { shareInvitation(IShareKit::SINA_WEIBO, "wbyq"); });
  serve(SHARE_BY_DUANXIN, [] { shareInvitation(IShareKit::SMS, "dxyq"); });
  serve(SHARE_BY_DANGMIAN, [this] { broadcast(SHOW_DANGMIAN_VIEW); });
  serve(SHARE_BY_FUZHI, []() -> Outcome<Nothing> {
    if (PlatformManager::instance().systemManager().setClipboardData(invitationText("fzyq"))) return Nothing();
    return Failure{ResultCode::FAIL_CLIENT, "复制失败，请选择其他邀请方式"};
  });
}

void InviteFriendNewModel::serveNumbers() {
  serve(SUBMIT_MY_NUMBER, [this](const QString& number, auto answer) {
    // Passes no patience, so the default of 0 applies, whereas the submission of both numbers
    // passes Changes::LISTENING_MS.
    submit(ReportLogData::SETTING_INVITATION_DATA, number, {{"name", userInfo->account}, {"tel", number}},
           [answer](const Outcome<Nothing>& end) {
             // The text for FAIL_RECONNECT says that the app is reconnecting. That is wrong for this web request, so
             // report a network error instead.
             const bool isUnsent = !end && end.failure().code == ResultCode::FAIL_RECONNECT;
             answer(isUnsent ? Failure{ResultCode::FAIL_NETWORK} : end);
           });
  });
  Changes::instance()
      .define(SUBMIT_ALL_NUMBER,
              [this](const InvitationNumbers& numbers, const auto& reply) {
                submit(ReportLogData::SETTING_INVITED_DATA, numbers.my,
                       {{"histel", numbers.his}, {"mytel", numbers.my}}, reply, Changes::LISTENING_MS);
              })
      .to([](const InvitationNumbers& numbers) {
        // Joins both numbers, so that "A" and "B" give "A/B". The same friend with another own
        // number thus makes a different target.
        const QString both = numbers.his + '/' + numbers.my;
        return ChangeTarget{.id = both, .name = numbers.his, .contents = {both}};
      })
      .harmless()
      .orSaying("手机网络不稳定哦，请稍后再试。");
}

// Sends the report and then stores the merchant's own number on the device. `fields` is taken by
// value because the common fields are appended to it and its values are encoded in place.
void InviteFriendNewModel::submit(const char* key, const QString& ownNumber, Parameters fields,
                                  const Reply<Nothing>& reply, qint64 patienceMs) {
  PlatformManager& platform = PlatformManager::instance();
  const QString mac = GetAddress::getHardWareAddress();
  // These fields go with both kinds of report, after the caller's own. On iOS the hardware address
  // also fills "imei"; elsewhere the push manager supplies it.
  fields += Parameters{{"t", platform.platformType()},
                       {"k", key},
                       {"v", AppConfig::versionNumber()},
                       {"uid", userInfo->selfUid},
                       {"os", Device::instance().osDescription},
                       {"fpv", qVersion()},
                       {"mac", mac},
                       {"token", Clock::instance().now()},
                       {"imei", ApplicationInfo::isIOS() ? mac : platform.pushManager().imei()}};
  // Encode the values once more, since the report server decodes them twice.
  for (Parameter& field : fields)
    field = {field.name(), QString::fromLatin1(QUrl::toPercentEncoding(field.value(), ";,/?:@&=+$!*'()#"))};
  // By now each value is percent-encoded once: a space has become "%20" and "中" has become
  // "%E4%B8%AD".
  const Call call = site_.get(Config::REPORT_SERVER_URL(), fields).changing().within(patienceMs);
  call.readText([ownNumber, reply](const Outcome<QString>& page) {
    if (!page) return reply(page.failure());
    // Storing comes after the request, so a failed report leaves myNumber() as it was and the form
    // is still shown to a merchant without a number.
    if (CustomKeyValueProxy::getInstance().insert(MY_NUMBER, ownNumber)) return reply(Nothing());
    // Here the report has already been sent and only the local storing has failed. A retry sends
    // the report again.
    reply(Failure{ResultCode::FAIL_SERVER_DATA, "保存失败，请重试"});
  });
}

// Each handler answers later, when the socket replies, and reading() turns the reply into the type
// that the request promises.
void InviteFriendNewModel::serveRewards() {
  serve(GET_MY_MONEY_DATA, [this](auto answer) {
    line_.ask(IMSocket::statis(), &Istatis::queryRechangeSumReq, StatisRechangeSumReq(),
              reading<StatisRechangeSumResp>(&StatisRechangeSumResp::sum, answer));
  });
  serve(GET_INVITED_DATA, [this](auto answer) {
    line_.ask(IMSocket::statis(), &Istatis::queryInviteDataReq, StatisInviteDataReq(),
              reading<StatisInviteDataResp>(inviterOf, answer));
  });
  serve(GET_MONEY_LIST_DATA, [this](auto answer) {
    line_.ask(IMSocket::statis(), &Istatis::invitedListReq, StatisInvitedListReq{{}, "0", MOST_INVITED},
              reading<StatisInvitedListResp>(invitedOf, answer));
  });
}

}  // namespace velmora
