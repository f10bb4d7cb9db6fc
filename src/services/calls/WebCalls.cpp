#include "services/calls/WebCalls.h"

#include "services/changes/Changes.h"
#include "utils/URLLoaderAutoOperatePPU.h"

namespace velmora {

Call WebCalls::call(const QByteArray& method, const QString& path, const Parameters& parameters) {
  URLRequest request{server_() + path, method};
  for (const Parameter& parameter : parameters) request.data[parameter.name()] = parameter.value();
  const auto send = [this, request](qint64 deadlineMs, const Reply<QString>& reply) {
    const Reply<QString> end = await(deadlineMs, {ResultCode::TIMEOUT}, reply);
    const auto loader = std::make_shared<URLLoaderAutoOperatePPU>(request);
    loader->urlRequest.timeoutMs = deadlineMs;
    // Nothing but a change is listened to for so long.
    loader->urlRequest.onlyReads = request.method == "GET" && deadlineMs < Changes::LISTENING_MS;
    loader->addEventListener(loader->COMPLETE,
                             [end](EventObject& event) { end(static_cast<WebEvent&>(event).dataAsString); });
    loader->addEventListener(loader->IO_ERROR, [end](EventObject&) { end(Failure{ResultCode::FAIL_NETWORK}); });
    loader->start();
  };
  return {path.section('?', 0, 0), WEB_ENVELOPE, DEADLINE_MS, send};
}

}  // namespace velmora
