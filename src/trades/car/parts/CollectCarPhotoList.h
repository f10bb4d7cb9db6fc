#pragma once

#include "car/parts/ImageGroup.h"
#include "runtime/Gestures.h"
#include "runtime/Tween.h"
#include "ui/component/Component.h"

namespace velmora {

// Photos side by side, one in sight, with a dot for each; a swipe brings the next. Each is fetched when it is first
// shown. The strip has no ground of its own.
class CollectCarPhotoList : public Group {
 public:
  static constexpr qint64 MOVE_MS = 500;  // a swipe meanwhile does nothing

  CollectCarPhotoList();

  const QStringList& photoUrls() const { return photoUrls_; }
  // It begins anew with the first of them. An empty list is ignored.
  void setPhotoUrls(const QStringList& addresses);

 protected:
  void createChildren() override;
  void layoutContents(double width, double height) override;

 private:
  void onSwipe(GestureEvent& event);
  void show(int index);
  void drawDots(double width);

  const std::shared_ptr<Component> photoList_ = add<Component>(), circleBox_ = add<Component>();
  QStringList photoUrls_;
  int index_ = 0;
  double position_ = 0;  // in photos
  Tween slide_;
  Timer pause_;
  std::unique_ptr<SwipeGesture> swipe_;
};

}  // namespace velmora
