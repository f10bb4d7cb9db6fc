#pragma once

#include <QtCore/QHash>
#include <QtCore/QJsonObject>
#include <QtCore/QSet>
#include <QtCore/QStringList>

#include "localserver/web/HttpServer.h"
#include "localserver/web/WebSessions.h"

namespace localserver {

// Serves the web pages that all trades use: pictures, usage reports, the map and configuration files. A trade adds its
// own pages:
//
//   web.http.on("/house/getusertype", web.loggedIn([](const HttpRequest& request) { return json(...); }));
class WebServices {
 public:
  explicit WebServices(World& world);

  HttpServer& http;

  // Returns a handler that lets only calls of logged-in merchants through: the passport cookie, the client type and the
  // uid must fit.
  HttpServer::Handler loggedIn(HttpServer::Handler handler) const;

  // Puts the IM server on the list that clients fetch before they log in.
  void listIMServer(const QString& host, quint16 port);

  // The newest 10,000 lines of usage reports, as they were received.
  QStringList reports;
  // The answer to usage reports. Clients read from it how much to send at once, and how long to pause.
  QByteArray reportAnswer = "{}";

  // Return a chat picture by its receiver's uid and its MD5, and an uploaded picture of a post by its path; empty if
  // there is none.
  QByteArray chatPicture(const QString& uid, const QString& md5) const { return pictures_.value(uid + '/' + md5); }
  QByteArray poolPicture(const QString& path) const { return pool_.value(path); }
  void addChatPicture(const QString& uid, const QByteArray& jpeg);

 private:
  HttpResponse upload(const HttpRequest& request);
  HttpResponse pool(const HttpRequest& request);
  HttpResponse report(const HttpRequest& request);

  Calls& calls_;
  WebSessions& sessions_;
  QSet<QString> admitted_;  // users who have sent a valid ticket
  QHash<QString, QByteArray> pictures_;
  QHash<QString, QByteArray> pool_;
};

HttpResponse json(const QJsonObject& object);
// Return a page in the JSON format that most services share: answered() with the requested data, refused() with the
// reason for a refusal.
HttpResponse answered(const QJsonValue& data);
HttpResponse refused(const QString& words);

}  // namespace localserver
