#pragma once

#include "ui/component/Button.h"

namespace velmora {

// A button that shows nothing but the content of `face`. Its whole area can be tapped. A row around it does not get the
// tap.
class TapArea : public ButtonBase {
 public:
  explicit TapArea(std::function<void()> tapped);

  const std::shared_ptr<Group> face = add<Group>();

 protected:
  void layoutContents(double width, double height) override { setElementSize(*face, width, height); }
  bool paintsAt(const QPointF& local) const override { return QRectF(0, 0, width(), height()).contains(local); }
};

// A mark with a caption. A tap does not change the mark by itself: the code that handles the tap calls setTicked().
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
