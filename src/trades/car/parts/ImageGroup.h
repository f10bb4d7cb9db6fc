#pragma once

#include "runtime/BusyIndicator.h"
#include "ui/component/BitmapImage.h"

namespace velmora {

// A photo of a car from an address. Shows a busy indicator while it loads, and a drawing of a car if there is no photo.
class CarPhoto : public Group {
 public:
  explicit CarPhoto(Picture::ScaleMode mode);

  const QString& source() const { return picture_->source(); }
  void setSource(const QString& address);
  // Returns the height of the empty strip above a picture that does not fill this element. Returns 0 until the picture
  // is loaded, which the event COMPLETE reports.
  double pictureTop() const;

 protected:
  // Sets the distance between the photo and the edges.
  void setInset(double inset);

 private:
  void showState(bool isLoading);

  const std::shared_ptr<BitmapImage> picture_ = add<BitmapImage>();
  const std::shared_ptr<BitmapImage> standIn_ = add<BitmapImage>("resource3_0/car/defaultPicture.png");
  const std::shared_ptr<BusyIndicator> wheel_ = add<BusyIndicator>();
};

// A CarPhoto that is cropped to fill a thin frame.
class ImageGroup : public CarPhoto {
 public:
  ImageGroup();

 protected:
  void drawBackground(double width, double height) override;
};

}  // namespace velmora
