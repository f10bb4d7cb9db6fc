#pragma once

#include "car/parts/ImageGroup.h"
#include "runtime/Gestures.h"
#include "runtime/Tween.h"
#include "ui/component/Component.h"

namespace velmora {

// Shows the photos of a car one at a time, with a row of dots. A swipe slides to the next or the previous photo. A
// photo is loaded when it is first shown.
class CollectCarPhotoList : public Group {
 public:
  static constexpr qint64 MOVE_MS = 500;  // how long a slide takes; further swipes are ignored meanwhile

  CollectCarPhotoList();

  const QStringList& photoUrls() const { return photoUrls_; }
  // Replaces the photos, and shows the first one. An empty list is ignored.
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
  double position_ = 0;  // the scroll position, in photos: 0.5 is half-way from the first to the second
  Tween slide_;
  Timer pause_;
  std::unique_ptr<SwipeGesture> swipe_;
};

}  // namespace velmora
