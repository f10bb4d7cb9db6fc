#include "platform/DeviceHint.h"

#include <QtCore/QRegularExpression>

#include "runtime/DLogger.h"

namespace velmora {
namespace {

Callbacks<const QString&, bool>& listeners() {
  static Callbacks<const QString&, bool> listeners;
  return listeners;
}

}  // namespace

void DeviceHint::show(const QString& text, bool isDone) {
  static const QRegularExpression phoneNumber(R"(\d[\d-]{5,}\d)");
  DLogger::log(QString(text).replace(phoneNumber, "***"), isDone ? DLogger::INFO : DLogger::WARN);
  listeners().call(text, isDone);
}

Subscription DeviceHint::onHint(std::function<void(const QString&, bool)> shown) {
  return listeners().add(std::move(shown));
}

}  // namespace velmora
