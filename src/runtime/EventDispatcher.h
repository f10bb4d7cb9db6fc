#pragma once

#include <QtCore/QString>
#include <memory>
#include <vector>

#include "runtime/RemovableCallback.h"

namespace velmora {

class EventDispatcher;

// What a dispatcher tells its listeners. Derive from it to carry more than the type.
class EventObject {
 public:
  // The types that several modules share; every class declares its own beside these.
  static constexpr char COMPLETE[] = "complete";
  static constexpr char CHANGE[] = "change";
  static constexpr char CLOSE[] = "close";

  explicit EventObject(QString type, bool bubbles = false, bool cancelable = false)
      : type_(std::move(type)), bubbles_(bubbles), cancelable_(cancelable) {}
  virtual ~EventObject() = default;

  const QString& type() const { return type_; }
  bool bubbles() const { return bubbles_; }
  // Whom it was sent from, and whose listener is being called.
  EventDispatcher* target() const { return target_; }
  EventDispatcher* currentTarget() const { return currentTarget_; }

  // Keeps the sender from doing what it would do by itself; only a cancelable event takes it.
  void preventDefault() { prevented_ = prevented_ || cancelable_; }
  // The other listeners of the same dispatcher still hear it, the next dispatchers do not.
  void stopPropagation() { stopped_ = true; }
  void stopImmediatePropagation() { stopped_ = stoppedNow_ = true; }

 private:
  friend class EventDispatcher;
  QString type_;
  bool bubbles_, cancelable_, prevented_ = false, stopped_ = false, stoppedNow_ = false;
  EventDispatcher* target_ = nullptr;
  EventDispatcher* currentTarget_ = nullptr;
};

// A function that hears events. One of an object is made so:
//
//   button->addEventListener(TouchEvent::CLICK, listener(this, &LoginView::onLogin));
using Listener = RemovableCallback<EventObject&>;

template <class Object, class Class, class Event>
Listener listener(Object* object, void (Class::*method)(Event&)) {
  return {object, method, [object, method](EventObject& event) {
            if (auto* fitting = dynamic_cast<Event*>(&event)) (object->*method)(*fitting);
          }};
}

// A source of events. An event goes down from the outermost dispatcher to the target (capture listeners), calls the
// target's listeners, and comes back up if it bubbles. Listeners of one dispatcher are called by falling priority.
class EventDispatcher : public CallbackOwner, public std::enable_shared_from_this<EventDispatcher> {
 public:
  EventDispatcher() = default;
  EventDispatcher(const EventDispatcher&) = delete;
  EventDispatcher& operator=(const EventDispatcher&) = delete;
  virtual ~EventDispatcher() = default;

  // Adding the same listener again for the same type and phase changes nothing.
  virtual void addEventListener(const QString& type, const Listener& listener, bool useCapture = false,
                                int priority = 0);
  virtual void removeEventListener(const QString& type, const Listener& listener, bool useCapture = false);
  bool hasEventListener(const QString& type) const;

  // Calls the listeners before it returns. False when one of them prevented the default.
  virtual bool dispatchEvent(EventObject& event);
  bool dispatchEvent(EventObject&& event) { return dispatchEvent(event); }

 protected:
  // The next dispatcher on the way up, if any.
  virtual EventDispatcher* eventParent() const { return nullptr; }

 private:
  struct Record {
    QString type;
    Listener listener;
    bool capture;
    int priority;
    bool removed = false;
  };
  void callListeners(EventObject& event, bool capture);

  std::vector<std::shared_ptr<Record>> records_;
};

}  // namespace velmora
