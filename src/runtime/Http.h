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
  qint64 timeoutMs = 30000;    // without a byte in either direction
  qint64 longestMs = 0;        // from beginning to end; 0 for as long as something comes
  qint64 maxBytes = 64 << 20;  // of the answer; one that is longer is broken off
  // What a stranger's server makes of an answer holds up others of this lane at most.
  Lane lane = Lane::MERCHANT;
  // Where a redirect would leave the body behind, it is followed for forms only: a file that was lost is a failure.
  bool followRedirects = true;
  // Names of headers that are for the host of the url alone: a redirect to another host goes without them.
  QByteArrayList privateHeaders = {};
  // It goes once more if the line breaks without an answer: a server may close a kept-open one just then.
  bool onlyReads = false;
};

struct HttpReply {
  enum Failure { NONE, TIMEOUT, IO, SECURITY, STATUS };

  Failure failure = NONE;  // STATUS: the server answered with 300 or above, so that nothing came of the request
  int status = 0;          // 0 when no answer came
  bool isUnsent = false;   // nobody took the call, so that nothing can have come of it
  QList<std::pair<QByteArray, QByteArray>> headers;
  QByteArray body;  // what came, also with a failure
  QString errorText;
  QUrl url;  // who answered: after a redirect not the one that was asked

  bool ok() const { return failure == NONE; }
  // The first header of that name, in any case; empty when there is none.
  QByteArray header(const QByteArray& name) const;
};

// Sends a request and answers once, on the event loop. Dropping the handle cancels it: then nothing answers. Progress
// counts the bytes of the request's body, or those of the answer when there is none.
[[nodiscard]] Subscription sendHttp(const HttpRequest& request, std::function<void(const HttpReply&)> answer,
                                    std::function<void(qint64 done, qint64 total)> progress = {});

}  // namespace velmora
