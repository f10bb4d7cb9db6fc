#pragma once

#include "ui/component/Group.h"
#include "ui/component/Label.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {

// A white row of the recommendation settings: a caption, and to the right of it any elements that are added later.
class RecommendSettingLine : public HGroup {
 public:
  static constexpr double HEIGHT = 117, EDGE = 30, GAP = 16;

  explicit RecommendSettingLine(const QString& caption) {
    fillWidth(HEIGHT);
    setPadding(EDGE, 0);
    setGap(GAP);
    setVerticalAlign(BoxLayout::MIDDLE);
    setBackgroundColor(0xFFFFFF);
    add<Label>(styles::BlackLabel_34, caption)->setPercentWidth(100);
  }
};

}  // namespace velmora
