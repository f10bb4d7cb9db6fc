#pragma once

#include <QtCore/QString>
#include <memory>
#include <vector>

#include "runtime/EventDispatcher.h"
#include "ui/core/IDestroyable.h"

namespace velmora {

// Remembers the listeners of one dispatcher, so that all of them can be removed together. addEventListener() only
// remembers a listener: add it to the dispatcher first.
class ListenerManager : public Destroyable {
 public:
  // Returns the dispatcher's manager, and creates it if there is none. It exists only while a caller holds it.
  static std::shared_ptr<ListenerManager> getManager(EventDispatcher* dispatcher);

  explicit ListenerManager(EventDispatcher* dispatcher) : _eventDispatcher(dispatcher) {}
  ~ListenerManager() override;

  void addEventListener(const QString& type, const Listener& listener, bool useCapture = false);
  void removeEventListener(const QString& type, const Listener& listener, bool useCapture = false);

  // These three functions also remove the listeners from the dispatcher. removeEventListener() above only makes the
  // manager forget the listener.
  void removeEventsForType(const QString& type);
  void removeEventsForListener(const Listener& listener);
  void removeEventListeners();

  // Returns the number of listeners for this type; 0 if no type is given.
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
