#pragma once

#include <QtCore/QString>
#include <functional>

namespace velmora {

class IPicturePicker;

// Lets the user take a photo, or choose one from the album. onPicture gets the path of the picture's file, or a null
// text if the device has failed. If the user cancels, onCancel is called instead.
struct ChooseImage {
  using Picture = std::function<void(const QString& file)>;
  using Cancel = std::function<void()>;

  // Returns the device's camera and album. Tests replace this function.
  static std::function<IPicturePicker&()> picker;

  static void camera(Picture onPicture, Cancel onCancel = {});
  static void album(Picture onPicture, Cancel onCancel = {});
};

}  // namespace velmora
