#pragma once

#include <QtNetwork/QTcpServer>
#include <functional>
#include <map>
#include <memory>

#include "localserver/World.h"
#include "localserver/web/WebSessions.h"

namespace localserver {

struct HttpRequest {
  QByteArray method;
  QString path;
  QMultiMap<QString, QString> values;         // of the query and of a form in the body
  QMultiMap<QByteArray, QByteArray> headers;  // names in lower case
  QByteArray body;

  QByteArray header(const QByteArray& lowerCaseName) const { return headers.value(lowerCaseName); }
  QString value(const QString& name) const { return values.value(name); }
};

struct HttpResponse {
  int status = 200;
  QByteArray body = {};
  QByteArray type = "text/plain; charset=utf-8";
  QList<std::pair<QByteArray, QByteArray>> headers = {};
  bool isDone = true;  // what was asked; a refusal never counts as that
};

// The page by which the business web server says no.
QByteArray refusalPage(const Fault& fault);

// A small HTTP server with a table of paths. A path that ends in "/" serves all below it; of several that
// fit, the longest counts.
class HttpServer {
 public:
  using Handler = std::function<HttpResponse(const HttpRequest&)>;

  static constexpr qsizetype MAX_HEADER_BYTES = 64 * 1024;
  static constexpr qsizetype MAX_BODY_BYTES = 32 * 1024 * 1024;

  explicit HttpServer(World& world);

  // Port 0 takes a free one.
  bool listen(quint16 port = 0, const QHostAddress& host = QHostAddress::LocalHost);
  QString errorText() const { return server_.errorString(); }
  quint16 port() const { return server_.serverPort(); }
  QString address() const { return QString("http://127.0.0.1:%1").arg(port()); }
  // Stops taking connections and drops those that are open; listen() starts again.
  void close();
  // Drops them alone.
  void hangUp();

  void on(const QString& path, Handler handler);
  // No client reads what the page says, so it is refused by the status alone.
  void onUnread(const QString& path, Handler handler);
  // The clients that wait for an answer which is late or never comes.
  int waiting() const;
  // Sees every request that came in whole, before it is answered.
  std::function<void(const HttpRequest&)> onRequest;

 private:
  struct Connection {
    QByteArray received;
    bool answering = false;
  };
  void accept();
  void read(QTcpSocket* socket, Connection& connection);
  void answer(QTcpSocket* socket, const HttpRequest& request, bool keepAlive);
  HttpResponse respond(const HttpRequest& request, const Fault& fault) const;
  void write(QTcpSocket* socket, const HttpResponse& response, bool keepAlive);

  Calls& calls_;
  const WebSessions& sessions_;
  std::map<QString, Handler> handlers_;
  std::set<QString> unread_;
  std::map<QTcpSocket*, std::shared_ptr<Connection>> connections_;
  QTcpServer server_;
};

}  // namespace localserver
