#pragma once

#include "ui/component/Group.h"

namespace velmora::ShopLayout {

// As wide as its parent, with so much room around and between its parts.
std::shared_ptr<VGroup> addColumn(Element& parent, double padding, double gap);
// Such a column in a scroller that fills the parent.
std::shared_ptr<VGroup> addScrollingColumn(Element& parent, double padding, double gap);
// As wide as its parent, with its parts side by side on one middle line.
std::shared_ptr<HGroup> addLine(Element& parent);
// The parent but for so much at its top.
std::shared_ptr<Group> addArea(Element& parent, double top = 0);
void pad(BoxGroup& group, double padding);

}  // namespace velmora::ShopLayout
