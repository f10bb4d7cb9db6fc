#pragma once

#include "runtime/ListBase.h"
#include "ui/component/Adaptive.h"

namespace velmora {

// The scrolling list of the toolkit: sizes are design sizes, and destroy() takes it down with its rows.
class List : public Adaptive<ListBase, Rounding::NONE> {};

}  // namespace velmora
