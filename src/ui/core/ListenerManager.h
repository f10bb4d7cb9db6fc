#pragma once

#include <QtCore/QString>
#include <memory>
#include <vector>

#include "runtime/EventDispatcher.h"
#include "ui/core/IDestroyable.h"

namespace velmora {

// The record of the listeners that were added on one dispatcher, so that one call takes them all off. Widgets keep it
// up to date; it registers nothing by itself.
class ListenerManager : public Destroyable {
 public:
  // The manager of that dispatcher; every call gives the same one until it is destroyed or nobody holds it.
  static std::shared_ptr<ListenerManager> getManager(EventDispatcher* dispatcher);

  explicit ListenerManager(EventDispatcher* dispatcher) : _eventDispatcher(dispatcher) {}
  ~ListenerManager() override;

  void addEventListener(const QString& type, const Listener& listener, bool useCapture = false);
  void removeEventListener(const QString& type, const Listener& listener, bool useCapture = false);

  // These take the listeners off the dispatcher too.
  void removeEventsForType(const QString& type);
  void removeEventsForListener(const Listener& listener);
  void removeEventListeners();

  // How many there are of a type; 0 without one.
  uint getTotalEventListeners(const QString& type = {}) const;

  void destroy() override;

 private:
  struct EventInfo {
    QString type;
    Listener listener;
    bool useCapture;
    bool operator==(const EventInfo&) const = default;
  };
  template <class Test>
  void removeWhere(Test test);
  void leaveMap();

  EventDispatcher* _eventDispatcher;
  std::vector<EventInfo> _events;
};

}  // namespace velmora
