#pragma once

#include "ui/component/ToolkitWidget.h"

namespace velmora {

// The base of widgets that place their children themselves, in layoutContents(). Buttons and labels are examples.
class Component : public ToolkitWidget<Element> {};

}  // namespace velmora
