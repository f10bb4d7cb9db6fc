/*
 * Keeps a list of listeners sorted by priority, and leads an event past those of a dispatcher and
 * its ancestors. dispatchEvent() fixes the whole way before any listener runs, then walks it down
 * and up again, and callListeners() handles each stop. The stop flags in the event, which
 * listeners set, end the walk early.
 */
#include "runtime/EventDispatcher.h"

#include <algorithm>

namespace velmora {

void EventDispatcher::addEventListener(const QString& type, const Listener& listener, bool useCapture, int priority) {
  if (!listener) return;
  std::erase_if(records_, [](const auto& record) { return record->listener.expired(); });
  for (const auto& record : records_)
    if (record->capture == useCapture && record->type == type && record->listener == listener) return;
  // Equal priorities keep the order in which they were added: with 5, 0 and 0 in the list, a new 3
  // goes right after the 5, and a new 0 to the end.
  const auto place = std::find_if(records_.begin(), records_.end(),
                                  [priority](const auto& record) { return record->priority < priority; });
  records_.insert(place, std::make_shared<Record>(Record{type, listener, useCapture, priority}));
}

void EventDispatcher::removeEventListener(const QString& type, const Listener& listener, bool useCapture) {
  std::erase_if(records_, [&](const auto& record) {
    // The mark is for a callListeners() under way, whose own copy of the list still holds the
    // erased record.
    return record->removed = record->capture == useCapture && record->type == type && record->listener == listener;
  });
}

bool EventDispatcher::hasEventListener(const QString& type) const {
  return std::any_of(records_.begin(), records_.end(), [&](const auto& record) { return record->type == type; });
}

bool EventDispatcher::dispatchEvent(EventObject& event) {
  // Keep all dispatchers on the event's way alive until it has passed: a listener may remove any of them.
  struct Stop {
    EventDispatcher* dispatcher;
    std::shared_ptr<EventDispatcher> held;
  };
  std::vector<Stop> road;
  for (EventDispatcher* at = this; at; at = at->eventParent()) road.push_back({at, at->weak_from_this().lock()});

  event.target_ = this;
  event.stopped_ = event.stoppedNow_ = event.prevented_ = false;
  // With three stops, this visits 2 and then 1. Stop 0 is this dispatcher, which follows below.
  for (size_t i = road.size(); i-- > 1 && !event.stopped_;) road[i].dispatcher->callListeners(event, true);
  if (!event.stopped_) {
    callListeners(event, true);
    callListeners(event, false);
  }
  for (size_t i = 1; event.bubbles_ && i < road.size() && !event.stopped_; ++i)
    road[i].dispatcher->callListeners(event, false);
  event.currentTarget_ = nullptr;
  return !event.prevented_;
}

void EventDispatcher::callListeners(EventObject& event, bool capture) {
  // Listeners may change records_ while they run, so walk a copy. One that is added meanwhile is
  // not called in this round.
  std::vector<std::shared_ptr<Record>> heard;
  for (const auto& record : records_)
    if (record->capture == capture && record->type == event.type()) heard.push_back(record);
  event.currentTarget_ = this;
  for (const auto& record : heard) {
    if (event.stoppedNow_) return;
    if (!record->removed) record->listener(event);
  }
}

}  // namespace velmora
