#pragma once

#include <pugixml.hpp>

#include <QtCore/QString>

namespace velmora {

class Friend;
struct RecentMessageListVo;

// The newest message as it is kept with a contact: its words with "<" as "&lt;" and "&" as "&amp;", or the whole body
// of an order.
struct KeptMessage {
  static constexpr int LONGEST = 200;  // characters of the message: more than any row has room for

  // As one plain line. An order is told by its state and its words.
  static QString line(const QString& kept);
  // When it was written, as its chat tells. The lists have it where it came.
  static qint64 timeOf(const Friend& contact);
  static qint64 timeOf(const RecentMessageListVo& row);
  // So much of the words as a row needs, plain.
  static QString beginning(const QString& escaped);
  // The texts and voices of a body, plain.
  static QString wordsOf(const pugi::xml_document& body);
};

}  // namespace velmora
