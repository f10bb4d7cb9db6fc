#pragma once

#include <QtCore/QProperty>

#include "ui/component/Button.h"

namespace velmora {

// The bar below a list in which the user can select several rows. The screen sets the captions of operateBtn and
// operateDisabledBtn, and handles the taps on allSelectBtn and operateBtn. Call isSelected() when the selection has
// changed: while no row is selected, operateDisabledBtn replaces operateBtn.
class BatchOperateGroup : public Group {
 public:
  BatchOperateGroup();

  QProperty<bool> isSelectAllStatus{false};  // whether the select-all button is ticked
  void isSelected(bool anySelected);

  const std::shared_ptr<Button> allSelectBtn, operateBtn, operateDisabledBtn;

 protected:
  void createChildren() override;
  void drawBackground(double width, double height) override;

 private:
  QPropertyNotifier selectAllShown_;
};

}  // namespace velmora
