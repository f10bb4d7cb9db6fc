#pragma once

#include "runtime/EventDispatcher.h"

namespace velmora {

// The events of a search field. CHANGE says that the user has edited the text. CANCEL asks the receiver to clear the
// text; no field sends it yet.
struct SearchInputEvent : EventObject {
  static constexpr char CHANGE[] = "SEARCH_INPUT_CHANGE";
  static constexpr char CANCEL[] = "SEARCH_INPUT_CANCEL";
  using EventObject::EventObject;
};

}  // namespace velmora
