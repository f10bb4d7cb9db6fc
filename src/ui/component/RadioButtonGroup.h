#pragma once

#include "ui/component/Group.h"
#include "ui/component/ToggleButtonBase.h"

namespace velmora {

// Toggles of which one at most is selected; other elements may stand among them. EventObject::CHANGE follows each
// choice that changed something.
class RadioButtonGroup : public Group {
 public:
  RadioButtonGroup();

  // The place of the chosen toggle among all elements; -1 before the first choice.
  int selectedIndex() const { return selectedIndex_; }
  // Chooses the toggle there, as a tap does; without one nothing happens.
  void setSelectedIndex(int index);

 protected:
  void childrenChanged() override;

 private:
  std::shared_ptr<ToggleButtonBase> toggleAt(int index) const;
  void onClick(TouchEvent& event);

  int selectedIndex_ = -1;
};

}  // namespace velmora
