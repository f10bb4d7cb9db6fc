#include "utils/URLLoaderAutoOperatePPU.h"

#include <QtNetwork/QNetworkCookie>

#include "model/Config.h"
#include "model/UserSession.h"
#include "runtime/Clock.h"

namespace velmora {
namespace {

constexpr int UNAUTHORIZED = 401;

QByteArray encoded(const QMap<QString, QString>& data) {
  QByteArrayList pairs;
  for (const auto& [name, value] : data.asKeyValueRange())
    pairs.append(QUrl::toPercentEncoding(name) + '=' + QUrl::toPercentEncoding(value));
  return pairs.join('&');
}

// Returns the server's time. If the answer has none, returns the time of the device's clock, which may be wrong.
QDateTime timeOf(const HttpReply& reply) {
  const QString date = QString::fromLatin1(reply.header("Date")).replace("GMT", "+0000");
  const QDateTime time = QDateTime::fromString(date, Qt::RFC2822Date);
  return time.isValid() ? time : QDateTime::fromMSecsSinceEpoch(Clock::instance().now());
}

// Reads the passport cookie ("PPU") from a Set-Cookie header. Returns an empty text if the server deletes the cookie,
// and nullopt if the header sets another cookie.
std::optional<QString> passportPair(const QByteArray& setCookie, const QDateTime& now) {
  const auto cookies = QNetworkCookie::parseCookies(setCookie);
  if (cookies.isEmpty() || cookies.first().name() != "PPU") return {};
  const QNetworkCookie& cookie = cookies.first();
  const bool isGone = QByteArray(cookie.value()).replace('"', "").isEmpty() ||
                      (!cookie.isSessionCookie() && cookie.expirationDate() <= now);
  return isGone ? QString() : QString::fromUtf8(setCookie.split(';').first().trimmed());
}

}  // namespace

URLLoaderAutoOperatePPU::URLLoaderAutoOperatePPU(const URLRequest& request)
    : urlRequest(request), cookie_(readPPU().toUtf8()) {}

void URLLoaderAutoOperatePPU::start() {
  uid_ = uidString;
  session_ = UserSession::instance().alive();
  urlRequest.data["source"] = QString::number(Config::clientType);
  urlRequest.data["uid"] = uid_;

  HttpRequest request{.url = QUrl(urlRequest.url),
                      .method = urlRequest.method,
                      .timeoutMs = urlRequest.timeoutMs,
                      .onlyReads = urlRequest.onlyReads};
  if (!cookie_.isEmpty()) request.headers.append({"PPU", cookie_});
  request.privateHeaders = {"PPU"};
  const QByteArray data = encoded(urlRequest.data);
  if (urlRequest.method == "GET") {
    const QString query = request.url.query(QUrl::FullyEncoded);
    request.url.setQuery(query + (query.isEmpty() || query.endsWith('&') ? "" : "&") + data);
  } else {
    request.body = data;
  }
  send(request);
}

void URLLoaderAutoOperatePPU::answered(const HttpReply& reply) {
  if (session_.expired() || uid_ != uidString) return void(dispatchEvent(WebEvent(IO_ERROR, {}, token)));
  // If a redirect led to another host, that host must not change the passport cookie.
  const bool mayRenew = reply.url.authority() == QUrl(urlRequest.url).authority();
  for (const auto& [name, value] : reply.headers)
    if (mayRenew && name.compare("Set-Cookie", Qt::CaseInsensitive) == 0)
      if (const auto pair = passportPair(value, timeOf(reply))) storePPU(*pair);
  hasLostSession_ = mayRenew && reply.status == UNAUTHORIZED;
  if (hasLostSession_ && !cookie_.isEmpty() && readPPU().toUtf8() == cookie_) storePPU({});
  dispatchEvent(WebEvent(reply.ok() ? COMPLETE : IO_ERROR, QString::fromUtf8(reply.body), token));
}

}  // namespace velmora
