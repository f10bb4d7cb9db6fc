#pragma once

#include <QtCore/QVariant>

#include "runtime/EventDispatcher.h"
#include "runtime/Subscription.h"

namespace velmora {

class IShareKit;

// A group of functions on the phone's own side, called by name.
class NativeContext {
 public:
  virtual ~NativeContext() = default;
  // Gives one value back: a boolean, a number, a text, bytes or nothing. It may throw.
  virtual QVariant call(const QString& function, const QVariantList& arguments) = 0;

  // The native side calls these on the event loop, after the call that caused it has returned.
  Callbacks<const QString& /*code*/, const QString& /*level*/> status;
};

// The phone's position sensor.
class NativeGeolocation {
 public:
  virtual ~NativeGeolocation() = default;
  virtual bool muted() const = 0;  // the user does not allow it
  virtual void setRequestedUpdateInterval(int milliseconds) = 0;

  Callbacks<> allowedChanged;
  Callbacks<double /*latitude*/, double /*longitude*/> update;
};

// A device service whose events come from the part of the phone that it speaks to.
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

// The way to a phone's own side. A build for a phone installs one at its start; without one the app runs on a desktop.
class NativeBridge {
 public:
  virtual ~NativeBridge() = default;
  // Null when the phone does not have that extension.
  virtual std::shared_ptr<NativeContext> createContext(const QString& extensionId, const QString& contextType) = 0;

  virtual std::shared_ptr<NativeGeolocation> geolocation() { return nullptr; }
  // Asks the phone for push messages in these styles; the token comes later, and perhaps never.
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
