#pragma once

#include "ui/component/Button.h"
#include "ui/component/Group.h"

// What screens are laid out with. Each part is as wide as its parent.
namespace velmora {

// Its parts stand one below the other, with so much room between and around them.
std::shared_ptr<VGroup> addColumn(Element& parent, double gap = 0, double padding = 0);
// Such a column in a scroller that fills the parent.
std::shared_ptr<VGroup> addScrollingColumn(Element& parent, double gap = 0, double padding = 0);
// Its parts stand side by side, on one middle line.
std::shared_ptr<HGroup> addLine(Element& parent, double gap = 16);
// It does nothing while it is disabled.
std::shared_ptr<Button> addWideButton(Element& parent, const Style& style, const QString& caption,
                                      std::function<void()> tapped);

}  // namespace velmora
