#pragma once

#include "ui/imcomponents/IMButton.h"
#include "ui/imcomponents/IMGroup.h"
#include "ui/imcomponents/IMLabel.h"

namespace velmora {

// The frame of a dialog with two buttons. Its owner listens to them and shows it with PopUpManager.
// No screen uses it yet.
class TwoBtnOptionView : public IMGroup {
 public:
  TwoBtnOptionView(const QString& title, const QString& infoStr, const QString& labelOne, const QString& labelTwo);

  const std::shared_ptr<IMLabel> title, info;
  const std::shared_ptr<IMButton> btn1, btn2;

 protected:
  void createChildren() override;
  void updateDisplayList(double width, double height) override;
};

}  // namespace velmora
