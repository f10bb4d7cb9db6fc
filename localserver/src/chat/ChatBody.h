#pragma once

#include <QtCore/QString>

namespace localserver {

// Writes the body of a chat message, in the XML format that all clients use.
class ChatBody {
 public:
  // The web page from which a customer writes.
  struct Page {
    QString title, url;
  };

  // Returns a text message. Codes such as "/wx" in the text become faces.
  static QString text(const QString& sender, const QString& text, const Page& from = {});
  // Returns a customer's wish for a house, which brokers can answer.
  static QString order(const QString& sender, const QString& wish);
  static QString picture(const QString& sender, const QString& md5, int width, int height);
  static QString voice(const QString& sender, const QString& md5, int milliseconds);
};

}  // namespace localserver
