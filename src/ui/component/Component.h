#pragma once

#include "ui/component/ToolkitWidget.h"

namespace velmora {

// The base of every drawn widget: row renderers, badges, buttons, labels. It has no layout of its own; place the
// children in layoutContents().
class Component : public ToolkitWidget<Element> {};

}  // namespace velmora
