#pragma once

#include "runtime/Gestures.h"
#include "runtime/Tween.h"
#include "ui/component/MotionType.h"
#include "ui/component/View.h"

namespace velmora {

// The stack of all screens, of which the user sees the top one. A screen that was closed is destroyed when it has slid
// out. To show the side menu, the whole stack slides to the side.
class ViewNavigator : public Container {
 public:
  static constexpr double MOTION_SECONDS = 0.6;
  static constexpr int BACK_KEY_PRIORITY = 0;

  // Returns the navigator of the app, and creates it if the entry point has not done so yet.
  static ViewNavigator& instance();
  static bool exists() { return !instance_.expired(); }
  // Creates the navigator on the app's stage. Tests call it again for a new stage; instance() then returns the new
  // navigator.
  static std::shared_ptr<ViewNavigator> create();

  bool isViewMotioning = false;
  bool appIsActivate = true;  // false while the app is in the background

  void pushView(const std::shared_ptr<View>& view, const QString& motion = MotionType::SLIDE_TO_LEFT);
  void popView(const QString& motion = MotionType::SLIDE_TO_RIGHT);
  // Closes all screens above the first one. Stops at a screen whose typed text cannot be stored because the disk is
  // full. Pass a motion if the user goes back, and NONE if the screens close for another reason. With a motion, the
  // function also stops at a screen with unsaved changes (leaveQuestion()), such as a form that a notification has
  // covered.
  void popToFirstView(const QString& motion = MotionType::NONE);
  void popAllView();
  // Stores what the user has typed in any screen, as far as possible. Returns whether everything could be stored.
  bool keepUnsaved();
  // Close `view`, or put `next` in its place, even if other screens cover `view`. Neither stores typed text: call
  // keepUnsaved() first if it must not be lost.
  // The motion is shown only if `view` is the top screen. Nothing happens if `view` is not on the stack. removeView()
  // does not close the only screen.
  void removeView(const View& view, const QString& motion = MotionType::SLIDE_TO_RIGHT);
  void replaceView(const View& view, const std::shared_ptr<View>& next,
                   const QString& motion = MotionType::SLIDE_TO_LEFT);
  // Returns false if the element is in a screen that is covered by another one or is being removed. Returns true for
  // all other elements: for those in a pop-up, but also for those that are not on the stage.
  bool isInFront(const Element& element) const;
  // Like isInFront(), but also false if the element is hidden, for example in a tab that is not selected.
  bool isSeen(const Element& element) const;
  // Returns the lowest screen of that class on the stack; null if there is none.
  template <class Class>
  std::shared_ptr<Class> getViewByClass() const {
    for (const auto& view : stack_)
      if (auto found = std::dynamic_pointer_cast<Class>(view)) return found;
    return nullptr;
  }
  // Returns the screen that was in front when the last motion ended; null if there was no screen or no motion yet.
  const std::shared_ptr<View>& currentView() const { return currentView_; }
  int numViews() const { return int(stack_.size()); }
  // How often a screen has been opened or brought to the front so far. One that reappears because the screen above it
  // has closed does not count.
  int opened() const { return opened_; }

  // Opens or closes the side menu.
  void autoSlideToAnchorOrLeft(bool open = true);
  bool anchored() const { return anchored_; }
  void setEnableTouchSlide(bool enable);
  void setColor(QRgb color);

  static int STOP_ANCHOR();  // the navigator's x while the side menu is open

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
