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
  bool isDone = true;  // whether the request succeeded; HttpServer clears it for refusals and for any status but 200
};

// Returns the page that simulates a refusal by a web server.
QByteArray refusalPage(const Fault& fault);

// A small HTTP server with a table of paths. A path that ends in "/" serves all below it; of several that
// fit, the longest counts.
class HttpServer {
 public:
  using Handler = std::function<HttpResponse(const HttpRequest&)>;

  static constexpr qsizetype MAX_HEADER_BYTES = 64 * 1024;
  static constexpr qsizetype MAX_BODY_BYTES = 32 * 1024 * 1024;

  explicit HttpServer(World& world);

  // Port 0 stands for any free port.
  bool listen(quint16 port = 0, const QHostAddress& host = QHostAddress::LocalHost);
  QString errorText() const { return server_.errorString(); }
  quint16 port() const { return server_.serverPort(); }
  QString address() const { return QString("http://127.0.0.1:%1").arg(port()); }
  // Closes all connections, and accepts no new ones until listen().
  void close();
  // Closes all connections, but goes on accepting new ones.
  void hangUp();

  void on(const QString& path, Handler handler);
  // Adds a page of which clients read only the HTTP status. A simulated refusal then has the status 403, because
  // clients would take 200 for a success.
  void onUnread(const QString& path, Handler handler);
  // Returns how many clients wait for an answer, including those whose answer a simulated fault delays or drops.
  int waiting() const;
  // Called for each request that has arrived completely, before it is answered.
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
