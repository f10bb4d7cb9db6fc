#include "utils/URLLoaderAutoOperatePPU.h"

#include "model/Config.h"
#include "model/UserSession.h"

namespace velmora {
namespace {

QByteArray encoded(const QMap<QString, QString>& data) {
  QByteArrayList pairs;
  for (const auto& [name, value] : data.asKeyValueRange())
    pairs.append(QUrl::toPercentEncoding(name) + '=' + QUrl::toPercentEncoding(value));
  return pairs.join('&');
}

// The pair of a Set-Cookie value that renews the passport cookie; empty for any other cookie.
QString passportPair(const QByteArray& setCookie) {
  const QByteArray pair = setCookie.split(';').first().trimmed();
  const qsizetype equals = pair.indexOf('=');
  return equals > 0 && pair.left(equals).trimmed() == "PPU" ? QString::fromUtf8(pair) : QString();
}

}  // namespace

URLLoaderAutoOperatePPU::URLLoaderAutoOperatePPU(const URLRequest& request)
    : urlRequest(request), cookie_(readPPU().toUtf8()) {}

void URLLoaderAutoOperatePPU::start() {
  uid_ = uidString;
  session_ = UserSession::instance().alive();
  urlRequest.data["source"] = QString::number(Config::clientType);
  urlRequest.data["uid"] = uid_;

  HttpRequest request{.url = QUrl(urlRequest.url), .method = urlRequest.method, .timeoutMs = urlRequest.timeoutMs};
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
  // A host that the call was only led to has no say in it.
  const bool mayRenew = reply.url.authority() == QUrl(urlRequest.url).authority();
  for (const auto& [name, value] : reply.headers)
    if (mayRenew && name.compare("Set-Cookie", Qt::CaseInsensitive) == 0)
      if (const QString pair = passportPair(value); !pair.isEmpty()) storePPU(pair);
  dispatchEvent(WebEvent(reply.ok() ? COMPLETE : IO_ERROR, QString::fromUtf8(reply.body), token));
}

}  // namespace velmora
