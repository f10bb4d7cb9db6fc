#pragma once

#include "pictures/ChooseImage.h"

namespace velmora {

// Lets the merchant choose a picture for the chat, or tells him why the device cannot. The callback hears of a file
// only.
struct ChatPictures {
  static void fromCamera(ChooseImage::Picture chosen);
  static void fromAlbum(ChooseImage::Picture chosen);
};

}  // namespace velmora
