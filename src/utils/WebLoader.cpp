#include "utils/WebLoader.h"

#include <set>

#include "utils/JSONUtil.h"

namespace velmora {
namespace {

std::set<std::shared_ptr<EventDispatcher>>& inFlight() {
  // Never destroyed: when the app ends, the network code that the loaders use shuts down first.
  static auto& loaders = *new std::set<std::shared_ptr<EventDispatcher>>;
  return loaders;
}

}  // namespace

void WebLoader::send(const HttpRequest& request) {
  HttpRequest page = request;
  page.maxBytes = JSONUtil::LONGEST;
  if (const auto self = weak_from_this().lock()) inFlight().insert(self);
  const auto answer = [this](const HttpReply& reply) {
    const auto self = weak_from_this().lock();
    close();
    isUnsent_ = reply.isUnsent;
    answered(reply);
  };
  call_ = sendHttp(page, answer, [this](qint64 done, qint64 total) { progressed(done, total); });
}

void WebLoader::close() {
  call_.end();
  inFlight().erase(weak_from_this().lock());
}

}  // namespace velmora
