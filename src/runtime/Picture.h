#pragma once

#include "runtime/Element.h"
#include "runtime/PictureLoad.h"

namespace velmora {

// A picture from the package, a file, an address or memory, at its own pixel size unless it is given another.
class Picture : public Element {
 public:
  // COMPLETE ("complete") tells that it is there, FAILED that it will not come; it shows nothing then.
  static constexpr char FAILED[] = "ioError";
  enum ScaleMode { STRETCH, LETTERBOX, ZOOM };  // fill the size, fit into it, or cover it

  // Null: straight from the source, kept by nobody else.
  void setLoader(PictureSource* loader) { loader_ = loader; }
  const QString& source() const { return source_; }
  void setSource(const QString& source);
  void setImage(const QImage& image);
  const QImage& image() const { return image_; }
  // Shows what the function makes of the picture, such as the same drawing in other colours.
  void setFilter(std::function<QImage(const QImage&)> filter);
  void setScaleMode(ScaleMode mode);
  // Rounds the corners; half the size makes a round picture.
  void setCornerRadius(double radius);

 protected:
  void commitProperties() override;
  void measure() override { setMeasuredSize(fromPixels(image_.width()), fromPixels(image_.height())); }
  void paint(QPainter& painter) override;
  bool paintsAt(const QPointF&) const override { return !image_.isNull(); }

 private:
  void take(const QImage& image);
  void ended();
  void fit(const QSize& size);

  PictureSource* loader_ = nullptr;
  QString source_;
  std::shared_ptr<PictureLoad> load_;
  Subscription waiting_;
  QImage unfiltered_, image_;
  std::function<QImage(const QImage&)> filter_;
  QImage fitted_;  // as it is painted
  ScaleMode mode_ = STRETCH;
  double radius_ = 0;
  bool tell_ = false;
};

}  // namespace velmora
