#pragma once

#include "runtime/Clock.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/Component.h"

namespace velmora {

// A picture that moves: the first frame is its still, the others follow each other while it runs.
class DynamicImage : public Component {
 public:
  int interval = 350;  // ms; of the next start

  void setDataArrC(const QStringList& sources);
  void start();
  // Stops, and shows the still.
  void ready();
  // Stops, and shows nothing.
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
