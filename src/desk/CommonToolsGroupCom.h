#pragma once

#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"

namespace velmora {

// The sheet of tools that rises from the bottom. A tap on one sends CarWorkbenchEvent::CAR_COMMON_TOOLS_CLICK with its
// id; closing the sheet is up to the desk.
class CommonToolsGroupCom : public Group {
 public:
  static constexpr char IMAGE_ASSISTANT[] = "imgAssistantBtn";
  static constexpr char TAX[] = "Tool_tax";
  static constexpr char MORTGAGE[] = "Tool_mortgage";

  // The simple one lacks the calculators of real estate.
  explicit CommonToolsGroupCom(bool isSimple);
};

}  // namespace velmora
