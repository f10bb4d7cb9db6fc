/*
 * Records the listeners of one dispatcher, and finds the manager of a dispatcher through a map
 * shared by the whole program. The map holds weak pointers, so a manager lives only as long as its
 * holders. Bulk removals all run through removeWhere(), which also calls the dispatcher, so the
 * dispatcher must still exist then.
 */
#include "ui/core/ListenerManager.h"

#include <QtCore/QHash>

namespace velmora {
namespace {

// Never freed, so a manager that is destroyed while the program exits can still reach the map.
QHash<EventDispatcher*, std::weak_ptr<ListenerManager>>& proxyMap() {
  static auto* const map = new QHash<EventDispatcher*, std::weak_ptr<ListenerManager>>;
  return *map;
}

}  // namespace

std::shared_ptr<ListenerManager> ListenerManager::getManager(EventDispatcher* dispatcher) {
  auto& entry = proxyMap()[dispatcher];
  if (auto manager = entry.lock()) return manager;
  auto manager = std::make_shared<ListenerManager>(dispatcher);
  entry = manager;
  return manager;
}

ListenerManager::~ListenerManager() {
  leaveMap();
}

void ListenerManager::addEventListener(const QString& type, const Listener& listener, bool useCapture) {
  // Forgets dead listeners first, so they don't pile up. The same listener counts as new if its
  // type or useCapture differs.
  std::erase_if(_events, [](const EventInfo& info) { return info.listener.expired(); });
  const EventInfo info{type, listener, useCapture};
  if (std::find(_events.begin(), _events.end(), info) == _events.end()) _events.push_back(info);
}

void ListenerManager::removeEventListener(const QString& type, const Listener& listener, bool useCapture) {
  std::erase(_events, EventInfo{type, listener, useCapture});
}

template <class Test>
void ListenerManager::removeWhere(Test test) {
  // Runs backwards, so erasing an entry doesn't shift those still to be tested. The bounds test
  // covers a list that shrinks during the call to the dispatcher.
  for (size_t i = _events.size(); i-- > 0;) {
    if (i >= _events.size() || !test(_events[i])) continue;
    // Copied, since erase() would leave a reference pointing at another entry.
    const EventInfo info = _events[i];
    _events.erase(_events.begin() + std::ptrdiff_t(i));
    _eventDispatcher->removeEventListener(info.type, info.listener, info.useCapture);
  }
}

void ListenerManager::removeEventsForType(const QString& type) {
  removeWhere([&](const EventInfo& info) { return info.type == type; });
}

void ListenerManager::removeEventsForListener(const Listener& listener) {
  removeWhere([&](const EventInfo& info) { return info.listener == listener; });
}

void ListenerManager::removeEventListeners() {
  removeWhere([](const EventInfo&) { return true; });
}

uint ListenerManager::getTotalEventListeners(const QString& type) const {
  return uint(std::count_if(_events.begin(), _events.end(),
                            [&](const EventInfo& info) { return !type.isNull() && info.type == type; }));
}

void ListenerManager::destroy() {
  // The pointer is cleared last because both calls need it; the destructor's leaveMap() then
  // returns at once.
  removeEventListeners();
  leaveMap();
  _eventDispatcher = nullptr;
  Destroyable::destroy();
}

void ListenerManager::leaveMap() {
  if (!_eventDispatcher) return;
  // Keep the map's entry if it belongs to another manager: this manager's dispatcher may have been destroyed, and a new
  // dispatcher may have the same address.
  const auto entry = proxyMap().constFind(_eventDispatcher);
  if (entry == proxyMap().constEnd()) return;
  // In the destructor, the manager's own weak pointer has already expired, so an empty one is
  // removed too.
  if (const auto there = entry->lock(); !there || there.get() == this) proxyMap().remove(_eventDispatcher);
}

}  // namespace velmora
