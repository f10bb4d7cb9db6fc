/*
 * Turns a stream entry into the icon, texts and flags that its row shows. StreamLook::of tries the
 * kinds of entry in a fixed order and hands over to the builder of the first match; whatever is
 * left is shown like a row of the message hub. The builders only read the entry and its card, and
 * fields that they do not set keep the defaults of StreamLook.
 */
#include "zp/stream/StreamLook.h"

#include "contacts/KeptMessage.h"
#include "model/MessageFeed.h"
#include "platform/PlatformManager.h"
#include "utils/TimeShift.h"
#include "zp/resumes/ZPResumeModel.h"
#include "zp/stream/Stream.h"
#include "zp/stream/StreamCards.h"

namespace velmora {
namespace {

constexpr char CHAT_ICON[] = "resource3_0/zp/chat.png", RESUME_ICON[] = "resource3_0/zp/resume.png",
               RECOMMEND_ICON[] = "resource3_0/zp/recommend.png", BUTTON_ICON[] = "resource3_0/zp/checkJob.png";

// How the cards with a résumé look, in the order of their sub-types.
constexpr struct {
  const char *icon, *action, *actionOnIos, *job;
} CARD_LOOKS[] = {
    {"resource3_0/zp/downloadMsg.png", "下载简历", "下载", "求职意向："},
    {"resource3_0/zp/applyMsg.png", "投过简历", "投递", "应聘职位："},
    {"resource3_0/zp/consighMsg.png", "赠送简历", "赠送", "求职意向："},
    {RESUME_ICON, "看过电话", "看过电话", "关注职位："},
};

// Gives an empty string for a time of 0 or less, so callers can append the result without a check.
// The row looks for these full-width brackets when it shortens the time, so change them only in
// both places.
QString bracketedTime(const RecentMessageListVo& entry) {
  const qint64 time = KeptMessage::timeOf(entry);
  return time > 0 ? "（" + DistanceTimeNow::getFormatTime(time) + "）" : QString();
}

QString shortTitle(const QString& title) {
  return title.contains("访客足迹") ? title : shortVisitorName(title);
}

StreamLook lookOfHubRow(const RecentMessageListVo& entry) {
  return {.icon = MessageFeed::iconOf(entry.type),
          .title = shortTitle(entry.title),
          .time = bracketedTime(entry),
          .description = KeptMessage::line(entry.newMessageDis),
          .badge = entry.newMessageCount};
}

// Splits the title at its first '(' so that only the name is shortened: "Li(x)" gives "Li" and
// "(x)". Without a bracket, the name is the whole title and the rest is empty. The entry must have
// a partner, which the caller has checked.
StreamLook lookOfTalk(const RecentMessageListVo& entry, const QString& job) {
  const QString name = entry.title.section('(', 0, 0), presence = entry.title.mid(name.size());
  return {.icon = CHAT_ICON,
          .title = shortTitle(name) + presence,
          .time = "和您交谈" + bracketedTime(entry),
          .description = "关注职位：" + job,
          .thirdLine = KeptMessage::line(entry.partner->recentChatMessage),
          .badge = entry.newMessageCount};
}

StreamLook lookOfOffer(const RecentMessageListVo& entry) {
  return {.icon = entry.subType == ZPMessageType::SUBTYPE_PRIVILEGE ? "resource3_0/zp/privilege.png" : RECOMMEND_ICON,
          .title = entry.title,
          .time = bracketedTime(entry),
          .description = entry.newMessageDis,
          .badge = entry.newMessageCount,
          .isMarkup = true};
}

StreamLook lookOfCard(const RecentMessageListVo& entry, const ZPResumeVo& card) {
  // Comes before the check for closed cards, so such an entry keeps this look either way. It also
  // keeps sub-type 6 away from CARD_LOOKS, which has no row for it.
  if (entry.subType == ZPMessageType::SUBTYPE_CHECK_PHONE_NO_PHONE)
    return {.icon = "resource3_0/zp/phone.png",
            .title = shortTitle(entry.title),
            .time = "看过电话" + bracketedTime(entry),
            .description = entry.newMessageDis,
            .canTap = !card.ruserId.isEmpty()};
  if (card.isClose)
    return {.icon = RESUME_ICON, .title = entry.title, .description = "该求职者已关闭简历", .isClosed = true};
  // The table begins at sub-type 2, so sub-types 2 to 5 select rows 0 to 3: SUBTYPE_APPLY gives 3
  // - 2 = 1, the row with "投过简历". Table and enum must keep the same order.
  const auto& kind = CARD_LOOKS[entry.subType - ZPMessageType::SUBTYPE_DOWNLOAD];
  const bool isIos = PlatformManager::instance().platformType() == PlatformConstant::TYPE_IOS;
  return {.icon = kind.icon,
          .title = entry.title,
          .time = (isIos ? kind.actionOnIos : kind.action) + bracketedTime(entry),
          .description = entry.newMessageDis,
          .thirdLine = kind.job + card.applyJob,
          .isRead = card.isRead,
          .canCall = true};
}

}  // namespace

StreamLook StreamLook::of(const RecentMessageListVo& entry) {
  if (entry.type == ZPMessageType::JOB_BUTTON)
    return {.icon = BUTTON_ICON, .title = "查看全部求职者", .description = "点此查看更早的求职者", .isNote = true};
  if (entry.type == ZPMessageType::RE_GET_LIST_BUTTON)
    return {.icon = BUTTON_ICON,
            .title = "点击加载求职者信息        ",
            .description = "求职者信息木有加载成功，点击重试下吧~",
            .isNote = true};
  // Must precede the test for ZP_MESSAGE: cards have that type too, and would otherwise be shown
  // as offers, with their description taken as HTML.
  if (const ZPResumePtr card = StreamCards::of(entry)) return lookOfCard(entry, *card);
  if (entry.type == ZPMessageType::ZP_MESSAGE) return lookOfOffer(entry);
  if (const auto job = entry.partner ? ZPChatVO::jobOf(entry.partner->businessData) : std::nullopt)
    return lookOfTalk(entry, *job);
  return lookOfHubRow(entry);
}

}  // namespace velmora
