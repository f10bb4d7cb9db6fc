#pragma once

#include "ui/component/BitmapImage.h"
#include "ui/core/ViewClass.h"
#include "ui/imcomponents/IMLabel.h"

namespace velmora {

// One button of a strip of tabs within a screen. The strip listens for its clicks and selects one of them.
class IMTabItem : public Group {
 public:
  // A colour of 0 stands for none: unless both are set when the item is first shown, it has no background.
  QProperty<QRgb> normalBackgroundColor, selectedBackgroundColor;
  QProperty<double> myBackgroundAlpha{1};
  QProperty<QString> normalImg, selectedImg;
  QProperty<QString> iconText;
  QProperty<int> iconTextSize{28};
  QProperty<QRgb> iconTextColorNormal{0xEFD8CF}, iconTextColorSelected{0xFFAF24};
  QProperty<int> newsNum;  // a red dot while there are any
  ViewClass tabView;       // what the tab stands for

  bool selected() const { return selected_; }
  void setSelected(bool selected);

 protected:
  void createChildren() override;
  void commitProperties() override;
  void creationComplete() override;
  void drawBackground(double width, double height) override;

 private:
  bool selected_ = false;
  QString shown_;  // the picture's source
  std::shared_ptr<BitmapImage> picture_;
  std::shared_ptr<Element> mark_;
  std::shared_ptr<IMLabel> caption_;
  std::vector<QPropertyNotifier> follow_;
};

}  // namespace velmora
