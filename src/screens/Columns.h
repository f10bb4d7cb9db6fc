#pragma once

#include "ui/component/Button.h"
#include "ui/component/Group.h"

// Functions that add the usual layout groups of a screen. Each added part is as wide as its parent.
namespace velmora {

// Adds a group that places its children one below the other, with `gap` between and `padding` around them.
std::shared_ptr<VGroup> addColumn(Element& parent, double gap = 0, double padding = 0);
// Adds a scroller that fills the parent, and in it a column like that of addColumn().
std::shared_ptr<VGroup> addScrollingColumn(Element& parent, double gap = 0, double padding = 0);
// Adds a group that places its children side by side, centred vertically.
std::shared_ptr<HGroup> addLine(Element& parent, double gap = 16);
// Adds a button that does not call `tapped` while it is disabled. Other buttons send CLICK even then.
std::shared_ptr<Button> addWideButton(Element& parent, const Style& style, const QString& caption,
                                      std::function<void()> tapped);

}  // namespace velmora
