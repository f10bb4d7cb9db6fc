#pragma once

#include "screens/PressableStripe.h"
#include "ui/component/Label.h"

namespace velmora {

// A stripe with a caption, and with what its owner puts at the right end.
class SettingRow : public PressableStripe {
 public:
  static constexpr double HEIGHT = 88;

  SettingRow(const QString& caption, std::function<void()> tapped);

  const std::shared_ptr<HGroup> end;
};

}  // namespace velmora
