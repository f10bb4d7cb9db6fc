#pragma once

#include "forms/builder/IParm.h"
#include "model/Pictures.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"

namespace velmora {

// A field that holds one photo. Its value is the photo's address on the picture site, and empty while that lacks it: a
// file of the device never becomes the value, and no value is ever read as one.
class ParmUploadImageComponent : public HGroup, public IParm {
 public:
  ParmUploadImageComponent();

  // A file that the merchant has chosen takes the place of what it held. False for the one that it holds.
  bool choose(const QString& file);
  // Empty without a chosen file.
  QString localImg() const { return images->empty() ? QString() : images->at(0)->localFile; }

  QString defaultValue() const override;
  void setDefaultValue(const QString& value) override;
  void setProperty(const QString& key, const QString& value) override;

  // The chosen photo, if any: for PhotoUploads.
  const std::shared_ptr<ListOf<ImageCubeVO>> images = std::make_shared<ListOf<ImageCubeVO>>();

 private:
  void onCompressed(EventObject&) { showPhoto(); }
  void showPhoto();

  const std::shared_ptr<Label> label_;
  const std::shared_ptr<Picture> thumbnail_;
  const std::shared_ptr<Label> state_;
  QString stored_;
};

}  // namespace velmora
