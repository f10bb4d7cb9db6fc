#include "contacts/FindHouseVO.h"

#include "utils/OutsideXml.h"

namespace velmora {

QString FindHouseVO::typeName(int state) {
  switch (state) {
    case ANSWERED:
      return "[已应答]";
    case FULL:
      return "[应答已满]";
    case EXPIRED:
      return "[已过期]";
    default:
      return "[等待应答]";
  }
}

bool FindHouseVO::read(const QString& message, pugi::xml_document& body) {
  // Most of these messages are plain text, which need not be parsed.
  return message.startsWith('<') && parseOutsideXml(message, body) &&
         body.document_element().child_value("isDjj") == std::string_view("true");
}

}  // namespace velmora
