#pragma once

#include <QtCore/QString>
#include <functional>

namespace velmora {

class IPicturePicker;

// Gets one picture from the device's camera or album. Every pick is answered once, its own caller and nobody else:
// onPicture with the picture's file, or with a null text when the device failed; onCancel when the user backed out.
struct ChooseImage {
  using Picture = std::function<void(const QString& file)>;
  using Cancel = std::function<void()>;

  // The device's camera and album; a test brings its own.
  static std::function<IPicturePicker&()> picker;

  static void camera(Picture onPicture, Cancel onCancel = {});
  static void album(Picture onPicture, Cancel onCancel = {});
};

}  // namespace velmora
