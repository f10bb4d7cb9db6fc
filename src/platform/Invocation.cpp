#include "platform/Invocation.h"

namespace velmora {
namespace {

Callbacks<const QStringList&> listeners;
std::vector<QStringList> waiting;

}  // namespace

void Invocation::tell(const QStringList& arguments) {
  if (listeners.empty()) return waiting.push_back(arguments);
  listeners.call(arguments);
}

Subscription Invocation::onInvoke(std::function<void(const QStringList&)> invoked) {
  auto subscription = listeners.add(invoked);
  for (const QStringList& arguments : std::exchange(waiting, {})) invoked(arguments);
  return subscription;
}

}  // namespace velmora
