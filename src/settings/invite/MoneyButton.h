#pragma once

#include "ui/component/Button.h"

namespace velmora {

// The round wallet button, which shows the amount earned.
class MoneyButton : public ButtonBase {
 public:
  MoneyButton();

  const QString& text() const { return amount_->text(); }
  void setText(const QString& text) { amount_->setText(text); }

 protected:
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  const std::shared_ptr<Label> caption_, amount_;
};

}  // namespace velmora
