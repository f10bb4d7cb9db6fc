/*
 * Stores voice recordings in memory under the MD5 of their bytes and serves them over HTTP.
 * Uploads and direct calls of add() fill the same map, and a download needs just the hash.
 */
#include "localserver/chat/Voices.h"

#include <QtCore/QCryptographicHash>

namespace localserver {

Voices::Voices(HttpServer& http) {
  http.onUnread("/voiceupload", [this](const HttpRequest& request) -> HttpResponse {
    const QString md5 = QCryptographicHash::hash(request.body, QCryptographicHash::Md5).toHex();
    // The comparison is exact, so the client must send the hash in lower case, as toHex() writes
    // it.
    if (request.method != "POST" || request.value("md5") != md5 ||
        request.value("len").toLongLong() != request.body.size())
      return {400, "the voice does not fit its description"};
    add(request.body);
    return {200, "ok"};
  });
  http.on("/voicedownload", [this](const HttpRequest& request) -> HttpResponse {
    const QByteArray sound = find(request.value("md5"));
    if (sound.isEmpty()) return {404, "no such voice"};
    return {200, sound, "application/octet-stream"};
  });
}

QString Voices::add(const QByteArray& sound) {
  const QString md5 = QCryptographicHash::hash(sound, QCryptographicHash::Md5).toHex();
  // Adding the same sound again replaces the entry with equal bytes, so its hash stays valid.
  sounds_.insert(md5, sound);
  return md5;
}

}  // namespace localserver
