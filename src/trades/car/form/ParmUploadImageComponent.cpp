/*
 * Shows a form row for one photo, with a caption, a thumbnail and a state text. The photo is
 * either a newly chosen file in `images` or an address in stored_. choose() and setDefaultValue()
 * set one and clear the other, then call showPhoto() to update the row.
 */
#include "car/form/ParmUploadImageComponent.h"

#include "events/ViewEvents.h"
#include "ui/styles/views/LabelStyles.h"
#include "utils/Thumbnail.h"
#include "utils/WebLink.h"

namespace velmora {
namespace {

constexpr double CAPTION_WIDTH = 166, THUMBNAIL_GAP = 30, THUMBNAIL_WIDTH = 80, THUMBNAIL_HEIGHT = 50;
constexpr Style PHOTO_STATE{.color = 0x99928D, .size = 35, .fontName = fonts::LIGHT, .maxLines = 1};

}  // namespace

ParmUploadImageComponent::ParmUploadImageComponent()
    : label_(add<Label>(views::PostLabelStyle)), thumbnail_(add<Picture>()), state_(add<Label>(PHOTO_STATE)) {
  mouseChildren = false;
  setBackgroundAlpha(0);
  fillParent();
  setGap(THUMBNAIL_GAP);
  setVerticalAlign(BoxLayout::MIDDLE);
  label_->setWidth(CAPTION_WIDTH);
  thumbnail_->setSize(THUMBNAIL_WIDTH, THUMBNAIL_HEIGHT);
  thumbnail_->setScaleMode(Picture::ZOOM);
  state_->setPercentWidth(100);
  add<BitmapImage>("resource3_0/icon/rightArrow.png");
  showPhoto();
}

bool ParmUploadImageComponent::choose(const QString& file) {
  const auto photo = std::make_shared<ImageCubeVO>();
  photo->localFile = file;
  photo->setOldUrl(file);
  // Choosing the file that is already held changes nothing and returns false, which the form turns
  // into a warning.
  if (images->find([&](const ImageCubeVO& held) { return held.oldUrl() == photo->oldUrl(); })) return false;
  photo->addEventListener(ImageCompressionEvent::IMAGE_COMPRESSION_COMPLETE,
                          listener(this, &ParmUploadImageComponent::onCompressed));
  stored_.clear();
  images->setItems({photo});
  showPhoto();
  return true;
}

QString ParmUploadImageComponent::defaultValue() const {
  return images->empty() ? stored_ : fullPictureOf(images->at(0)->serverUrl);
}

void ParmUploadImageComponent::setDefaultValue(const QString& value) {
  // The text "null" counts as no photo.
  stored_ = value == "null" ? QString() : value;
  images->setItems({});
  showPhoto();
}

void ParmUploadImageComponent::setProperty(const QString& key, const QString& value) {
  if (key == "labelText") label_->setText(value);
  IParm::setProperty(key, value);
}

void ParmUploadImageComponent::showPhoto() {
  const auto chosen = images->empty() ? nullptr : images->at(0);
  // A stored value that is a web link is shown as it is; for any other, thumbnailOf() gives the
  // address.
  const QString address = webLink(stored_).isEmpty() ? thumbnailOf(stored_) : webLink(stored_).toString();
  // A chosen photo takes precedence. As long as it has no compressed image, the source is empty
  // and the thumbnail stays hidden.
  const QString source = chosen ? chosen->compressdImageUrl : address;
  thumbnail_->setShown(!source.isEmpty());
  if (!source.isEmpty()) thumbnail_->setSource(source);
  if (chosen && chosen->hasFailed()) return state_->setText("照片无法读取，请重选");
  state_->setText(chosen || !stored_.isEmpty() ? "更换照片" : "请上传照片");
}

}  // namespace velmora
