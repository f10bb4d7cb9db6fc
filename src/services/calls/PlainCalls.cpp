#include "services/calls/PlainCalls.h"

#include "utils/LoadURL.h"

namespace velmora {

Call PlainCalls::get(const QString& address, const Parameters& query) {
  const auto send = [this, url = withQuery(address, query)](const Call::Manner& manner, const Reply<QString>& reply) {
    const qint64 deadlineMs = manner.deadlineMs > 0 ? manner.deadlineMs : LISTENING_MS;
    const Reply<QString> end = await(deadlineMs, {ResultCode::TIMEOUT}, reply);
    const auto loader = std::make_shared<LoadURL>();
    loader->addEventListener(LoadURL::COMPLETE, [end, &self = *loader](EventObject&) { end(self.getURLInfo()); });
    loader->addEventListener(LoadURL::ERROR,
                             [end, manner, &self = *loader](EventObject&) { end(manner.failure(self.isUnsent())); });
    manner.isChange ? loader->startOnce(url) : loader->startLoad(url);
  };
  return {QUrl(address).path(), WEB_ENVELOPE, send};
}

}  // namespace velmora
