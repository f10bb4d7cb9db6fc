#pragma once

#include "pictures/ChooseImage.h"

namespace velmora {

// Lets the merchant choose a picture for the chat, or tells him why the device cannot. The callback hears of a file
// only.
struct ChatPictures {
  static void fromCamera(ChooseImage::Picture chosen);
  static void fromAlbum(ChooseImage::Picture chosen);
  // Of either side of what is sent: the width of the phone that we play, whatever size its window has.
  static int mostPixels();
};

}  // namespace velmora
