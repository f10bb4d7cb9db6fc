#pragma once

#include "model/Pictures.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/Component.h"
#include "ui/component/Label.h"

namespace velmora {

// One picture of a message. It keeps the picture's place from the start, with a sign in its middle until the picture is
// there, so that nothing around it moves. It follows the picture's download.
class MsgPicDisplayer : public Component {
 public:
  MsgPicDisplayer(int index, const std::shared_ptr<PicUrlItem>& item, double maxWidth);

  const int index;  // in its message
  const std::shared_ptr<PicUrlItem> picUrlItem;

  enum State { MISSING, LOADING, SHOWN, BROKEN };
  State state() const { return state_; }

  // The size in which a picture is shown: its own one in pixels, or smaller.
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
