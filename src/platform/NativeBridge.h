#pragma once

#include <QtCore/QVariant>

#include "runtime/EventDispatcher.h"
#include "runtime/Subscription.h"

namespace velmora {

class IShareKit;

// A group of functions in the phone's native code, called by name.
class NativeContext {
 public:
  virtual ~NativeContext() = default;
  // Returns a boolean, a number, a text or bytes; an invalid QVariant if the function has no result. May throw.
  virtual QVariant call(const QString& function, const QVariantList& arguments) = 0;

  // Status messages of the native code. They come on the event loop, after the call that caused them has returned.
  Callbacks<const QString& /*code*/, const QString& /*level*/> status;
};

class NativeGeolocation {
 public:
  virtual ~NativeGeolocation() = default;
  virtual bool muted() const = 0;  // whether the user has denied access to the position
  virtual void setRequestedUpdateInterval(int milliseconds) = 0;

  Callbacks<> allowedChanged;
  Callbacks<double /*latitude*/, double /*longitude*/> update;
};

// Base of a device service whose events come from the phone's native code. `phone_` calls this code and dispatches the
// events, so listeners of the service are added to `phone_`.
template <class Service, class Part>
class ToldByPhone : public Service {
 public:
  void addEventListener(const QString& type, const Listener& listener, bool useCapture, int priority) override {
    phone_.addEventListener(type, listener, useCapture, priority);
  }
  void removeEventListener(const QString& type, const Listener& listener, bool useCapture) override {
    phone_.removeEventListener(type, listener, useCapture);
  }

 protected:
  Part phone_;
};

// Gives access to the phone's native code. A build for a phone installs a bridge at its start. On a desktop there is
// none: installed() returns null.
class NativeBridge {
 public:
  virtual ~NativeBridge() = default;
  // Returns null if the phone does not have that extension.
  virtual std::shared_ptr<NativeContext> createContext(const QString& extensionId, const QString& contextType) = 0;

  virtual std::shared_ptr<NativeGeolocation> geolocation() { return nullptr; }
  // Subscribes to push messages in these styles, such as "alert" or "badge". The callback gets the token by which the
  // push service addresses this device. It is called later, or never.
  virtual void subscribePush(const QStringList& /*styles*/, std::function<void(const QString& token)>) {}
  virtual std::shared_ptr<IShareKit> shareKit() { return nullptr; }

  static NativeBridge* installed() { return current().get(); }
  static void install(std::unique_ptr<NativeBridge> bridge) { current() = std::move(bridge); }

 private:
  static std::unique_ptr<NativeBridge>& current() {
    static std::unique_ptr<NativeBridge> bridge;
    return bridge;
  }
};

}  // namespace velmora
