/*
 * Steps through a list of picture sources with a repeating timer.
 */
#include "chat/view/box/DynamicImage.h"

namespace velmora {

void DynamicImage::setDataArrC(const QStringList& sources) {
  if (std::exchange(sources_, sources) != sources) show(0);
}

void DynamicImage::show(int frame) {
  if (frame >= sources_.size()) return;
  frame_ = frame;
  picture_->setSource(sources_[frame]);
}

void DynamicImage::start() {
  if (sources_.isEmpty()) return;
  picture_->setVisible(true);
  // After the last frame it returns to 1, because 0 is the still picture: three sources run 0, 1,
  // 2, 1, 2. With one source, show(1) changes nothing.
  timer_.repeat(interval, [this] { show(frame_ + 1 < sources_.size() ? frame_ + 1 : 1); });
}

void DynamicImage::ready() {
  timer_.stop();
  show(0);
  picture_->setVisible(true);
}

void DynamicImage::stop() {
  if (!timer_.running()) return;
  timer_.stop();
  picture_->setVisible(false);
}

}  // namespace velmora
