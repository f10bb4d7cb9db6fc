#pragma once

#include "pictures/ChooseImage.h"

namespace velmora {

// Lets the merchant take or choose a picture for the chat, or says what the device lacks for that. `chosen` is called
// only if there is a picture.
struct ChatPictures {
  static void fromCamera(ChooseImage::Picture chosen);
  static void fromAlbum(ChooseImage::Picture chosen);
  // Returns the greatest width and height of a picture to send, in pixels: the width of Settings::screenSize(),
  // whatever size the app's window has, but at least 720.
  static int mostPixels();
};

}  // namespace velmora
