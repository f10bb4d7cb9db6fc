#include "ui/component/ViewNavigator.h"

#include "runtime/Guard.h"
#include "ui/core/PopUpManager.h"

namespace velmora {
namespace {

constexpr int BACK_KEY_IN_MOTION_PRIORITY = 50;  // the navigator gets the key after the pop-ups and before the screens

// How the screens move: in which direction (`x` is 1 to the right, `y` is 1 downwards), and with which easing.
struct Way {
  const char* motion;
  int x, y;
  double (*easing)(double);
};
constexpr Way WAYS[] = {{MotionType::SLIDE_TO_LEFT, -1, 0, Easing::cubicOut},
                        {MotionType::SLIDE_TO_RIGHT, 1, 0, Easing::cubicOut},
                        {MotionType::SLIDE_TO_UP, 0, -1, Easing::cubicOut},
                        {MotionType::SLIDE_TO_DOWN, 0, 1, Easing::cubicIn}};

// Calls a hook of a screen and logs its exceptions, which must not stop a change of the stack half way.
void tell(View& view, void (View::*hook)()) {
  guarded("screen", [&] { (view.*hook)(); });
}

}  // namespace

int ViewNavigator::STOP_ANCHOR() {
  return 380;
}

ViewNavigator& ViewNavigator::instance() {
  if (const auto there = instance_.lock()) return *there;
  DLogger::log("the view navigator was asked for before the application made it", DLogger::DEBUG);
  return *create();
}

std::shared_ptr<ViewNavigator> ViewNavigator::create() {
  Stage* const application = ApplicationInfo::stage();
  if (!application) throw Error("there is no stage for the view navigator");
  auto made = std::make_shared<ViewNavigator>();
  instance_ = made;
  made->name = "viewsnavigator";
  made->fillParent();
  // Sets the size at once. Otherwise a screen that is opened before the first layout pass would get the size 0.
  made->setLayoutSize(application->width(), application->height());
  application->addElement(made);
  application->addEventListener(KeyEvent::KEY_DOWN, listener(made.get(), &ViewNavigator::onKey), false,
                                BACK_KEY_PRIORITY);
  // If the back key is pressed while screens are sliding, the slide ends at once, and the screen that is then in front
  // gets the key. If that screen is still being created, the key is ignored.
  const auto onKeyInMotion = [&stack = *made](EventObject& event) {
    const KeyEvent::Key key = static_cast<KeyEvent&>(event).key;
    if (key != KeyEvent::BACK || !stack.isViewMotioning) return;
    event.stopImmediatePropagation();
    const bool isMoving = stack.nextTween_.running();  // false while the screen is still being created
    if (isMoving) stack.endMotion();
    if (!isMoving || stack.stage()->pressKey(key)) event.preventDefault();
  };
  application->addEventListener(KeyEvent::KEY_DOWN, Listener(made->bound(onKeyInMotion)), false,
                                BACK_KEY_IN_MOTION_PRIORITY);
  return made;
}

void ViewNavigator::createChildren() {
  views_ = add<Container>();
  views_->setSize(width(), height());
  swipe_ = std::make_unique<SwipeGesture>(this);
  tap_ = std::make_unique<TapGesture>(this);
  swipe_->setEnabled(false);
  tap_->setEnabled(false);
  addEventListener(SwipeGesture::SWIPE, listener(this, &ViewNavigator::onSwipe));
  addEventListener(TapGesture::TAP, listener(this, &ViewNavigator::onTap));
}

void ViewNavigator::setColor(QRgb color) {
  color_ = color;
  invalidateDisplayList();
}

void ViewNavigator::updateDisplayList(double width, double height) {
  if (width != views_->width() || height != views_->height()) resizeViews(width, height);
  Container::updateDisplayList(width, height);
  graphics().drawGround(width, height, color_);
}

// Gives all screens the new size. Scales their positions, too, so that a screen that is hidden outside the window stays
// hidden.
void ViewNavigator::resizeViews(double width, double height) {
  const double formerWidth = std::max(1.0, views_->width()), formerHeight = std::max(1.0, views_->height());
  views_->setSize(width, height);
  for (int i = 0; i < views_->numChildren(); ++i) {
    const auto view = views_->childAt(i);
    view->setSize(width, height);
    view->move(view->x() / formerWidth * width, view->y() / formerHeight * height);
  }
}

ViewNavigator::Stack::iterator ViewNavigator::placeOf(const Element* view) {
  return std::find_if(stack_.begin(), stack_.end(), [view](const auto& one) { return one.get() == view; });
}

void ViewNavigator::prepare(View& view) const {
  view.setEffectPlayOver(false);
  view.setSize(views_->width(), views_->height());
}

void ViewNavigator::pushView(const std::shared_ptr<View>& view, const QString& motion) {
  DLogger::log("正在加入视图实例" + view->name);
  if (!stack_.empty() && stack_.back() == view) return autoSlideToAnchorOrLeft(false);
  ++opened_;
  PopUpManager::getInstance().closeThoseOfScreen();
  autoSlideToAnchorOrLeft(false);
  // Ends a running motion at once, so that no screen stays half way.
  if (nextTween_.running()) endMotion();
  if (currentView_) {
    currentView_->destory();
    // The current screen ignores touches from now on, so that a second tap opens no other screen while the new one is
    // being created.
    currentView_->mouseEnabled = currentView_->mouseChildren = false;
  }
  // A screen that is already on the stack comes to the front as it is, with all that was typed in it.
  if (const auto place = placeOf(view.get()); place != stack_.end()) {
    std::rotate(place, place + 1, stack_.end());
    nextView_ = view;
    motion_ = motion;
    return startMotion();
  }
  for (const auto& other : stack_)
    if (typeid(*other) == typeid(*view)) DLogger::log("正在添加的视图已经存在实例" + other->name, DLogger::FATAL);
  prepare(*view);
  stack_.push_back(view);
  nextView_ = view;
  motion_ = motion;
  isViewMotioning = true;
  view->addEventListener(EventObject::COMPLETE, listener(this, &ViewNavigator::onComplete));
  view->move(views_->width(), 0);
  views_->addElement(view);
}

void ViewNavigator::onComplete(EventObject& event) {
  event.target()->removeEventListener(EventObject::COMPLETE, listener(this, &ViewNavigator::onComplete));
  if (event.target() == nextView_.get()) startMotion();
}

void ViewNavigator::popView(const QString& motion) {
  autoSlideToAnchorOrLeft(false);
  if (stack_.size() > 1 && nextTween_.running()) endMotion();
  if (stack_.empty()) return;
  if (stack_.size() == 1) return DLogger::log("当前只有一个视图，如果移除就全部为空", DLogger::WARN);
  stack_.pop_back();
  nextView_ = stack_.back();
  motion_ = motion;
  startMotion();
}

void ViewNavigator::popToFirstView(const QString& motion) {
  if (stack_.size() > 1 && nextTween_.running()) endMotion();
  size_t left = stack_.size();
  const auto stays = [isWayBack = motion != MotionType::NONE](View& view) {
    return (isWayBack && !view.leaveQuestion().isEmpty()) || !view.keepUnsaved();
  };
  while (left > 1 && !stays(*stack_[left - 1])) --left;
  if (left == stack_.size()) return;
  PopUpManager::getInstance().closeThoseOfScreen();
  stack_.resize(left);
  nextView_ = stack_.back();
  motion_ = motion;
  startMotion();
}

void ViewNavigator::popAllView() {
  autoSlideToAnchorOrLeft(false);
  stack_.clear();
  nextView_ = nullptr;
  motion_ = MotionType::NONE;
  endMotion();
}

bool ViewNavigator::keepUnsaved() {
  bool isAll = true;
  for (const auto& view : stack_) isAll &= view->keepUnsaved();
  return isAll;
}

void ViewNavigator::removeView(const View& view, const QString& motion) {
  const auto place = placeOf(&view);
  if (place == stack_.end()) return;
  if (*place == stack_.back()) return popView(motion);
  stack_.erase(place);
  if (!isViewMotioning) destroyThoseOffTheStack();
}

void ViewNavigator::replaceView(const View& view, const std::shared_ptr<View>& next, const QString& motion) {
  const auto place = placeOf(&view);
  if (place == stack_.end()) return;
  if (const auto held = *place; held == stack_.back()) {
    pushView(next, motion);
    std::erase(stack_, held);
    return;
  }
  // The new screen is covered by others, so it is placed below the visible area, as all covered screens are.
  *place = next;
  prepare(*next);
  next->move(0, views_->height());
  views_->addElementAt(next, 0);
  if (!isViewMotioning) destroyThoseOffTheStack();
}

bool ViewNavigator::isInFront(const Element& element) const {
  return !views_->contains(&element) || (!stack_.empty() && stack_.back()->contains(&element));
}

bool ViewNavigator::isSeen(const Element& element) const {
  for (const Element* at = &element; at; at = at->parent())
    if (!at->visible()) return false;
  return isInFront(element);
}

void ViewNavigator::destroyThoseOffTheStack() {
  for (int i = 0; i < views_->numChildren();) {
    const auto view = std::static_pointer_cast<View>(views_->childAt(i));
    if (placeOf(view.get()) != stack_.end()) {
      ++i;
    } else {
      views_->removeElement(view.get());
      tell(*view, &View::destroy);
    }
  }
}

void ViewNavigator::startMotion() {
  isViewMotioning = true;
  const auto current = currentView_, next = nextView_;
  if (current) tell(*current, &View::effectStart);
  if (next && next != current) tell(*next, &View::effectStart);
  const auto way =
      std::find_if(std::begin(WAYS), std::end(WAYS), [&](const Way& one) { return motion_ == one.motion; });
  if (way == std::end(WAYS) || next == current) {
    if (next) next->move(0, 0);
    return endMotion();
  }
  const auto place = [this, way](View& view, double screens) {
    view.move(way->x * screens * views_->width(), way->y * screens * views_->height());
  };
  const Tween::How how{MOTION_SECONDS, way->easing};
  if (current)
    currentTween_.run(0, 1, how, [view = std::weak_ptr(current), place](double screens) {
      if (const auto held = view.lock()) place(*held, screens);
    });
  place(*next, -1);
  nextTween_.run(
      -1, 0, how, [next, place](double screens) { place(*next, screens); }, [this] { endMotion(); });
}

void ViewNavigator::endMotion() {
  currentTween_.stop();
  nextTween_.stop();
  isViewMotioning = false;
  const auto former = std::exchange(currentView_, nullptr);
  auto next = nextView_;
  destroyThoseOffTheStack();
  const auto onStack = [this](const View* view) { return placeOf(view) != stack_.end(); };
  // The removed screens were destroyed above. A screen may remove others when it is destroyed, even `next`.
  if (!onStack(next.get())) next = nullptr;
  if (former) former->move(former->x(), views_->height());
  currentView_ = next;
  if (former && former != next && onStack(former.get())) tell(*former, &View::effectComplete);
  if (next) {
    tell(*next, &View::effectComplete);
    next->move(0, 0);
    if (anchored_) next->mouseChildren = false;
  }
  if (stage() && (!stage()->focus() || stage()->focus() == this)) stage()->setFocus(next ? next.get() : nullptr);
}

void ViewNavigator::autoSlideToAnchorOrLeft(bool open) {
  if (!currentView_ || open == anchored_) return;
  const double seconds = std::abs(x() - STOP_ANCHOR()) / 40 * 0.02;
  anchored_ = open;
  currentView_->mouseChildren = !open;
  tap_->setEnabled(open);
  slide_.run(x(), open ? STOP_ANCHOR() : 0, {seconds}, [this](double x) { setX(x); });
}

void ViewNavigator::setEnableTouchSlide(bool enable) {
  if (swipe_) swipe_->setEnabled(enable);
}

void ViewNavigator::onSwipe(GestureEvent& event) {
  if (event.offsetX != 0) autoSlideToAnchorOrLeft(event.offsetX > 0);
}

void ViewNavigator::onTap(GestureEvent&) {
  if (std::abs(x()) == STOP_ANCHOR()) autoSlideToAnchorOrLeft(false);
}

void ViewNavigator::onKey(KeyEvent& event) {
  if (event.key != KeyEvent::BACK) return;
  if (anchored_) {
    autoSlideToAnchorOrLeft(false);
    event.preventDefault();
  } else if (stack_.size() > 1) {
    popView();
    event.preventDefault();
  }
}

}  // namespace velmora
