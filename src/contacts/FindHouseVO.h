#pragma once

#include <pugixml.hpp>

#include <QtCore/QString>

namespace velmora {

// Reads a customer's house order, which is a request to agents for offers of a house, from the newest message that is
// stored with the customer. The message list shows the state of the order.
struct FindHouseVO {
  enum State : int { WAITING = 1, ANSWERED = 2, FULL = 3, EXPIRED = 4 };

  static QString typeName(int state);
  // Parses a partner's newest message. Returns false if the message is not a house order.
  static bool read(const QString& message, pugi::xml_document& body);
  static int stateOf(const pugi::xml_document& body) {
    return body.document_element().child("djjtype").text().as_int();
  }
};

}  // namespace velmora
