#pragma once

#include "model/Pictures.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/Component.h"
#include "ui/component/Label.h"

namespace velmora {

// Shows a picture of a message, or an icon until the picture is downloaded. The element has its final size from the
// start, so that the messages around it do not move.
class MsgPicDisplayer : public Component {
 public:
  MsgPicDisplayer(int index, const std::shared_ptr<PicUrlItem>& item, double maxWidth);

  const int index;  // the picture's position among those of its message, from 0 on
  const std::shared_ptr<PicUrlItem> picUrlItem;

  enum State { MISSING, LOADING, SHOWN, BROKEN };
  State state() const { return state_; }

  // Returns the size in which the picture is shown, in design units. A pixel of the picture takes a pixel of the
  // screen, unless the picture would then be too small or too large.
  static QSizeF shownSize(const PicUrlItem& item, double maxWidth);

 protected:
  void commitProperties() override;
  void measure() override { setMeasuredSize(size_.width(), size_.height()); }
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  void onFailed(EventObject&);
  void show(State state);

  const QSizeF size_;
  State state_ = MISSING;
  const std::shared_ptr<BitmapImage> picture_;
  const std::shared_ptr<Label> invitation_;  // says what a tap does
  QPropertyNotifier follow_;
};

}  // namespace velmora
