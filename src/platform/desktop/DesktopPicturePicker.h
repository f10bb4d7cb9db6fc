#pragma once

#include "platform/PicturePicker.h"

namespace velmora {

// Lets the user choose a picture file, in place of a camera and an album.
class DesktopPicturePicker : public IPicturePicker {
 public:
  bool hasCamera() const override { return true; }
  bool hasAlbum() const override { return true; }
  void takePhoto(Answer answer) override { choose("拍照：请选择一张图片", std::move(answer)); }
  void browseAlbum(Answer answer) override { choose("请选择一张图片", std::move(answer)); }

 private:
  static void choose(const QString& title, Answer answer);
};

}  // namespace velmora
