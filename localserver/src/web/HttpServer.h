#pragma once

#include <QtNetwork/QTcpServer>
#include <functional>
#include <map>
#include <memory>
#include <set>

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
};

// How a path behaves, to see what clients make of it.
struct Mood {
  int slowMs = 0;             // every answer comes this much later
  bool silent = false;        // takes the request and never answers
  bool refuse = false;        // hangs up instead of answering
  int errorStatus = 0;        // an error page with this status instead of the answer
  QByteArray setCookie = {};  // the value of a Set-Cookie header beside the answer
};

// A small HTTP server with a table of paths. A path that ends in "/" serves all below it; of several that
// fit, the longest counts.
class HttpServer {
 public:
  using Handler = std::function<HttpResponse(const HttpRequest&)>;

  static constexpr qsizetype MAX_HEADER_BYTES = 64 * 1024;
  static constexpr qsizetype MAX_BODY_BYTES = 32 * 1024 * 1024;

  HttpServer();

  // Port 0 takes a free one.
  bool listen(quint16 port = 0, const QHostAddress& host = QHostAddress::LocalHost);
  QString errorText() const { return server_.errorString(); }
  quint16 port() const { return server_.serverPort(); }
  QString address() const { return QString("http://127.0.0.1:%1").arg(port()); }
  // Stops taking connections and drops those that are open; listen() starts again.
  void close();

  void on(const QString& path, Handler handler) { handlers_[path] = std::move(handler); }
  // From now on; paths as for on(), "/" for all. A default mood ends it.
  void setMood(const QString& path, const Mood& mood) { moods_[path] = mood; }
  // Sees every request that came in whole, before it is answered.
  std::function<void(const HttpRequest&)> onRequest;

 private:
  struct Connection {
    QByteArray received;
    bool answering = false;
  };
  void accept();
  void read(QTcpSocket* socket, Connection& connection);
  void answer(QTcpSocket* socket, const HttpRequest& request, bool keepAlive, Connection& connection);
  void write(QTcpSocket* socket, const HttpResponse& response, bool keepAlive);

  std::map<QString, Handler> handlers_;
  std::map<QString, Mood> moods_;
  std::set<QTcpSocket*> sockets_;
  QTcpServer server_;
};

}  // namespace localserver
