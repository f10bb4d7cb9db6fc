#pragma once

#include "runtime/Picture.h"
#include "ui/core/ResourceDirectoryUtil.h"
#include "ui/imcomponents/IIMComponent.h"

namespace velmora {

// A picture in the older kit of widgets. For a path below "resource", it loads the copy that fits the screen's density.
// Touches pass through it.
class IMBitmapImage : public IIMComponent<Picture> {
 public:
  IMBitmapImage() { mouseEnabled = false; }

  void setSource(const QString& source) {
    Picture::setSource(kit::ResourceDirectoryUtil::getResourceDirectory(source, currentDPI));
  }
};

}  // namespace velmora
