#pragma once

#include "ui/imcomponents/IMBitmapImage.h"

namespace velmora {

// The picture of the older kit that takes touches. It tells "complete" when the picture is there, and Picture::FAILED
// when it will not come.
class IMImage : public IMBitmapImage {
 public:
  IMImage() { mouseEnabled = true; }
};

}  // namespace velmora
