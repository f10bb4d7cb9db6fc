/*
 * Speaks HTTP/1.x over TCP sockets and lets simulated faults change or suppress the answers.
 * Received bytes collect in a Connection until read() finds a whole request; answer() then asks
 * Calls for a fault, respond() produces the response, and the function that Calls returned gets
 * the sending step, which it may delay. The flag answering holds back further requests on the same
 * socket until then, so that answers keep the order of the requests. After an answer, read() runs
 * again for bytes that came in the meantime.
 */
#include "localserver/web/HttpServer.h"

#include <QtCore/QJsonDocument>
#include <QtCore/QJsonObject>
#include <QtCore/QPointer>
#include <QtCore/QUrl>
#include <QtCore/QUrlQuery>
#include <QtNetwork/QTcpSocket>
#include <optional>

#include "localserver/calls/Forgery.h"
#include "localserver/calls/Nonsense.h"

namespace localserver {
namespace {

const char* reason(int status) {
  switch (status) {
    case 200:
      return "OK";
    case 302:
      return "Found";
    case 400:
      return "Bad Request";
    case 401:
      return "Unauthorized";
    case 403:
      return "Forbidden";
    case 404:
      return "Not Found";
    case 411:
      return "Length Required";
    case 413:
      return "Content Too Large";
    case 431:
      return "Request Header Fields Too Large";
    default:
      return status < 400 ? "OK" : "Error";
  }
}

// Returns the entry whose path fits best; null if none fits.
template <class Value>
const Value* find(const std::map<QString, Value>& table, const QString& path) {
  const Value* best = nullptr;
  qsizetype length = -1;
  for (const auto& [key, value] : table) {
    // A key with a final slash fits all paths below it, and "/" fits any path: for "/reg/a", the
    // key "/reg/" wins over "/".
    const bool fits = key == path || (key.endsWith('/') && path.startsWith(key));
    if (fits && key.size() > length) {
      best = &value;
      length = key.size();
    }
  }
  return best;
}

void addValues(HttpRequest& request, QByteArray text) {
  // QUrlQuery leaves a plus as it is, but forms use it for a space. This must come before the
  // decoding, which turns %2B into a real plus.
  text.replace('+', "%20");
  for (const auto& [name, value] : QUrlQuery(QString::fromUtf8(text)).queryItems(QUrl::FullyDecoded))
    request.values.insert(name, value);
}

// Returns nullopt if this is not the head of a request.
std::optional<HttpRequest> parseHead(const QByteArray& head) {
  const QList<QByteArray> lines = head.split('\n');
  const QList<QByteArray> first = lines.first().trimmed().split(' ');
  if (first.size() != 3 || !first[1].startsWith('/') || !first[2].startsWith("HTTP/1.")) return std::nullopt;
  HttpRequest request;
  request.method = first[0];
  const QByteArray path = first[1].split('?').first();
  request.path = QUrl::fromPercentEncoding(path);
  // Skips the question mark: for "/a?x=1" the path has 2 bytes, and the query starts at byte 3.
  // Without a query, mid() starts past the end and gives an empty text.
  addValues(request, first[1].mid(path.size() + 1));
  for (const QByteArray& line : lines.mid(1)) {
    const qsizetype colon = line.indexOf(':');
    if (colon > 0) request.headers.insert(line.left(colon).trimmed().toLower(), line.mid(colon + 1).trimmed());
  }
  return request;
}

}  // namespace

QByteArray refusalPage(const Fault& fault) {
  // Code 0 would read as a success, as in answered(), so a fault without a code is sent as -1.
  const int code = fault.code ? fault.code : -1;
  const QString text = QString::fromUtf8(fault.text);
  // The sites have different names for the code and the text, so both pairs are sent.
  const QJsonObject page{{"respCode", code}, {"errMsg", text}, {"code", code}, {"msg", text}};
  return QJsonDocument(page).toJson(QJsonDocument::Compact);
}

HttpServer::HttpServer(World& world) : calls_(world.calls), sessions_(world.get<WebSessions>()) {
  QObject::connect(&server_, &QTcpServer::newConnection, &server_, [this] { accept(); });
}

bool HttpServer::listen(quint16 port, const QHostAddress& host) {
  return server_.listen(host, port);
}

void HttpServer::close() {
  server_.close();
  hangUp();
}

void HttpServer::hangUp() {
  // Iterates over a copy, because abort() emits disconnected, whose slot erases the entry from
  // connections_.
  for (const auto& [socket, connection] : std::map(connections_)) socket->abort();
}

void HttpServer::on(const QString& path, Handler handler) {
  handlers_[path] = std::move(handler);
  calls_.serve(path);
}

void HttpServer::onUnread(const QString& path, Handler handler) {
  on(path, std::move(handler));
  unread_.insert(path);
}

int HttpServer::waiting() const {
  return int(std::ranges::count_if(connections_, [](const auto& one) { return one.second->answering; }));
}

void HttpServer::accept() {
  while (QTcpSocket* socket = server_.nextPendingConnection()) {
    const auto connection = connections_[socket] = std::make_shared<Connection>();
    // The slot holds a share of the connection, so the reference in read() stays valid even if
    // abort() erases the map entry meanwhile.
    QObject::connect(socket, &QTcpSocket::readyRead, socket, [=, this] { read(socket, *connection); });
    QObject::connect(socket, &QTcpSocket::disconnected, &server_, [=, this] {
      connections_.erase(socket);
      socket->deleteLater();
    });
  }
}

void HttpServer::read(QTcpSocket* socket, Connection& connection) {
  connection.received += socket->readAll();
  if (connection.received.size() > MAX_HEADER_BYTES + MAX_BODY_BYTES) return socket->abort();
  // Bytes that arrive during an answer stay in the buffer until answer() has sent it and calls
  // read() again.
  if (connection.answering) return;
  const auto reject = [&](int status) {
    // Stays set, so that whatever else arrives before the connection closes is ignored.
    connection.answering = true;
    write(socket, {status}, false);
  };

  const qsizetype end = connection.received.indexOf("\r\n\r\n");
  // Before the blank line has arrived, everything received so far counts as header.
  if ((end < 0 ? connection.received.size() : end) > MAX_HEADER_BYTES) return reject(431);
  if (end < 0) return;
  std::optional<HttpRequest> request = parseHead(connection.received.left(end));
  if (!request) return reject(400);
  if (request->headers.contains("transfer-encoding")) return reject(411);

  bool valid = true;
  const qsizetype length =
      request->headers.contains("content-length") ? request->header("content-length").toLongLong(&valid) : 0;
  if (!valid || length < 0) return reject(400);
  if (length > MAX_BODY_BYTES) return reject(413);
  // The 4 bytes are the separator after the header: with end at 100 and a body of 20 bytes, 124
  // bytes must be there. Otherwise the next readyRead parses the request again from its start.
  if (connection.received.size() < end + 4 + length) return;

  request->body = connection.received.mid(end + 4, length);
  connection.received.remove(0, end + 4 + length);
  // Also check for a "=": clients send an upload ticket, which has no fields, with the same content type as a form.
  if (request->header("content-type").startsWith("application/x-www-form-urlencoded") && request->body.contains('='))
    addValues(*request, request->body);
  connection.answering = true;
  answer(socket, *request, request->header("connection").toLower() != "close");
}

void HttpServer::answer(QTcpSocket* socket, const HttpRequest& request, bool keepAlive) {
  if (onRequest) onRequest(request);
  const auto [fault, deliver] = calls_.receive({.name = request.path,
                                                .values = request.values,
                                                .body = request.body,
                                                .uid = sessions_.ownerOf(request.header("ppu")),
                                                .method = request.method,
                                                .again = [=, this] { std::ignore = respond(request, {}); }});
  // The connection keeps its answering flag, so it still counts in waiting() and reads no further
  // request.
  if (fault.kind == Fault::SILENT) return;
  const bool hangsUp = fault.kind == Fault::HUNG_UP;
  // The response is computed before deliver() is called, so a delay holds back the answer and not
  // the handler's work.
  const HttpResponse response = respond(request, fault);
  const auto send = [=, this, socket = QPointer(socket)] {
    // The client may be gone by the time this runs. Then the QPointer is null or the entry is
    // erased, and nothing is sent.
    const auto found = connections_.find(socket);
    if (found == connections_.end()) return;
    if (hangsUp) return socket->abort();
    const auto connection = found->second;
    write(socket, response, keepAlive);
    connection->answering = false;
    if (keepAlive && !connection->received.isEmpty()) read(socket, *connection);
  };
  deliver(send, response.isDone);
}

HttpResponse HttpServer::respond(const HttpRequest& request, const Fault& fault) const {
  if (fault.kind == Fault::FAILED)
    return {fault.code ? fault.code : 500, "<html><body><h1>Something went wrong</h1></body></html>", "text/html"};
  if (fault.kind == Fault::REFUSED && unread_.contains(request.path)) return {403, fault.text};
  if (fault.kind == Fault::SCRIPTED) calls_.untruths.quote(fault.text);
  if (!fault.reachesService()) return {200, fault.kind == Fault::REFUSED ? refusalPage(fault) : fault.text};
  const Handler* const handler = find(handlers_, request.path);
  HttpResponse response = handler ? (*handler)(request) : HttpResponse{404, "no such page"};
  // Judged before the body is garbled or forged, so that isDone tells what the handler itself
  // answered.
  response.isDone = response.isDone && response.status == 200 && !isRefusal(response.body);
  if (fault.kind == Fault::GARBLED) response.body = garbledPage(response.body, fault.code, &calls_.untruths);
  // Bodies that are not valid UTF-8, such as JPEG pictures, are left alone.
  if (!forgedLink.isEmpty() && response.body.isValidUtf8()) {
    calls_.untruths.noteUntrue(forgedLink);
    response.body = forgedPage(response.body, forgedLink);
  }
  return response;
}

void HttpServer::write(QTcpSocket* socket, const HttpResponse& response, bool keepAlive) {
  QByteArray head = "HTTP/1.1 " + QByteArray::number(response.status) + ' ' + reason(response.status) +
                    "\r\nServer: velmora-localserver\r\nContent-Type: " + response.type +
                    "\r\nContent-Length: " + QByteArray::number(response.body.size()) +
                    "\r\nConnection: " + (keepAlive ? "keep-alive" : "close") + "\r\n";
  for (const auto& [name, value] : response.headers) head += name + ": " + value + "\r\n";
  socket->write(head + "\r\n" + response.body);
  // Unlike abort(), disconnectFromHost() first sends what is still in the buffer.
  if (!keepAlive) socket->disconnectFromHost();
}

}  // namespace localserver
