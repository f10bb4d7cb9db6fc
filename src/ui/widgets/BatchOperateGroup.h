#pragma once

#include <QtCore/QProperty>

#include "ui/component/Button.h"

namespace velmora {

// The bottom bar of a list in batch mode. The screen sets the captions of both operation buttons, listens to
// allSelectBtn and operateBtn, and tells with isSelected() whether there is anything to operate on.
class BatchOperateGroup : public Group {
 public:
  BatchOperateGroup();

  QProperty<bool> isSelectAllStatus{false};  // shown on the select-all button
  void isSelected(bool anySelected);

  const std::shared_ptr<Button> allSelectBtn, operateBtn, operateDisabledBtn;

 protected:
  void createChildren() override;
  void drawBackground(double width, double height) override;

 private:
  QPropertyNotifier selectAllShown_;
};

}  // namespace velmora
