#pragma once

#include "platform/NativeBridge.h"
#include "runtime/EventDispatcher.h"

namespace velmora {

// A status message of the phone's native code.
class StatusEvent : public EventObject {
 public:
  static constexpr char STATUS[] = "status";

  StatusEvent(QString code, QString level) : EventObject(STATUS), code(std::move(code)), level(std::move(level)) {}
  QString code;
  QString level;
};

// Calls functions of the phone's native code by name. A call never throws: if it fails, the result is an invalid
// QVariant. Subclasses turn the status messages of the native code into events.
class Extention : public EventDispatcher {
 public:
  explicit Extention(const QString& contextType);
  virtual bool isSupported() const { return extensionContext != nullptr; }
  // Whether the last call failed: the native code was missing or has thrown an exception.
  bool hasFailed() const { return hasFailed_; }

  // Adding the first listener also subscribes to the status messages of the native code.
  void addEventListener(const QString& type, const Listener& listener, bool useCapture = false,
                        int priority = 0) override;

 protected:
  QVariant callNativeFuntion(const QString& functionName, const QVariantList& parameters = {});
  void addStatusEventListener();
  virtual void onStatusEventReceived(StatusEvent&) {}
  void log(const QString& message, bool isError = false) const;

  // Three conversions of a result of the native code. A value that does not fit becomes false, 0 or a null text.
  // asInteger() also accepts a double, if it is a whole number.
  static bool asBoolean(const QVariant& value);
  static int asInteger(const QVariant& value);
  static QString asText(const QVariant& value);
  // Converts a value of any type to text; an invalid one to the empty text.
  static QString asTextOrEmpty(const QVariant& value);

  QString contextType;
  std::shared_ptr<NativeContext> extensionContext;

 private:
  Subscription status_;
  bool hasFailed_ = false;
};

}  // namespace velmora
