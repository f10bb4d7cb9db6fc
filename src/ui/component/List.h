#pragma once

#include "runtime/ListBase.h"
#include "ui/component/ToolkitWidget.h"

namespace velmora {

// The scrolling list of the toolkit: sizes are design sizes, and destroy() takes it down with its rows.
class List : public ToolkitWidget<ListBase> {};

}  // namespace velmora
