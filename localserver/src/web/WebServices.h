#pragma once

#include <QtCore/QHash>
#include <QtCore/QJsonObject>
#include <QtCore/QSet>
#include <QtCore/QStringList>

#include "localserver/web/HttpServer.h"
#include "localserver/web/WebSessions.h"

namespace localserver {

// The web side of the server: pictures, usage reports, the map and configuration files. A trade adds its own pages with
//
//   web.http.on("/house/getusertype", web.loggedIn([](const HttpRequest& request) { return json(...); }));
class WebServices {
 public:
  explicit WebServices(World& world);

  HttpServer& http;

  // Lets only a logged-in merchant's calls through: the passport cookie, the client type and the uid must fit.
  HttpServer::Handler loggedIn(HttpServer::Handler handler) const;

  // Puts the IM server on the list that clients fetch before they log in.
  void listIMServer(const QString& host, quint16 port);

  // The lines of usage reports as they came in, the newest 10,000.
  QStringList reports;
  // The answer to usage reports, where clients find the batch size and the pause.
  QByteArray reportAnswer = "{}";

  // A chat picture by the uid that it was sent to and its MD5; and one of the picture pool by its path.
  QByteArray chatPicture(const QString& uid, const QString& md5) const { return pictures_.value(uid + '/' + md5); }
  QByteArray poolPicture(const QString& path) const { return pool_.value(path); }
  void addChatPicture(const QString& uid, const QByteArray& jpeg);

 private:
  HttpResponse upload(const HttpRequest& request);
  HttpResponse pool(const HttpRequest& request);
  HttpResponse report(const HttpRequest& request);

  Calls& calls_;
  WebSessions& sessions_;
  QSet<QString> admitted_;  // uids that showed a ticket
  QHash<QString, QByteArray> pictures_;
  QHash<QString, QByteArray> pool_;
};

HttpResponse json(const QJsonObject& object);
// As most pages answer: with what was asked for, or why there is nothing.
HttpResponse answered(const QJsonValue& data);
HttpResponse refused(const QString& words);

}  // namespace localserver
