#pragma once

#include <pugixml.hpp>

#include <QtCore/QString>

namespace velmora {

// House-requirement orders among the recent messages: their newest message is kept as its whole body, with the order's
// id and state in it.
struct FindHouseVO {
  enum State : int { WAITING = 1, ANSWERED = 2, FULL = 3, EXPIRED = 4 };

  static QString typeName(int state);
  // Reads a partner's newest message if it is such an order.
  static bool read(const QString& message, pugi::xml_document& body);
  static int stateOf(const pugi::xml_document& body) {
    return body.document_element().child("djjtype").text().as_int();
  }
};

}  // namespace velmora
