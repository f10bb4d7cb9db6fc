#pragma once

#include "runtime/Picture.h"
#include "ui/core/ResourceDirectoryUtil.h"
#include "ui/imcomponents/IIMComponent.h"

namespace velmora {

// The light picture of the older kit. A design path below "resource" gives the copy for the screen's density, any other
// source is used as it is. Touches pass through it.
class IMBitmapImage : public IIMComponent<Picture> {
 public:
  IMBitmapImage() { mouseEnabled = false; }

  void setSource(const QString& source) {
    Picture::setSource(kit::ResourceDirectoryUtil::getResourceDirectory(source, currentDPI));
  }
};

}  // namespace velmora
