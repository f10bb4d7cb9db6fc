#pragma once

#include "ui/imcomponents/IMBitmapImage.h"

namespace velmora {

// An IMBitmapImage that takes touches. It sends "complete" when the picture has loaded, and Picture::FAILED if it
// cannot be loaded.
class IMImage : public IMBitmapImage {
 public:
  IMImage() { mouseEnabled = true; }
};

}  // namespace velmora
