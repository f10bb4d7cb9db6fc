#pragma once

#include "runtime/EventDispatcher.h"

namespace velmora {

// What a search field tells: its text was edited, or the search is given up and its owner clears the text.
struct SearchInputEvent : EventObject {
  static constexpr char CHANGE[] = "SEARCH_INPUT_CHANGE";
  static constexpr char CANCEL[] = "SEARCH_INPUT_CANCEL";
  using EventObject::EventObject;
};

}  // namespace velmora
