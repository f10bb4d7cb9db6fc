#pragma once

#include <QtCore/QString>

namespace localserver {

// The body of a chat message, as every client writes it: XML with the sender's name, where faces, a picture or a voice
// stand beside the text.
class ChatBody {
 public:
  // The page from which somebody writes.
  struct Page {
    QString title, url;
  };

  // Codes such as "/wx" in the text become faces.
  static QString text(const QString& sender, const QString& text, const Page& from = {});
  // A customer's wish for a house, which waits for answers.
  static QString order(const QString& sender, const QString& wish);
  static QString picture(const QString& sender, const QString& md5, int width, int height);
  static QString voice(const QString& sender, const QString& md5, int milliseconds);
};

}  // namespace localserver
