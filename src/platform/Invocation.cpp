#include "platform/Invocation.h"

namespace velmora {
namespace {

Callbacks<const QStringList&> launchListeners;
std::vector<QStringList> waiting;

}  // namespace

void Invocation::tell(const QStringList& arguments) {
  if (launchListeners.empty()) return waiting.push_back(arguments);
  launchListeners.call(arguments);
}

Subscription Invocation::onInvoke(std::function<void(const QStringList&)> invoked) {
  auto subscription = launchListeners.add(invoked);
  for (const QStringList& arguments : std::exchange(waiting, {})) invoked(arguments);
  return subscription;
}

}  // namespace velmora
