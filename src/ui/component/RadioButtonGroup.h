#pragma once

#include "ui/component/Group.h"
#include "ui/component/ToggleButtonBase.h"

namespace velmora {

// A group of toggle buttons of which at most one is selected. It sends EventObject::CHANGE when the selection has
// changed.
class RadioButtonGroup : public Group {
 public:
  RadioButtonGroup();

  // The index of the selected toggle among all children; -1 before the first selection.
  int selectedIndex() const { return selectedIndex_; }
  // Selects the toggle at this index, as a tap does. Does nothing if there is no toggle, or if it is already selected.
  void setSelectedIndex(int index);

 protected:
  void childrenChanged() override;

 private:
  std::shared_ptr<ToggleButtonBase> toggleAt(int index) const;
  void onClick(TouchEvent& event);

  int selectedIndex_ = -1;
};

}  // namespace velmora
