#pragma once

#include "ui/component/Button.h"

namespace velmora {

// A button without a look of its own: it shows what stands in its face, and takes the taps of its whole area. They go
// no further, so a row around it is not tapped.
class TapArea : public ButtonBase {
 public:
  explicit TapArea(std::function<void()> tapped);

  const std::shared_ptr<Group> face = add<Group>();

 protected:
  void layoutContents(double width, double height) override { setElementSize(*face, width, height); }
  bool paintsAt(const QPointF& local) const override { return QRectF(0, 0, width(), height()).contains(local); }
};

// A mark with a caption. It only shows: whoever hears the tap says whether it is ticked now.
class TickArea : public TapArea {
 public:
  struct Pictures {
    const char *ticked, *unticked;
  };
  static constexpr Pictures BOX{"resource3_0/login/checkboxfront.png", "resource3_0/login/checkboxback.png"};
  static constexpr Pictures DISC{"resource3_0/icon/radioSelectd.png", "resource3_0/icon/radioNormal.png"};
  static constexpr double MARK_LEFT = 24, CAPTION_LEFT = 92;

  TickArea(const Pictures& pictures, std::function<void()> tapped);

  const std::shared_ptr<Label> caption = face->add<Label>();

  bool ticked() const { return ticked_; }
  void setTicked(bool ticked);

 private:
  const Pictures pictures_;
  const std::shared_ptr<BitmapImage> mark_ = face->add<BitmapImage>();
  bool ticked_ = false;
};

}  // namespace velmora
