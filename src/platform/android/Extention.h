#pragma once

#include "platform/NativeBridge.h"
#include "runtime/EventDispatcher.h"

namespace velmora {

// What a context of the phone's extension tells by itself.
class StatusEvent : public EventObject {
 public:
  static constexpr char STATUS[] = "status";

  StatusEvent(QString code, QString level) : EventObject(STATUS), code(std::move(code)), level(std::move(level)) {}
  QString code;
  QString level;
};

// One context of the phone's extension: calls its functions by name and turns what it tells into events. It always
// exists; without the extension its calls answer nothing, and never throw.
class Extention : public EventDispatcher {
 public:
  explicit Extention(const QString& contextType);
  virtual bool isSupported() const { return extensionContext != nullptr; }
  // Whether the last call did not get through, or was refused.
  bool hasFailed() const { return hasFailed_; }

  // The context is listened to from the first listener on.
  void addEventListener(const QString& type, const Listener& listener, bool useCapture = false,
                        int priority = 0) override;

 protected:
  QVariant callNativeFuntion(const QString& functionName, const QVariantList& parameters = {});
  void addStatusEventListener();
  virtual void onStatusEventReceived(StatusEvent&) {}
  void log(const QString& message, bool isError = false) const;

  // A native value as its caller wants it. Of another kind it is false, 0 or null.
  static bool asBoolean(const QVariant& value);
  static int asInteger(const QVariant& value);
  static QString asText(const QVariant& value);
  // Any value as text; nothing is the empty text.
  static QString asTextOrEmpty(const QVariant& value);

  QString contextType;
  std::shared_ptr<NativeContext> extensionContext;

 private:
  Subscription status_;
  bool hasFailed_ = false;
};

}  // namespace velmora
