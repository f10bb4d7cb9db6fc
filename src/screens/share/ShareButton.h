#pragma once

#include "ui/component/Button.h"

namespace velmora {

// One way of sharing: a picture above a caption, which react to taps as one button.
class ShareButton : public ButtonBase {
 public:
  static constexpr double HEIGHT = 190;

  // `picture` is the name of a file in resource3_0/share, without ".png".
  ShareButton(const QString& picture, const QString& caption);

 protected:
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  const std::shared_ptr<BitmapImage> picture_;
  const std::shared_ptr<Label> caption_;
};

}  // namespace velmora
