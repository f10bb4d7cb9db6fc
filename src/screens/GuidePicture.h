#pragma once

#include "runtime/TouchEvent.h"
#include "ui/component/BitmapImage.h"

namespace velmora {

// A picture that explains a screen. It covers its parent until it is tapped.
class GuidePicture : public BitmapImage {
 public:
  explicit GuidePicture(const QString& source, std::function<void()> tapped = {}) {
    setIsCache(false);
    setSource(source);
    setPercentWidth(100);
    setPercentHeight(100);
    addEventListener(TouchEvent::CLICK, [this, tapped = std::move(tapped)](EventObject&) {
      if (tapped) tapped();
      destroy();
    });
  }
};

}  // namespace velmora
