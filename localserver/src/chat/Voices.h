#pragma once

#include "localserver/web/HttpServer.h"

namespace localserver {

// Stores and serves the sound files of voice messages, by their MD5.
class Voices {
 public:
  explicit Voices(HttpServer& http);

  // Stores a sound file, and returns its MD5.
  QString add(const QByteArray& sound);
  QByteArray find(const QString& md5) const { return sounds_.value(md5); }

 private:
  QHash<QString, QByteArray> sounds_;
};

}  // namespace localserver
