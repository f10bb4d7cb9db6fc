#pragma once

#include "mvc/HandleToken.h"
#include "utils/WebLoader.h"

namespace velmora {

struct URLRequest {
  QString url;
  QByteArray method = "GET";
  QMap<QString, QString> data = {};  // the query of a GET, the form of a POST
  qint64 timeoutMs = HttpRequest().timeoutMs;
  bool onlyReads = false;  // so it may be sent again
};

// What came of a call: the text of the answer, and the token that the caller parked on the loader.
class WebEvent : public EventObject {
 public:
  WebEvent(const QString& type, const QString& dataAsString, const HandleTokenPtr& token)
      : EventObject(type), dataAsString(dataAsString), token(token) {}

  const QString dataAsString;
  const HandleTokenPtr token;
};

// A call of the site's web services for the logged-in user: it carries the passport cookie, the client type and the
// uid, and takes a renewed cookie from the answer. Features reach it through WebCalls.
//
// COMPLETE or IO_ERROR follows, once, as a WebEvent. An answer that arrives after the user has left is an IO_ERROR.
class URLLoaderAutoOperatePPU : public WebLoader {
 public:
  static constexpr char COMPLETE[] = "complete";
  static constexpr char IO_ERROR[] = "ioError";

  // Who is logged in; the login writes it.
  inline static QString uidString;
  // Where the passport cookie lives, a text like PPU="value". The login session's cookie manager sets both.
  inline static std::function<QString()> readPPU = [] { return QString(); };
  inline static std::function<void(const QString& ppu)> storePPU = [](const QString&) {};

  explicit URLLoaderAutoOperatePPU(const URLRequest& request);

  URLRequest urlRequest;  // may be changed until start()
  HandleTokenPtr token;   // the caller's, who finds it again in the event

  void start();
  // After an error: the site does not know the cookie any more, so it has not begun. It is fetched anew.
  bool hasLostSession() const { return hasLostSession_; }

 private:
  void answered(const HttpReply& reply) override;

  QByteArray cookie_;
  bool hasLostSession_ = false;
  QString uid_;
  std::weak_ptr<const void> session_;  // the merchant's, who must still be there when the answer comes
};

}  // namespace velmora
