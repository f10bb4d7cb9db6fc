#include "platform/DeviceHint.h"

#include <QtCore/QRegularExpression>

#include "runtime/DLogger.h"

namespace velmora {
namespace {

Callbacks<const QString&, DeviceHint::Kind>& listeners() {
  static Callbacks<const QString&, DeviceHint::Kind> listeners;
  return listeners;
}

}  // namespace

void DeviceHint::show(const QString& text, Kind kind) {
  static const QRegularExpression phoneNumber(R"(\d[\d-]{5,}\d)");
  DLogger::log(QString(text).replace(phoneNumber, "***"), kind == DONE ? DLogger::INFO : DLogger::WARN);
  listeners().call(text, kind);
}

Subscription DeviceHint::onHint(std::function<void(const QString&, Kind)> shown) {
  return listeners().add(std::move(shown));
}

}  // namespace velmora
