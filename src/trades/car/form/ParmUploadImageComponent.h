#pragma once

#include "forms/builder/IParm.h"
#include "model/Pictures.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"

namespace velmora {

// A field with one photo. Its value is the photo's address on the picture site; empty until the photo is uploaded. The
// value is published, so it is never a path on the device. Never open a value as a local file: a value from the server
// could name any file.
class ParmUploadImageComponent : public HGroup, public IParm {
 public:
  ParmUploadImageComponent();

  // Replaces the photo by a file that the merchant has chosen. Returns false if the field has this file already.
  bool choose(const QString& file);
  // Returns the chosen file; empty if there is none.
  QString localImg() const { return images->empty() ? QString() : images->at(0)->localFile; }

  QString defaultValue() const override;
  void setDefaultValue(const QString& value) override;
  void setProperty(const QString& key, const QString& value) override;

  // Contains the chosen photo; empty if there is none. It is a list because PhotoUploads uploads the photos of a list.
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
