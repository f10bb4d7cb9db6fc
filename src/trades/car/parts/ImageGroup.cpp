/*
 * Loads a picture and shows one of two signs in its place while there is no image: the wheel
 * during loading, the drawing otherwise. setSource() and the picture's two final events lead to
 * showState(), and the events are passed on to listeners of the photo itself.
 */
#include "car/parts/ImageGroup.h"

namespace velmora {
namespace {

constexpr QRgb FRAME_COLOR = 0xAAAAAA;
constexpr QSizeF STAND_IN_SIZE{150, 110};

}  // namespace

CarPhoto::CarPhoto(Picture::ScaleMode mode) {
  picture_->setScaleMode(mode);
  for (const char* type : {EventObject::COMPLETE, Picture::FAILED})
    picture_->addEventListener(type, [this](EventObject& event) {
      showState(false);
      dispatchEvent(EventObject(event.type()));
    });
  for (Element* const sign : std::initializer_list<Element*>{standIn_.get(), wheel_.get()}) {
    sign->centerInParent();
    sign->setVisible(false);
  }
  setInset(0);
}

void CarPhoto::setInset(double inset) {
  picture_->setSides(inset);
  picture_->setTop(inset);
  picture_->setBottom(inset);
  // Shrinks the drawing along with the photo: an inset of 1 makes it 148 by 108.
  standIn_->setSize(STAND_IN_SIZE.width() - 2 * inset, STAND_IN_SIZE.height() - 2 * inset);
}

void CarPhoto::setSource(const QString& address) {
  picture_->setSource(address);
  showState(!address.isEmpty());
}

double CarPhoto::pictureTop() const {
  // A picture of 400 by 300 in an element of 400 by 400 leaves strips of 50. Qt scales an empty
  // size to the full target, which gives 0 before loading.
  const QSizeF shown = QSizeF(picture_->image().size()).scaled(width(), height(), Qt::KeepAspectRatio);
  return (height() - shown.height()) / 2;
}

void CarPhoto::showState(bool isLoading) {
  const bool isBlank = picture_->image().isNull();
  wheel_->setVisible(isBlank && isLoading);
  standIn_->setVisible(isBlank && !isLoading);
}

ImageGroup::ImageGroup() : CarPhoto(Picture::ZOOM) {
  setInset(fromPixels(1));
}

void ImageGroup::drawBackground(double width, double height) {
  const double line = fromPixels(1);
  graphics().drawGround(width, height, FRAME_COLOR);
  graphics().beginFill(0xFFFFFF);
  // Leaves a line of the frame colour at the edges. The inset set in the constructor has the same
  // width, so the photo does not cover it.
  graphics().drawRect(line, line, width - 2 * line, height - 2 * line);
}

}  // namespace velmora
