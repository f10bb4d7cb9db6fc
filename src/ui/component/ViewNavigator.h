#pragma once

#include "runtime/Gestures.h"
#include "runtime/Tween.h"
#include "ui/component/MotionType.h"
#include "ui/component/View.h"

namespace velmora {

// The one stack of screens. It lies above the side menu, which it uncovers by sliding aside, and below the pop-ups. It
// owns its screens: one that leaves the stack is destroyed when its motion has ended. All of them have the size
// of the stage, whenever that changes.
class ViewNavigator : public Container {
 public:
  static constexpr double MOTION_SECONDS = 0.6;
  static constexpr int BACK_KEY_PRIORITY = 0;

  // The navigator of the app; made here if the entry point has not yet made it.
  static ViewNavigator& instance();
  static bool exists() { return !instance_.expired(); }
  // Makes the navigator for the stage of ApplicationInfo. A later one takes over (a test with a stage of its own).
  static std::shared_ptr<ViewNavigator> create();

  bool isViewMotioning = false;
  bool appIsActivate = true;  // false while the app is in the background

  void pushView(const std::shared_ptr<View>& view, const QString& motion = MotionType::SLIDE_TO_LEFT);
  void popView(const QString& motion = MotionType::SLIDE_TO_RIGHT);
  // Down to a screen whose text finds no room on the disk. Who goes back, with a motion, comes to the form that a
  // notice has covered, if he has changed something there.
  void popToFirstView(const QString& motion = MotionType::NONE);
  void popAllView();
  // What can be kept of what he has written in any screen is kept. Tells whether that was all.
  bool keepUnsaved();
  // Takes that screen off, and no other: with the motion if it is the top one, else unseen. Both do nothing for a
  // screen that is not on the stack.
  void removeView(const View& view, const QString& motion = MotionType::SLIDE_TO_RIGHT);
  void replaceView(const View& view, const std::shared_ptr<View>& next,
                   const QString& motion = MotionType::SLIDE_TO_LEFT);
  // False for what stands in a screen that another one covers, or that is on its way out.
  bool isInFront(const Element& element) const;
  // Also false for what stands in a hidden tab.
  bool isSeen(const Element& element) const;
  // The lowest screen of that class, or null.
  template <class Class>
  std::shared_ptr<Class> getViewByClass() const {
    for (const auto& view : stack_)
      if (auto found = std::dynamic_pointer_cast<Class>(view)) return found;
    return nullptr;
  }
  // The screen made current at the end of the last motion, or null.
  const std::shared_ptr<View>& currentView() const { return currentView_; }
  int numViews() const { return int(stack_.size()); }
  // How many screens have come to the front so far, but for those that were uncovered.
  int opened() const { return opened_; }

  // Opens or closes the side menu.
  void autoSlideToAnchorOrLeft(bool open = true);
  bool anchored() const { return anchored_; }
  void setEnableTouchSlide(bool enable);
  void setColor(QRgb color);

  static int STOP_ANCHOR();  // where the navigator stands while the side menu is open

 protected:
  void createChildren() override;
  void updateDisplayList(double width, double height) override;

 private:
  using Stack = std::vector<std::shared_ptr<View>>;

  Stack::iterator placeOf(const Element* view);
  void prepare(View& view) const;
  void destroyThoseOffTheStack();
  void resizeViews(double width, double height);
  void startMotion();
  void endMotion();
  void onComplete(EventObject& event);
  void onKey(KeyEvent& event);
  void onSwipe(GestureEvent& event);
  void onTap(GestureEvent& event);

  static inline std::weak_ptr<ViewNavigator> instance_;
  Stack stack_;
  std::shared_ptr<Container> views_;
  std::shared_ptr<View> currentView_, nextView_;
  QString motion_ = MotionType::NONE;
  QRgb color_ = 0xFFFFFF;
  bool anchored_ = false;
  int opened_ = 0;
  Tween currentTween_, nextTween_, slide_;
  std::unique_ptr<SwipeGesture> swipe_;
  std::unique_ptr<TapGesture> tap_;
};

}  // namespace velmora
