/*
 * Builds a request to the business web server and sends it through a loader that reports either
 * the answer's text or a failure. The request is fixed when the Call is made, including the
 * server's address, while deadline and repetition are decided when it is sent.
 */
#include "services/calls/WebCalls.h"

#include "services/calls/OnceMore.h"
#include "utils/URLLoaderAutoOperatePPU.h"

namespace velmora {

Call WebCalls::call(const QByteArray& method, const QString& path, const Parameters& parameters) {
  URLRequest request{server_() + path, method};
  for (const Parameter& parameter : parameters) request.data[parameter.name()] = parameter.value();
  const auto send = [this, request](const Call::Manner& manner, const Reply<QString>& reply) {
    const qint64 deadlineMs = manner.deadlineMs > 0 ? manner.deadlineMs : LISTENING_MS;
    // A POST counts as a change even without changing(), so it is never sent twice here.
    const bool onlyReads = request.method == "GET" && !manner.isChange;
    const auto load = [=](const Reply<QString>& end) {
      const auto loader = std::make_shared<URLLoaderAutoOperatePPU>(request);
      loader->urlRequest.timeoutMs = deadlineMs;
      loader->urlRequest.onlyReads = onlyReads;
      loader->addEventListener(loader->COMPLETE,
                               [end](EventObject& event) { end(static_cast<WebEvent&>(event).dataAsString); });
      loader->addEventListener(loader->IO_ERROR, [end, manner, &self = *loader](EventObject&) {
        // A lost session takes precedence over the usual failure, so that the caller learns that
        // the app has to reconnect.
        end(self.hasLostSession() ? Failure{ResultCode::FAIL_RECONNECT} : manner.failure(self.isUnsent()));
      });
      loader->start();
    };
    const Failure silence{ResultCode::TIMEOUT};
    const Reply<QString> end = await(deadlineMs, silence, reply);
    // A GET with a deadline of its own is sent once, too.
    if (!onlyReads || manner.deadlineMs > 0) return load(end);
    loadOnceMore(load, end, [&](const Reply<QString>& inTime) { return await(ANSWER_MS, silence, inTime); });
  };
  return {path.section('?', 0, 0), WEB_ENVELOPE, send};
}

}  // namespace velmora
