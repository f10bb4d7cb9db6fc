/*
 * Wraps one named context of the native code. The constructor asks the installed bridge for the
 * context; if that fails, the pointer stays empty, and later calls log an error instead of using
 * it. Results come back directly from callNativeFuntion(), while status messages arrive through a
 * subscription and go to onStatusEventReceived(), which subclasses override.
 */
#include "platform/android/Extention.h"

#include "platform/PlatformConstant.h"
#include "runtime/DLogger.h"

namespace velmora {

Extention::Extention(const QString& contextType) : contextType(contextType) {
  log("创建扩展上线文 [" + contextType + "]");
  try {
    if (auto* const bridge = NativeBridge::installed())
      extensionContext = bridge->createContext(PlatformConstant::ENTENTIONID, contextType);
    if (!extensionContext) log("no such context: " + contextType, true);
  } catch (const std::exception& error) {
    log(QString::fromUtf8(error.what()), true);
  }
}

void Extention::addEventListener(const QString& type, const Listener& listener, bool useCapture, int priority) {
  EventDispatcher::addEventListener(type, listener, useCapture, priority);
  addStatusEventListener();
}

QVariant Extention::callNativeFuntion(const QString& functionName, const QVariantList& parameters) {
  log("调用扩展[ " + contextType + "]    方法[" + functionName + "]");
  // Cleared first because a successful call returns from inside the try block. Both failures, a
  // missing context and an exception, fall through to the line that sets it.
  hasFailed_ = false;
  try {
    if (extensionContext) return extensionContext->call(functionName, parameters);
    log("no context: " + contextType, true);
  } catch (const std::exception& error) {
    log(QString::fromUtf8(error.what()), true);
  }
  hasFailed_ = true;
  return {};
}

void Extention::addStatusEventListener() {
  // The handle also serves as the mark of being subscribed. Without a context it stays unset, so
  // each further listener tries again and logs the error again.
  if (status_) return;
  log("添加扩展[ " + contextType + "]状态监听");
  if (!extensionContext) return log("no context: " + contextType, true);
  status_ = extensionContext->status.add([this](const QString& code, const QString& level) {
    // The event lives only during this call, so an override must copy what it wants to keep.
    StatusEvent event(code, level);
    onStatusEventReceived(event);
  });
}

void Extention::log(const QString& message, bool isError) const {
  DLogger::log((isError ? "[Extention] [ERROR]" : "[Extention] [INFO]") + message,
               isError ? DLogger::ERROR : DLogger::DEBUG);
}

bool Extention::asBoolean(const QVariant& value) {
  return value.typeId() == QMetaType::Bool && value.toBool();
}

int Extention::asInteger(const QVariant& value) {
  switch (value.typeId()) {
    case QMetaType::Int:
    case QMetaType::UInt:
    case QMetaType::LongLong:
    case QMetaType::ULongLong:
    case QMetaType::Double: {
      const double number = value.toDouble();
      // The range is checked before the cast, since converting a double that does not fit into an
      // int is undefined. 3.0 gives 3, but 3.5 and 3000000000 give 0.
      return number == std::floor(number) && std::abs(number) <= INT_MAX ? int(number) : 0;
    }
    default:
      return 0;
  }
}

QString Extention::asText(const QVariant& value) {
  return value.typeId() == QMetaType::QString ? value.toString() : QString();
}

QString Extention::asTextOrEmpty(const QVariant& value) {
  // The text for an invalid value is empty but not null, unlike the one from asText().
  return value.isValid() ? value.toString() : QString("");
}

}  // namespace velmora
