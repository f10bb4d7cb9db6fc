#pragma once

#include <pugixml.hpp>

#include <QtCore/QString>

namespace velmora {

class Friend;
struct RecentMessageListVo;

// The newest message of a conversation, as it is stored with the contact. Normally this is the beginning of the text,
// with "<" and "&" escaped. For a customer's house order, it is the whole message in XML.
struct KeptMessage {
  static constexpr int LONGEST = 200;  // beginning() cuts a text to this many characters, more than fit into any row

  // Returns one short line of plain text: the message, or for an order its state and its text.
  static QString line(const QString& kept);
  // Returns the time to show in a row: when the newest message was written. The message lists are sorted by another
  // time, when the message arrived.
  static qint64 timeOf(const Friend& contact);
  static qint64 timeOf(const RecentMessageListVo& row);
  // Returns as much of the text as a row needs, unescaped.
  static QString beginning(const QString& escaped);
  // Returns the texts of a message's body as plain text, with a caption in place of each voice.
  static QString wordsOf(const pugi::xml_document& body);
};

}  // namespace velmora
