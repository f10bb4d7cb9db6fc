#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QByteArrayList>
#include <QtCore/QList>
#include <QtCore/QUrl>
#include <functional>

#include "runtime/Background.h"
#include "runtime/Subscription.h"

namespace velmora {

struct HttpRequest {
  QUrl url = {};
  QByteArray method = "GET";
  QList<std::pair<QByteArray, QByteArray>> headers = {};
  QByteArray body = {};
  qint64 timeoutMs = 30000;    // the longest time without a byte in either direction; longer during an upload
  qint64 longestMs = 0;        // the longest time in all; 0 for no limit
  qint64 maxBytes = 64 << 20;  // of the answer; a longer one is aborted
  // Lanes share no connections, so a stranger's server that does not answer delays only the requests of its own lane.
  Lane lane = Lane::MERCHANT;
  // Whether to follow redirects. Most of them lead to a GET request without the body. If the body is not a form but,
  // for example, a file, the request fails instead: otherwise the upload would seem to have succeeded.
  bool followRedirects = true;
  // Names of headers that only the server of `url` may get. They are removed if a redirect leads to another server.
  QByteArrayList privateHeaders = {};
  // Whether the request changes nothing at the server. Such a request is sent a second time if no connection can be
  // made, or if it breaks before an answer has come.
  bool onlyReads = false;
};

struct HttpReply {
  enum Failure { NONE, TIMEOUT, IO, SECURITY, STATUS };

  // STATUS: the server answered with a status of 300 or above. The request may still have had an effect, for example
  // after a 500.
  Failure failure = NONE;
  int status = 0;         // 0 if no answer came, or if the app has aborted it
  bool isUnsent = false;  // never reached a server, so it had no effect
  QList<std::pair<QByteArray, QByteArray>> headers;
  QByteArray body;  // may also be set after a failure
  QString errorText;
  QUrl url;  // the address that answered, which a redirect may have changed

  bool ok() const { return failure == NONE; }
  // Returns the value of the first header with this name; empty if there is none. Upper and lower case are the same.
  QByteArray header(const QByteArray& name) const;
};

// Sends a request, and calls `answer` once, on the event loop. Keep the returned handle: destroying it cancels the
// request, and `answer` is not called. `progress` reports the upload or, if the request has no body, the download.
[[nodiscard]] Subscription sendHttp(const HttpRequest& request, std::function<void(const HttpReply&)> answer,
                                    std::function<void(qint64 done, qint64 total)> progress = {});

}  // namespace velmora
