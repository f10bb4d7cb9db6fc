#pragma once

#include "screens/PressableStripe.h"
#include "ui/component/Label.h"

namespace velmora {

// A row with a caption. Its owner can add elements at its right end.
class SettingRow : public PressableStripe {
 public:
  static constexpr double HEIGHT = 88;

  SettingRow(const QString& caption, std::function<void()> tapped);

  const std::shared_ptr<HGroup> end;
};

}  // namespace velmora
