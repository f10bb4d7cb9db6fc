#pragma once

#include "runtime/Clock.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/Component.h"

namespace velmora {

// An animated picture. It shows the first frame while it stands still, and the others in turn while it runs.
class DynamicImage : public Component {
 public:
  int interval = 350;  // ms for each frame; a change counts from the next start()

  void setDataArrC(const QStringList& sources);
  void start();
  // Stops, and shows the first frame.
  void ready();
  // Stops, and hides the picture. Does nothing if it is not running.
  void stop();
  int frame() const { return frame_; }
  bool running() const { return timer_.running(); }

 protected:
  void measure() override { setMeasuredSize(picture_->preferredWidth(), picture_->preferredHeight()); }
  void layoutContents(double width, double height) override { setElementSize(*picture_, width, height); }
  void removedFromStage() override { timer_.stop(); }

 private:
  void show(int frame);

  QStringList sources_;
  int frame_ = 0;
  Timer timer_;
  const std::shared_ptr<BitmapImage> picture_ = add<BitmapImage>();
};

}  // namespace velmora
