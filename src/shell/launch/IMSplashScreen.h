#pragma once

#include "runtime/Picture.h"

namespace velmora {

// The picture of the launch screen, with the app's logo at the bottom. Pass IMApplicationInfo::currentDPI() as `dpi`:
// there are no picture files for other densities.
class IMSplashScreen : public Element {
 public:
  static constexpr QRgb BACKGROUND = 0xF0EDEB;

  explicit IMSplashScreen(uint dpi);

  const uint nowDpi;

 protected:
  void createChildren() override;
  void updateDisplayList(double width, double height) override;

 private:
  QString wholePicture() const;

  std::shared_ptr<Picture> top_, logo_, footer_;
  std::shared_ptr<Element> band_;
};

}  // namespace velmora
