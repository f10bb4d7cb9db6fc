#pragma once

#include "runtime/BusyIndicator.h"
#include "ui/component/BitmapImage.h"

namespace velmora {

// A car's picture from an address: a wheel while it loads, and the drawing of a car where there is none to be had.
class CarPhoto : public Group {
 public:
  explicit CarPhoto(Picture::ScaleMode mode);

  const QString& source() const { return picture_->source(); }
  void setSource(const QString& address);
  // Where it begins when it is letterboxed, as COMPLETE tells.
  double pictureTop() const;

 protected:
  // All of it stands so far within the edges.
  void setInset(double inset);

 private:
  void showState(bool isLoading);

  const std::shared_ptr<BitmapImage> picture_ = add<BitmapImage>();
  const std::shared_ptr<BitmapImage> standIn_ = add<BitmapImage>("resource3_0/car/defaultPicture.png");
  const std::shared_ptr<BusyIndicator> wheel_ = add<BusyIndicator>();
};

// Such a picture cut to fill a thin frame.
class ImageGroup : public CarPhoto {
 public:
  ImageGroup();

 protected:
  void drawBackground(double width, double height) override;
};

}  // namespace velmora
