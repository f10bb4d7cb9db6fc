/*
 * Prepares the text and the time that a conversation's row shows. A stored message is first tried
 * as a house order and otherwise taken as escaped text.
 */
#include "contacts/KeptMessage.h"

#include "contacts/FindHouseVO.h"
#include "model/Chat.h"
#include "model/Config.h"
#include "runtime/Limits.h"
#include "sql/proxy/MsglogProxy.h"

namespace velmora {

QString KeptMessage::line(const QString& kept) {
  pugi::xml_document order;
  QString text = FindHouseVO::read(kept, order)
                     ? FindHouseVO::typeName(FindHouseVO::stateOf(order)) + beginning(wordsOf(order))
                     : beginning(kept);
  // Repeats until a pass changes nothing. An empty text skips the loop, since it equals the
  // initial `former`.
  for (QString former; former != text;) former = std::exchange(text, Config::replaceFaceStr(text));
  return text.simplified();
}

qint64 KeptMessage::timeOf(const Friend& contact) {
  // Without an entry in the message log, the time stored in `reserve1` counts, or 0 if that is no
  // number.
  return MsglogProxy::getInstance().lastWritten(contact.uid).value_or(contact.reserve1.value().toLongLong());
}

qint64 KeptMessage::timeOf(const RecentMessageListVo& row) {
  const bool isChat = row.type == RecentMessageType::RECENT_MESSAGE_CHATMESSAGE && row.partner;
  return isChat ? timeOf(*row.partner) : row.time;
}

QString KeptMessage::beginning(const QString& escaped) {
  // "&amp;" must be replaced last: "&amp;lt;" then becomes "&lt;", as it was written, and not "<".
  return limits::cut(escaped, LONGEST).replace("&lt;", "<").replace("&amp;", "&");
}

QString KeptMessage::wordsOf(const pugi::xml_document& body) {
  QString words;
  for (const pugi::xml_node& node : body.document_element()) {
    const std::string_view name = node.name();
    if (name == "text") words += QString::fromUtf8(node.attribute("c").value());
    if (name == "voice") words += "[语音消息]";
  }
  return words;
}

}  // namespace velmora
