#pragma once

#include "ui/component/Group.h"
#include "ui/component/Label.h"

namespace velmora {

// A white stripe that is one target for taps, and darker while a finger is down on it.
class PressableStripe : public Group {
 public:
  static constexpr double MARGIN = 30;  // at the sides

  PressableStripe(double height, std::function<void()> tapped);

  // A hidden one leaves no gap.
  void setVisible(bool visible) override;
};

// Such a stripe with a caption, and with what its owner puts at the right end.
class SettingRow : public PressableStripe {
 public:
  static constexpr double HEIGHT = 88;

  SettingRow(const QString& caption, std::function<void()> tapped);

  const std::shared_ptr<HGroup> end;
};

}  // namespace velmora
