#pragma once

#include "runtime/PictureLoad.h"
#include "runtime/TouchEvent.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/ClosesOnBack.h"

namespace velmora {

// A picture that explains a screen. It covers its parent until it is tapped or the back key is pressed. Both call
// `tapped`.
class GuidePicture : public BitmapImage {
 public:
  explicit GuidePicture(const QString& source, std::function<void()> tapped = {}) {
    setIsCache(false);
    // A source from sourceForSize() is decoded in the background. The picture is as large as the screen, and decoding
    // it at once would delay the opening of the screen.
    const QSizeF pixels = QSizeF(ApplicationInfo::appWidth(), ApplicationInfo::appHeight()) * toPixels(1);
    setSource(PictureLoad::sourceForSize(source, pixels.toSize()));
    fillParent();
    addEventListener(TouchEvent::CLICK, [this, tapped = std::move(tapped)](EventObject&) {
      if (tapped) tapped();
      destroy();
    });
  }

 private:
  const ClosesOnBack back_{*this};
};

}  // namespace velmora
