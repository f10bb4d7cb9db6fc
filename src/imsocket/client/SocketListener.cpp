#include "imsocket/client/SocketListener.h"

#include <algorithm>

namespace velmora {

void SocketListener::addListener(const QString& name, const SocketCallback& callback) {
  if (!callback) return;
  auto& list = callbacks_[name];
  std::erase_if(list, [](const SocketCallback& one) { return one.expired(); });
  if (std::find(list.begin(), list.end(), callback) == list.end()) list.push_back(callback);
}

void SocketListener::removeListener(const QString& name, const SocketCallback& callback) {
  const auto found = callbacks_.find(name);
  if (found == callbacks_.end()) return;
  std::erase(*found, callback);
  if (found->empty()) callbacks_.erase(found);
}

void SocketListener::dispatch(const QString& name, const SocketDataAgent& agent) {
  const auto now = callbacks_.value(name);
  for (const SocketCallback& callback : now) callback(agent);
}

bool SocketListener::hasListener(const QString& name) const {
  const auto found = callbacks_.find(name);
  return found != callbacks_.end() &&
         std::any_of(found->begin(), found->end(), [](const SocketCallback& one) { return !one.expired(); });
}

}  // namespace velmora
