#pragma once

#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"

namespace velmora {

// A sheet with tools, such as the mortgage calculator. A tap sends CarWorkbenchEvent::CAR_COMMON_TOOLS_CLICK with the
// tool's id. The sheet does not close itself: its listener must do that.
class CommonToolsGroupCom : public Group {
 public:
  static constexpr char IMAGE_ASSISTANT[] = "imgAssistantBtn";
  static constexpr char TAX[] = "Tool_tax";
  static constexpr char MORTGAGE[] = "Tool_mortgage";

  // `isSimple` leaves out the tax and mortgage calculators, which only estate agents need.
  explicit CommonToolsGroupCom(bool isSimple);
};

}  // namespace velmora
