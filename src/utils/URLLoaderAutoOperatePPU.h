#pragma once

#include "mvc/HandleToken.h"
#include "utils/WebLoader.h"

namespace velmora {

struct URLRequest {
  QString url;
  QByteArray method = "GET";
  QMap<QString, QString> data = {};  // the query of a GET, the form of a POST; start() sets "uid" and "source"
  qint64 timeoutMs = HttpRequest().timeoutMs;
  bool onlyReads = false;  // the request changes nothing at the server, so it may be sent again
};

// The result of a call: the text of the answer, and the token that the caller has stored in the loader.
class WebEvent : public EventObject {
 public:
  WebEvent(const QString& type, const QString& dataAsString, const HandleTokenPtr& token)
      : EventObject(type), dataAsString(dataAsString), token(token) {}

  const QString dataAsString;
  const HandleTokenPtr token;
};

// Sends one request to a web server in the name of the logged-in user, with their uid and passport cookie. Features use
// it through WebCalls.
//
// The result is one WebEvent, COMPLETE or IO_ERROR. An answer that arrives after the user has logged out is an
// IO_ERROR.
class URLLoaderAutoOperatePPU : public WebLoader {
 public:
  static constexpr char COMPLETE[] = "complete";
  static constexpr char IO_ERROR[] = "ioError";

  // The uid of the logged-in user, set at login.
  inline static QString uidString;
  // Read and store the passport cookie, a text like PPU="value"; empty if there is none. wireModules() connects both to
  // PPUManager, which requests a missing cookie.
  inline static std::function<QString()> readPPU = [] { return QString(); };
  inline static std::function<void(const QString& ppu)> storePPU = [](const QString&) {};

  explicit URLLoaderAutoOperatePPU(const URLRequest& request);

  URLRequest urlRequest;  // start() sends it; do not change it after that
  HandleTokenPtr token;   // set by the caller, who gets it back in the event

  void start();
  // After an error: whether the server no longer accepts the passport cookie that was sent. If so, the call had no
  // effect, and the app has a newer cookie or has requested one.
  bool hasLostSession() const { return hasLostSession_; }

 private:
  void answered(const HttpReply& reply) override;

  QByteArray cookie_;
  bool hasLostSession_ = false;
  QString uid_;
  // The session of the merchant who made the call. If it has ended, the answer is an error.
  std::weak_ptr<const void> session_;
};

}  // namespace velmora
