/*
 * Keeps the picture in step with the button's state: both setters end in showPicture(), and the
 * layout centres the picture at its preferred size.
 */
#include "screens/PictureButton.h"

namespace velmora {

void PictureButton::setPictures(const QString& atRest, const QString& pressed) {
  atRest_ = atRest;
  pressed_ = pressed;
  showPicture();
}

void PictureButton::setState(const QString& state) {
  // Comes first, because showPicture() reads state().
  ButtonBase::setState(state);
  showPicture();
}

void PictureButton::layoutContents(double width, double height) {
  setElementSize(*picture_, picture_->preferredWidth(), picture_->preferredHeight());
  setElementCenter(*picture_, width, height);
}

}  // namespace velmora
