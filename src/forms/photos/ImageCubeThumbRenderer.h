#pragma once

#include "model/Pictures.h"
#include "runtime/BusyIndicator.h"
#include "ui/component/BitmapImage.h"

namespace velmora {

// A photo in a form, with its delete mark and the state of its upload, or the plus sign that adds a photo. Taps are
// sent as ImageGalleryEvent.
class ImageCubeThumbRenderer : public Group {
 public:
  static constexpr double SIZE = 120;

  explicit ImageCubeThumbRenderer(std::shared_ptr<ImageCubeVO> data);

  const std::shared_ptr<ImageCubeVO> data;

 protected:
  void drawBackground(double width, double height) override;

 private:
  void addMarks();
  void showState();
  void onProgress(EventObject&) { showState(); }
  void onLoaded(EventObject&);
  void onTap(EventObject& event);

  std::shared_ptr<Picture> picture_;
  std::shared_ptr<BusyIndicator> busy_;
  std::shared_ptr<Group> veil_, failure_, deleteMark_;
  QString source_;
  bool loading_ = false;
  QPropertyNotifier followUpload_;
};

}  // namespace velmora
