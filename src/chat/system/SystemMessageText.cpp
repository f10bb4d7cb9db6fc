/*
 * Turns a stored message into the heading, title, HTML text and offered answer that the detail
 * screen shows. The message type selects the path: friend requests then depend on addState, and
 * replies to them on ackVal. Both end in friendText(), which gives them a common heading, title
 * and colour, while the server's notices bring their own title.
 */
#include "chat/system/SystemMessageText.h"

#include "imsocket/friend/FriendItems.h"
#include "runtime/DLogger.h"

namespace velmora {
namespace {

constexpr char FRIEND_COLOR[] = "#303940", NAME_COLOR[] = "#fa861f", NOTE_COLOR[] = "#65727a",
               NOTICE_COLOR[] = "#40352d";
constexpr int NOTE_LINE = 24;
constexpr char32_t LAST_NARROW = 192;

// Takes finished HTML, because coloured parts are nested: a name in its own colour sits inside the
// text of friendText(). Plain text must be escaped before it comes here.
QString inColor(const char* color, const QString& html) {
  return QString("<font color=\"") + color + "\">" + html + "</font>";
}

SystemMessageText friendText(const QString& html, SystemMessageText::Offer offer = SystemMessageText::NOTHING) {
  return {SystemMessageType::SYS_ADDFRIEND_STR, "添加好友请求", inColor(FRIEND_COLOR, html), offer};
}

QString senderOf(const SystemMessage& message) {
  return inColor(NAME_COLOR, message.showname.toHtmlEscaped() + ' ');
}

QString noteOf(const SystemMessage& message) {
  if (message.note.isEmpty()) return {};
  // The order matters. Breaks are counted in the plain text, since "<" would count as four
  // characters once escaped. The <br> tags come last, because escaping would turn them into
  // visible text.
  QString lines = SystemMessageText::judgeChartLenHandler(message.note, NOTE_LINE).toHtmlEscaped();
  return "<br>验证信息:" + inColor(NOTE_COLOR, lines.replace('\n', "<br>"));
}

SystemMessageText unknownText() {
  return friendText(inColor(NAME_COLOR, "未知消息"));
}

SystemMessageText requestText(const SystemMessage& message, bool fromFriend) {
  const QString action = senderOf(message) + SystemMessageType::getFriendAddVal(message.addState) + "。";
  // Only state "0" still waits for an answer, so only it shows the note and both buttons. In state
  // "1" the sender can be added in return, unless they are a friend already.
  if (message.addState == "0") return friendText(action + noteOf(message), SystemMessageText::AGREE_OR_REFUSE);
  if (message.addState != "1") return unknownText();
  return fromFriend ? friendText(action)
                    : friendText(action + "<br>但Ta还不是您的好友哦，", SystemMessageText::ADD_AS_FRIEND);
}

SystemMessageText answerText(const SystemMessage& message) {
  const QString agreed = senderOf(message) + "接受了您的请求。<br>";
  switch (message.ackVal) {
    case FriendAddAckVal::VAL_DONTAGREE:
      return friendText(senderOf(message) + SystemMessageType::FRIEND_ADD_ACKNOAGREE + "." + noteOf(message));
    case FriendAddAckVal::VAL_AGREED:
      return friendText(agreed + "好友已被添加到默认分组。");
    case FriendAddAckVal::VAL_AGREEADD:
      return friendText(agreed + "并添加您为好友。");
    default:
      DLogger::log("未知的验证结果");
      return unknownText();
  }
}

}  // namespace

SystemMessageText SystemMessageText::of(const SystemMessage& message, bool fromFriend) {
  using namespace SystemMessageType;
  switch (message.type) {
    case FRIEND_ADD:
      return requestText(message, fromFriend);
    case FRIEND_ADD_ACK:
      return answerText(message);
    case SYS_BROADCAST:
      return {SYS_BROADCAST_STR, message.title, inColor(NOTICE_COLOR, message.note)};
    case SYS_PUSH:
      return {SYS_PUSH_STR, message.title, inColor(NOTICE_COLOR, message.note)};
    default:
      DLogger::log("未知的系统消息");
      // The empty heading tells the detail screen to show nothing.
      return {};
  }
}

QString SystemMessageText::judgeChartLenHandler(const QString& text, int limit) {
  std::u32string lines;
  int filled = 0;
  // Goes through whole code points, so that a break cannot split a surrogate pair, such as an
  // emoji.
  for (const char32_t character : text.toStdU32String()) {
    lines += character;
    filled += character > LAST_NARROW ? 2 : 1;
    // The break follows the character that reaches the limit, so a line can be one too wide: with
    // a limit of 24, 23 Latin letters and a Chinese character make 25. Twelve Chinese characters
    // fill a line exactly.
    if (filled < limit) continue;
    lines += U'\n';
    filled = 0;
  }
  return QString::fromStdU32String(lines);
}

}  // namespace velmora
