/*
 * Passes each added or removed listener to the base class first and then mirrors it in a listener
 * manager, which serves the bulk removals and the count.
 */
#pragma once

#include "ui/core/ListenerManager.h"

namespace velmora {

// An element that records the listeners added to it, so that they can be removed by type, by listener or all at once.
template <class Base>
class ListenerTracking : public Base {
 public:
  template <class... Args>
  explicit ListenerTracking(Args&&... args) : Base(std::forward<Args>(args)...) {}

  // Once the manager is gone, a listener still reaches the base class but is no longer recorded.
  // The record takes no priority.
  void addEventListener(const QString& type, const Listener& listener, bool useCapture = false,
                        int priority = 0) override {
    Base::addEventListener(type, listener, useCapture, priority);
    if (listenerManager) listenerManager->addEventListener(type, listener, useCapture);
  }
  void removeEventListener(const QString& type, const Listener& listener, bool useCapture = false) override {
    Base::removeEventListener(type, listener, useCapture);
    if (listenerManager) listenerManager->removeEventListener(type, listener, useCapture);
  }
  void removeEventsForType(const QString& type) {
    if (listenerManager) listenerManager->removeEventsForType(type);
  }
  void removeEventsForListener(const Listener& listener) {
    if (listenerManager) listenerManager->removeEventsForListener(listener);
  }
  void removeEventListeners() {
    if (listenerManager) listenerManager->removeEventListeners();
  }
  uint getTotalEventListeners(const QString& type = {}) const {
    return listenerManager ? listenerManager->getTotalEventListeners(type) : 0;
  }

 protected:
  // Initialised after the base class is constructed. Listeners that the constructor of `Base` adds
  // to itself do not pass through the override above, so they are not recorded here.
  std::shared_ptr<ListenerManager> listenerManager = ListenerManager::getManager(this);  // null after destroy()
};

}  // namespace velmora
