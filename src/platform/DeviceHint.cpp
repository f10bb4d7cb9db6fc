#include "platform/DeviceHint.h"

#include <QtCore/QRegularExpression>

#include "runtime/DLogger.h"

namespace velmora {
namespace {

Callbacks<const QString&>& listeners() {
  static Callbacks<const QString&> listeners;
  return listeners;
}

}  // namespace

void DeviceHint::show(const QString& text) {
  static const QRegularExpression phoneNumber(R"(\d[\d-]{5,}\d)");
  DLogger::log(QString(text).replace(phoneNumber, "***"), DLogger::WARN);
  listeners().call(text);
}

Subscription DeviceHint::onHint(std::function<void(const QString&)> shown) {
  return listeners().add(std::move(shown));
}

}  // namespace velmora
