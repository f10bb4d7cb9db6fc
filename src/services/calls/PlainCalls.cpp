#include "services/calls/PlainCalls.h"

#include "utils/LoadURL.h"

namespace velmora {

Call PlainCalls::get(const QString& address, const Parameters& query) {
  const auto send = [this, url = withQuery(address, query)](const Call::Manner& manner, const Reply<QString>& reply) {
    const auto load = [url, manner](const Reply<QString>& end) {
      const auto loader = std::make_shared<LoadURL>();
      loader->addEventListener(LoadURL::COMPLETE, [end, &self = *loader](EventObject&) { end(self.getURLInfo()); });
      loader->addEventListener(LoadURL::ERROR,
                               [end, manner, &self = *loader](EventObject&) { end(manner.failure(self.isUnsent())); });
      manner.isChange ? loader->startOnce(url) : loader->startLoad(url);
    };
    const Failure silence{ResultCode::TIMEOUT};
    const qint64 deadlineMs = deadlineFor(manner.deadlineMs, DEADLINE_MS);
    deadlineMs == READ_MS ? awaitRead(true, silence, reply, load) : load(await(deadlineMs, silence, reply));
  };
  return {QUrl(address).path(), WEB_ENVELOPE, send};
}

}  // namespace velmora
