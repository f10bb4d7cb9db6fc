#pragma once

#include "ui/component/Button.h"

namespace velmora {

// One way of sharing: a picture above a caption, which count as one for taps.
class ShareButton : public ButtonBase {
 public:
  static constexpr double HEIGHT = 190;

  // The picture by its name in resource3_0/share.
  ShareButton(const QString& picture, const QString& caption);

 protected:
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  const std::shared_ptr<BitmapImage> picture_;
  const std::shared_ptr<Label> caption_;
};

}  // namespace velmora
