#include "contacts/KeptMessage.h"

#include "contacts/FindHouseVO.h"
#include "model/Config.h"

namespace velmora {

QString KeptMessage::line(const QString& kept) {
  pugi::xml_document order;
  QString text = FindHouseVO::read(kept, order)
                     ? FindHouseVO::typeName(FindHouseVO::stateOf(order)) + beginning(wordsOf(order))
                     : beginning(kept);
  for (QString former; former != text;) former = std::exchange(text, Config::replaceFaceStr(text));
  return text.simplified();
}

QString KeptMessage::beginning(const QString& escaped) {
  QString text = escaped.left(LONGEST);
  if (!text.isEmpty() && text.back().isHighSurrogate()) text.chop(1);
  return text.replace("&lt;", "<").replace("&amp;", "&");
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
