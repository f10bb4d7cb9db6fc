#pragma once

#include "ui/component/Button.h"

namespace velmora {

// A button with one picture at rest and another one while it is pressed. The area around them can be tapped, too.
class PictureButton : public ButtonBase {
 public:
  PictureButton() { mouseChildren = false; }

  void setPictures(const QString& atRest, const QString& pressed);
  void setState(const QString& state) override;

 protected:
  void layoutContents(double width, double height) override;
  bool paintsAt(const QPointF& local) const override { return QRectF(0, 0, width(), height()).contains(local); }

 private:
  void showPicture() { picture_->setSource(state() == BUTTON_DOWN ? pressed_ : atRest_); }

  QString atRest_, pressed_;
  const std::shared_ptr<RichBitmapImage> picture_ = add<RichBitmapImage>();
};

}  // namespace velmora
