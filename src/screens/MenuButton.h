#pragma once

#include "ui/widgets/BackAbleHeaderBar.h"

namespace velmora {

// The button that opens the side menu, at the right end of a header.
class MenuButton : public Button {
 public:
  static constexpr double WIDTH = 72;

  explicit MenuButton(const BackAbleHeaderBar& header);
};

}  // namespace velmora
