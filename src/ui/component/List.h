#pragma once

#include "runtime/ListBase.h"
#include "ui/component/ToolkitWidget.h"

namespace velmora {

// The scrolling list of the toolkit. destroy() removes it together with its rows, but does not call the rows' own
// destroy().
class List : public ToolkitWidget<ListBase> {};

}  // namespace velmora
