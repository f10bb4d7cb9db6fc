#pragma once

#include "runtime/Gestures.h"
#include "runtime/Tween.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/View.h"

namespace velmora {

// The pages that introduce the app, side by side. A swipe or a tap turns them; a tap on the last one sends SHOW_LOGIN.
class GuideView : public View {
 public:
  static constexpr char SHOW_LOGIN[] = "showLogin";
  static constexpr int PAGES = 4;
  static constexpr qint64 MOVE_GAP_MS = 600;

  GuideView();

  int index() const { return index_; }

 protected:
  void createChildren() override;
  void layoutContents(double width, double height) override;

 private:
  void slideTo(double page);
  void onDown(EventObject&) { isStroke_ = false; }
  void onTap(EventObject&);
  void onSwipe(GestureEvent& event);
  void turn(int by);

  std::shared_ptr<Container> imgView_;
  int index_ = 0;
  bool isStroke_ = false;  // the current touch is a swipe, and no tap
  double shown_ = 0;       // the visible page; a fraction while the pages slide
  std::optional<qint64> lastMove_;
  std::unique_ptr<SwipeGesture> swipe_;
  Tween slide_;
};

}  // namespace velmora
