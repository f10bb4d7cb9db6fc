#include "runtime/Http.h"

#include "runtime/Clock.h"
#include "runtime/Guard.h"
#include "runtime/SameServer.h"

namespace velmora {
namespace {

constexpr int MAX_REDIRECTS = 10;
constexpr char FORM[] = "application/x-www-form-urlencoded";
constexpr qint64 SLOWEST_LINE = 5;  // bytes per millisecond that the slowest connection is expected to send

// Provides network managers whose threads are not blocked. A server can block a manager's thread with an endless
// response header. So after a time-out, another manager is used. The blocked one may be used again once a test request
// has shown that its thread is free. At most MOST_IN_DOUBT managers are replaced at the same time, since a blocked
// thread uses the CPU all the time.
class Managers {
 public:
  QNetworkAccessManager& current() {
    if (alive_.empty()) alive_.push_back(new QNetworkAccessManager(QCoreApplication::instance()));
    return *alive_.back();
  }
  void doubt(QNetworkAccessManager* one) {
    // The thread of this manager may be blocked. Take the manager away from the application object, which would
    // otherwise wait for that thread when the app ends.
    one->setParent(nullptr);
    if (inDoubt_.size() == MOST_IN_DOUBT || std::erase(alive_, one) == 0) return;
    inDoubt_.push_back(one);
    // A test request: no server is at this address, so it fails as soon as the manager's thread is free again.
    QNetworkReply* const sign = one->get(QNetworkRequest(QUrl("http://127.0.0.1:1")));
    QObject::connect(sign, &QNetworkReply::finished, sign, [this, one, sign] {
      sign->deleteLater();
      std::erase(inDoubt_, one);
      one->setParent(QCoreApplication::instance());
      alive_.insert(alive_.begin(), one);
    });
  }

 private:
  static constexpr size_t MOST_IN_DOUBT = 3;

  std::vector<QNetworkAccessManager*> alive_, inDoubt_;
};

Managers& network(Lane lane, bool isAgain) {
  // Never destroyed: managers whose thread is blocked still exist when the app ends. If this map no longer pointed to
  // them, a leak checker would report them.
  static auto& all = *new std::map<std::pair<Lane, bool>, Managers>;
  return all[{lane, isAgain}];
}

// The body of a request; empty if the request has no data. It can be read only once, so that Qt cannot repeat a request
// by itself after a broken connection: the user could buy something twice.
class Body : public QIODevice {
 public:
  explicit Body(const QByteArray& data) : data_(data) { open(ReadOnly | Unbuffered); }
  qint64 size() const override { return data_.size(); }
  bool seek(qint64 position) override { return !data_.isEmpty() && position >= pos() && QIODevice::seek(position); }

 protected:
  qint64 readData(char* to, qint64 most) override {
    const qint64 count = std::min(most, size() - pos());
    std::copy_n(data_.constData() + pos(), count, to);
    return count;
  }
  qint64 writeData(const char*, qint64) override { return -1; }

 private:
  const QByteArray data_;
};

// A request under way. Destroying it stops its timers and aborts its reply.
struct Call : std::enable_shared_from_this<Call> {
  HttpRequest request;
  std::function<void(const HttpReply&)> answer;
  std::function<void(qint64, qint64)> progress;
  Timer timeout, end;
  QPointer<QNetworkReply> reply;
  int redirects = 0;
  // Whether this is the second attempt, which uses a new connection: the old connections may be dead, for example after
  // the device has slept.
  bool isAgain = false;

  ~Call() { drop(); }

  void drop() {
    QNetworkReply* const old = reply;
    reply.clear();
    if (!old) return;
    // Disconnects only the listeners that send() has added, with the reply as their receiver. abort() needs the reply's
    // other signals to free the connection.
    old->disconnect(old);
    if (old->isRunning()) old->abort();
    old->deleteLater();
  }

  void fail(HttpReply::Failure failure, const char* why, int status = 0) {
    HttpReply result;
    result.failure = failure;
    result.status = status;
    result.errorText = why;
    finish(result);
  }

  void finish(HttpReply result) {
    drop();
    timeout.stop();
    end.stop();
    result.url = request.url;
    const auto tell = std::exchange(answer, nullptr);
    if (tell) guarded("http answer", [&] { tell(result); });
  }

  // Starts the time-out anew. It is extended by the time that a slow connection needs for `onItsWay` bytes.
  void wait(qint64 onItsWay = 0) { failAfter(request.timeoutMs + onItsWay / SLOWEST_LINE, timeout); }
  void failAfter(qint64 milliseconds, Timer& timer) {
    timer.start(milliseconds, [weak = weak_from_this()] {
      const auto held = weak.lock();
      if (!held) return;
      if (held->reply && !held->reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).isValid())
        network(held->request.lane, held->isAgain).doubt(held->reply->manager());
      held->fail(HttpReply::TIMEOUT, "timeout");
    });
  }

