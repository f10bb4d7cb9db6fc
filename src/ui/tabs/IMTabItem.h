#pragma once

#include "ui/component/BitmapImage.h"
#include "ui/core/ViewClass.h"
#include "ui/imcomponents/IMLabel.h"

namespace velmora {

// One button in a strip of tabs within a screen. The strip listens to the clicks and sets which button is selected.
class IMTabItem : public Group {
 public:
  // The colours of the background. Set both before the item is first shown; otherwise it gets no background. 0 counts
  // as not set.
  QProperty<QRgb> normalBackgroundColor, selectedBackgroundColor;
  QProperty<double> myBackgroundAlpha{1};
  QProperty<QString> normalImg, selectedImg;
  QProperty<QString> iconText;
  QProperty<int> iconTextSize{28};
  QProperty<QRgb> iconTextColorNormal{0xEFD8CF}, iconTextColorSelected{0xFFAF24};
  QProperty<int> newsNum;  // above 0, the item shows a red dot
  ViewClass tabView;       // the class of the view that belongs to the tab; not used yet

  bool selected() const { return selected_; }
  void setSelected(bool selected);

 protected:
  void createChildren() override;
  void commitProperties() override;
  void creationComplete() override;
  void drawBackground(double width, double height) override;

 private:
  bool selected_ = false;
  QString shown_;  // the source that picture_ was last given
  std::shared_ptr<BitmapImage> picture_;
  std::shared_ptr<Element> mark_;
  std::shared_ptr<IMLabel> caption_;
  std::vector<QPropertyNotifier> follow_;
};

}  // namespace velmora
