#include "platform/DeviceHint.h"

#include "runtime/DLogger.h"

namespace velmora {
namespace {

Callbacks<const QString&>& listeners() {
  static Callbacks<const QString&> listeners;
  return listeners;
}

}  // namespace

void DeviceHint::show(const QString& text) {
  DLogger::log(text, DLogger::WARN);
  listeners().call(text);
}

Subscription DeviceHint::onHint(std::function<void(const QString&)> shown) {
  return listeners().add(std::move(shown));
}

}  // namespace velmora