  void send() {
    QNetworkRequest prepared(request.url);
    // The callers handle cookies themselves. Qt's own cookie jar would mix up those of two users.
    prepared.setAttribute(QNetworkRequest::CookieLoadControlAttribute, QNetworkRequest::Manual);
    prepared.setAttribute(QNetworkRequest::CookieSaveControlAttribute, QNetworkRequest::Manual);
    prepared.setAttribute(QNetworkRequest::RedirectPolicyAttribute, QNetworkRequest::ManualRedirectPolicy);
    for (const auto& [name, value] : request.headers) prepared.setRawHeader(name, value);
    if (!request.body.isEmpty() && !prepared.hasRawHeader("Content-Type")) prepared.setRawHeader("Content-Type", FORM);

    if (isAgain) prepared.setRawHeader("Connection", "close");

    auto* const body = new Body(request.body);
    reply = network(request.lane, isAgain).current().sendCustomRequest(prepared, request.method, body);
    body->setParent(reply);
    const std::weak_ptr<Call> weak = weak_from_this();
    QObject::connect(reply, &QNetworkReply::finished, reply, [weak] {
      if (const auto held = weak.lock()) held->read();
    });
    QObject::connect(reply, &QNetworkReply::readyRead, reply, [weak] {
      const auto held = weak.lock();
      if (!held) return;
      if (held->reply->bytesAvailable() > held->request.maxBytes)
        return held->fail(HttpReply::IO, "too long an answer");
      held->wait();
    });
    // Start the time-out anew at each progress report, with enough time to send the whole body. Qt reports only that
    // the operating system has taken the bytes; a slow connection sends them much later.
    QObject::connect(reply, &QNetworkReply::uploadProgress, reply, [weak] {
      if (const auto held = weak.lock()) held->wait(held->request.body.size());
    });
    wait();
    if (!progress) return;
    const auto tell = [progress = progress](qint64 done, qint64 total) {
      guarded("http progress", [&] { progress(done, total); });
    };
    if (request.body.isEmpty())
      QObject::connect(reply, &QNetworkReply::downloadProgress, reply, tell);
    else
      QObject::connect(reply, &QNetworkReply::uploadProgress, reply, tell);
  }

  void read() {
    HttpReply result;
    result.status = reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
    const QUrl target = reply->attribute(QNetworkRequest::RedirectionTargetAttribute).toUrl();
    if (request.followRedirects && !target.isEmpty() && reply->error() == QNetworkReply::NoError)
      return redirect(request.url.resolved(target), result.status);

    // Qt joins headers of the same name. It separates cookies by line breaks, since they may contain commas.
    for (const auto& [name, values] : reply->rawHeaderPairs())
      for (const QByteArray& value : values.split('\n')) result.headers.append({name, value});
    result.body = reply->readAll();
    if (result.status >= 300) {
      result.failure = HttpReply::STATUS;
    } else if (reply->error() == QNetworkReply::SslHandshakeFailedError) {
      result.failure = HttpReply::SECURITY;
    } else if (reply->error() != QNetworkReply::NoError) {
      result.failure = HttpReply::IO;
      result.isUnsent = redirects == 0 && (reply->error() == QNetworkReply::ConnectionRefusedError ||
                                           reply->error() == QNetworkReply::HostNotFoundError);
      if (result.status == 0 && request.onlyReads && !std::exchange(isAgain, true)) {
        drop();
        return send();
      }
    }
    if (!result.ok()) result.errorText = reply->errorString();
    finish(result);
  }

  bool isForm() const {
    for (const auto& [name, value] : request.headers)
      if (name.compare("Content-Type", Qt::CaseInsensitive) == 0) return value.startsWith(FORM);
    return true;
  }

  void redirect(const QUrl& target, int status) {
    const bool sameAgain = status == 307 || status == 308;
    // Fail if the redirect would drop a body that is not a form, such as a file. Otherwise the caller would believe
    // that the file had arrived.
    if (!sameAgain && !request.body.isEmpty() && !isForm()) return fail(HttpReply::STATUS, "led away", status);
    const bool lessSafe = request.url.scheme() == "https" && target.scheme() != "https";
    if (lessSafe || !target.scheme().startsWith("http") || ++redirects > MAX_REDIRECTS)
      return fail(HttpReply::SECURITY, "refused redirect", status);
    if (!isSameServer(target, request.url))
      request.headers.removeIf([&](const auto& header) {
        return std::any_of(request.privateHeaders.begin(), request.privateHeaders.end(), [&](const QByteArray& name) {
          return name.compare(header.first, Qt::CaseInsensitive) == 0;
        });
      });
    if (!sameAgain) {
      request.method = request.method == "HEAD" ? "HEAD" : "GET";
      request.body.clear();
    }
    request.url = target;
    drop();
    send();
  }
};

}  // namespace

QByteArray HttpReply::header(const QByteArray& name) const {
  for (const auto& [key, value] : headers)
    if (key.compare(name, Qt::CaseInsensitive) == 0) return value;
  return {};
}

Subscription sendHttp(const HttpRequest& request, std::function<void(const HttpReply&)> answer,
                      std::function<void(qint64, qint64)> progress) {
  auto call = std::make_shared<Call>();
  call->request = request;
  call->answer = std::move(answer);
  call->progress = std::move(progress);
  if (request.longestMs > 0) call->failAfter(request.longestMs, call->end);
  call->send();
  return Subscription(call);
}

}  // namespace velmora
