#include "services/calls/PlainCalls.h"

#include "services/changes/Changes.h"
#include "utils/LoadURL.h"

namespace velmora {

Call PlainCalls::get(const QString& address, const Parameters& query) {
  const auto send = [this, url = withQuery(address, query)](qint64 deadlineMs, const Reply<QString>& reply) {
    const Reply<QString> end = await(deadlineMs, {ResultCode::TIMEOUT}, reply);
    const auto loader = std::make_shared<LoadURL>();
    loader->addEventListener(LoadURL::COMPLETE, [end, &self = *loader](EventObject&) { end(self.getURLInfo()); });
    loader->addEventListener(LoadURL::ERROR, [end](EventObject&) { end(Failure{ResultCode::FAIL_NETWORK}); });
    // As with WebCalls.
    deadlineMs < Changes::LISTENING_MS ? loader->startLoad(url) : loader->startOnce(url);
  };
  return {QUrl(address).path(), WEB_ENVELOPE, DEADLINE_MS, send};
}

}  // namespace velmora
