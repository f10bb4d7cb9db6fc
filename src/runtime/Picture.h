#pragma once

#include "runtime/Element.h"
#include "runtime/PictureLoad.h"

namespace velmora {

// Shows a picture from the app's own files, from another file, from a URL or from memory. Set a size for a picture from
// another file or a URL: it is loaded only if the element has one. For other pictures, an element without a set size is
// as large as the picture.
class Picture : public Element {
 public:
  // Sent if the picture cannot be loaded; the element then stays empty. If it can, COMPLETE ("complete") is sent
  // instead.
  static constexpr char FAILED[] = "ioError";
  enum ScaleMode { STRETCH, LETTERBOX, ZOOM };  // distort the picture, leave free margins, or cut off what is too long

  // Sets the loader, such as a cache. Null loads each picture directly from its source.
  void setLoader(PictureSource* loader) { loader_ = loader; }
  const QString& source() const { return source_; }
  void setSource(const QString& source);
  void setImage(const QImage& image);
  const QImage& image() const { return image_; }
  // Sets a function that changes each picture before it is shown, such as one that draws it in other colours.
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
  QImage fitted_;  // scaled and cut for painting
  ScaleMode mode_ = STRETCH;
  double radius_ = 0;
  bool tell_ = false;
};

}  // namespace velmora
