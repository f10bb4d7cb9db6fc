#include "runtime/Http.h"

#include "runtime/Clock.h"
#include "runtime/Guard.h"

namespace velmora {
namespace {

// One request on its way. Its timer and its reply go down with it.
struct Call {
  Timer timeout;
  QNetworkReply* reply = nullptr;
  std::function<void(const HttpReply&)> answer;

  ~Call() { drop(); }

  void drop() {
    timeout.stop();
    QNetworkReply* const old = std::exchange(reply, nullptr);
    if (!old) return;
    old->disconnect();
    old->abort();
    old->deleteLater();
  }

  void finish(HttpReply result) {
    drop();
    const auto tell = std::exchange(answer, nullptr);
    if (tell) guarded("http answer", [&] { tell(result); });
  }

  void read() {
    HttpReply result;
    result.status = reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
    for (const auto& header : reply->rawHeaderPairs()) result.headers.append({header.first, header.second});
    result.body = reply->readAll();
    if (result.status >= 400) {
      result.failure = HttpReply::STATUS;
    } else if (reply->error() == QNetworkReply::SslHandshakeFailedError ||
               reply->error() == QNetworkReply::InsecureRedirectError) {
      result.failure = HttpReply::SECURITY;
    } else if (reply->error() != QNetworkReply::NoError) {
      result.failure = HttpReply::IO;
    }
    if (!result.ok()) result.errorText = reply->errorString();
    finish(result);
  }
};

QNetworkAccessManager& network() {
  static auto* const manager = new QNetworkAccessManager(QCoreApplication::instance());
  return *manager;
}

}  // namespace

QByteArray HttpReply::header(const QByteArray& name) const {
  for (const auto& [key, value] : headers)
    if (key.compare(name, Qt::CaseInsensitive) == 0) return value;
  return {};
}

Subscription sendHttp(const HttpRequest& request, std::function<void(const HttpReply&)> answer,
                      std::function<void(qint64, qint64)> progress) {
  auto call = std::make_shared<Call>();
  call->answer = std::move(answer);

  QNetworkRequest prepared(request.url);
  // Cookies are the callers' business: a jar of the library's own would mix up two users.
  prepared.setAttribute(QNetworkRequest::CookieLoadControlAttribute, QNetworkRequest::Manual);
  prepared.setAttribute(QNetworkRequest::CookieSaveControlAttribute, QNetworkRequest::Manual);
  prepared.setAttribute(QNetworkRequest::RedirectPolicyAttribute,
                        request.followRedirects ? QNetworkRequest::NoLessSafeRedirectPolicy
                                                : QNetworkRequest::ManualRedirectPolicy);
  for (const auto& [name, value] : request.headers) prepared.setRawHeader(name, value);
  if (!request.body.isEmpty() && !prepared.hasRawHeader("Content-Type"))
    prepared.setRawHeader("Content-Type", "application/x-www-form-urlencoded");

  call->reply = network().sendCustomRequest(prepared, request.method, request.body);
  const std::weak_ptr<Call> weak = call;
  QObject::connect(call->reply, &QNetworkReply::finished, call->reply, [weak] {
    if (const auto held = weak.lock()) held->read();
  });
  if (progress)
    QObject::connect(call->reply, &QNetworkReply::uploadProgress, call->reply,
                     [progress = std::move(progress)](qint64 sent, qint64 total) { progress(sent, total); });
  call->timeout.start(request.timeoutMs, [weak] {
    const auto held = weak.lock();
    if (!held) return;
    HttpReply result;
    result.failure = HttpReply::TIMEOUT;
    result.errorText = "timeout";
    held->finish(result);
  });
  return Subscription(call);
}

}  // namespace velmora
