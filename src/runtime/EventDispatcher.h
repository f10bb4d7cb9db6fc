#pragma once

#include <QtCore/QString>
#include <memory>
#include <vector>

#include "runtime/RemovableCallback.h"

namespace velmora {

class EventDispatcher;

// An event that a dispatcher sends to its listeners. Derive from it to carry more than the type.
class EventObject {
 public:
  // The event types that several modules share. Other types are declared by an event class, such as TouchEvent, or by
  // the class that sends them.
  static constexpr char COMPLETE[] = "complete";
  static constexpr char CHANGE[] = "change";
  static constexpr char CLOSE[] = "close";

  explicit EventObject(QString type, bool bubbles = false, bool cancelable = false)
      : type_(std::move(type)), bubbles_(bubbles), cancelable_(cancelable) {}
  virtual ~EventObject() = default;

  const QString& type() const { return type_; }
  bool bubbles() const { return bubbles_; }
  // target() is the dispatcher that sent the event, currentTarget() the one whose listener is being called.
  EventDispatcher* target() const { return target_; }
  EventDispatcher* currentTarget() const { return currentTarget_; }

  // Keeps the sender from its default reaction. Does nothing if the event is not cancelable.
  void preventDefault() { prevented_ = prevented_ || cancelable_; }
  // The event goes to no further dispatcher. The other listeners of the current one are still called.
  void stopPropagation() { stopped_ = true; }
  void stopImmediatePropagation() { stopped_ = stoppedNow_ = true; }

 private:
  friend class EventDispatcher;
  QString type_;
  bool bubbles_, cancelable_, prevented_ = false, stopped_ = false, stoppedNow_ = false;
  EventDispatcher* target_ = nullptr;
  EventDispatcher* currentTarget_ = nullptr;
};

// A function that handles an event. listener() creates one from a method:
//
//   searchBtn->addEventListener(TouchEvent::CLICK, listener(this, &AddFriendView::search));
using Listener = RemovableCallback<EventObject&>;

template <class Object, class Class, class Event>
Listener listener(Object* object, void (Class::*method)(Event&)) {
  return {object, method, [object, method](EventObject& event) {
            if (auto* fitting = dynamic_cast<Event*>(&event)) (object->*method)(*fitting);
          }};
}

// Sends events to listeners: first to the capture listeners of all ancestors, then to the target's own listeners and,
// if the event bubbles, to the other listeners of the ancestors. Each dispatcher calls higher priorities first.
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

  // Calls the listeners before it returns. Returns false if one of them called preventDefault().
  virtual bool dispatchEvent(EventObject& event);
  bool dispatchEvent(EventObject&& event) { return dispatchEvent(event); }

 protected:
  // Returns the next dispatcher on the way up; null if there is none.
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
