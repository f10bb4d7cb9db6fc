/*
 * Loads a full address directly and replies with the raw text or a failure. A read without a
 * deadline of its own may be loaded a second time, and both loads then share one reply, which
 * takes the first result.
 */
#include "services/calls/PlainCalls.h"

#include "services/calls/OnceMore.h"
#include "utils/LoadURL.h"

namespace velmora {

Call PlainCalls::get(const QString& address, const Parameters& query) {
  const auto send = [this, url = withQuery(address, query)](const Call::Manner& manner, const Reply<QString>& reply) {
    const auto load = [=](const Reply<QString>& end) {
      const auto loader = std::make_shared<LoadURL>();
      // The listener refers to its loader without owning it: a shared pointer here would keep the
      // loader alive through its own listener.
      loader->addEventListener(LoadURL::COMPLETE, [end, &self = *loader](EventObject&) { end(self.getURLInfo()); });
      loader->addEventListener(LoadURL::ERROR,
                               [end, manner, &self = *loader](EventObject&) { end(manner.failure(self.isUnsent())); });
      manner.isChange ? loader->startOnce(url) : loader->startLoad(url);
    };
    const Failure silence{ResultCode::TIMEOUT};
    // This wait starts before the first load and also covers a second one.
    const Reply<QString> end = await(manner.deadlineMs > 0 ? manner.deadlineMs : LISTENING_MS, silence, reply);
    if (manner.isChange || manner.deadlineMs > 0) return load(end);
    loadOnceMore(load, end, [&](const Reply<QString>& inTime) { return await(ANSWER_MS, silence, inTime); });
  };
  return {QUrl(address).path(), WEB_ENVELOPE, send};
}

}  // namespace velmora
