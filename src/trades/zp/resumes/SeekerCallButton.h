#pragma once

#include "ui/component/Button.h"

namespace velmora {

// The column at the right of a job seeker's row, behind a line.
class SeekerCallButton : public ButtonBase {
 public:
  static constexpr double WIDTH = 120;

  SeekerCallButton() {
    mouseChildren = false;
    setWidth(WIDTH);
    setPercentHeight(100);
  }
  void setState(const QString& state) override {
    ButtonBase::setState(state);
    sign_->setSource(state == BUTTON_DOWN ? PRESSED : AT_REST);
  }

 private:
  static constexpr double DIVIDER_HEIGHT = 80;
  static constexpr QRgb DIVIDER_COLOR = 0xE5E1DE;
  static constexpr char AT_REST[] = "resource3_0/zp/call_normal.png", PRESSED[] = "resource3_0/zp/call_selected.png";

  void layoutContents(double width, double height) override {
    const double signWidth = getElementPreferredWidth(*sign_), signHeight = getElementPreferredHeight(*sign_);
    setElementSize(*sign_, signWidth, signHeight);
    setElementPosition(*sign_, (width - signWidth) / 2, (height - signHeight) / 2);
  }
  bool paintsAt(const QPointF&) const override { return true; }
  void drawBackground(double, double height) override {
    graphics().clear();
    graphics().beginFill(DIVIDER_COLOR);
    graphics().drawRect(0, (height - DIVIDER_HEIGHT) / 2, 1, DIVIDER_HEIGHT);
  }

  const std::shared_ptr<RichBitmapImage> sign_ = add<RichBitmapImage>(AT_REST);
};

}  // namespace velmora
