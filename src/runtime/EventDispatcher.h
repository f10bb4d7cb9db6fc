#pragma once

#include <QtCore/QString>
#include <functional>
#include <memory>
#include <vector>

#include "runtime/Owner.h"

namespace velmora {

class EventDispatcher;

// What a dispatcher tells its listeners. Derive from it to carry more than the type.
class EventObject {
 public:
  enum Phase { NONE, CAPTURING, AT_TARGET, BUBBLING };

  // The types that several rooms share; every class declares its own beside these.
  static constexpr char COMPLETE[] = "complete";
  static constexpr char CHANGE[] = "change";
  static constexpr char CLOSE[] = "close";

  explicit EventObject(QString type, bool bubbles = false, bool cancelable = false)
      : type_(std::move(type)), bubbles_(bubbles), cancelable_(cancelable) {}
  virtual ~EventObject() = default;

  const QString& type() const { return type_; }
  bool bubbles() const { return bubbles_; }
  Phase phase() const { return phase_; }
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
  Phase phase_ = NONE;
  EventDispatcher* target_ = nullptr;
  EventDispatcher* currentTarget_ = nullptr;
};

// A function that hears events, with an identity, so that it can be taken off again.
//
//   button->addEventListener(TouchEvent::CLICK, listener(this, &LoginView::onLogin));
//
// The listener of an object is the same each time it is asked for, and falls silent when the object is gone.
// A listener made of a plain function is the same as its copies only.
class Listener {
 public:
  using Function = std::function<void(EventObject&)>;

  Listener() = default;
  template <class F, class = std::enable_if_t<std::is_invocable_v<F, EventObject&> && !std::is_same_v<F, Listener>>>
  Listener(F function) : cell_(std::make_shared<Cell>()) {
    cell_->function = std::move(function);
  }

  template <class Object, class Class, class Event>
  static Listener of(Object* object, void (Class::*method)(Event&)) {
    Listener made;
    made.cell_ = std::make_shared<Cell>();
    made.cell_->function = object->bound([object, method](EventObject& event) {
      if (auto* fitting = dynamic_cast<Event*>(&event)) (object->*method)(*fitting);
    });
    made.cell_->object = object;
    made.cell_->alive = object->alive();
    made.cell_->member.assign(reinterpret_cast<const char*>(&method), sizeof method);
    return made;
  }

  explicit operator bool() const { return cell_ != nullptr; }
  // Its object is gone, or takes no more callbacks.
  bool expired() const { return cell_->object && cell_->alive.expired(); }
  bool operator==(const Listener& other) const {
    if (cell_ == other.cell_) return true;
    // By its life, too: a new object may stand where a dead one stood.
    return cell_ && other.cell_ && cell_->object && cell_->object == other.cell_->object &&
           !cell_->alive.owner_before(other.cell_->alive) && !other.cell_->alive.owner_before(cell_->alive) &&
           cell_->member == other.cell_->member;
  }
  void operator()(EventObject& event) const { cell_->function(event); }

 private:
  struct Cell {
    Function function;
    const void* object = nullptr;
    std::weak_ptr<const void> alive;
    std::string member;
  };
  std::shared_ptr<Cell> cell_;
};

template <class Object, class Class, class Event>
Listener listener(Object* object, void (Class::*method)(Event&)) {
  return Listener::of(object, method);
}

// A source of events. An event goes down from the outermost dispatcher to the target (capture listeners), calls the
// target's listeners, and comes back up if it bubbles. Listeners of one dispatcher are called by falling priority.
class EventDispatcher : public Owner, public std::enable_shared_from_this<EventDispatcher> {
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
