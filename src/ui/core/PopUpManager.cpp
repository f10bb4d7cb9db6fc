#include "ui/core/PopUpManager.h"

#include "runtime/Frames.h"
#include "runtime/TextField.h"
#include "runtime/UserInput.h"
#include "ui/component/ViewNavigator.h"
#include "ui/core/Dismissal.h"

namespace velmora {
namespace {

std::weak_ptr<EventDispatcher> typedInto;  // the screen's text field that had the keyboard when a pop-up opened
// The alerts and hints that have appeared without user input. If the user closes one, the pop-ups below stay open. Its
// function then restores what they had before: the keyboard, and whether a tap beside them closes them.
std::map<std::weak_ptr<Element>, std::function<void()>, std::owner_less<>> unasked;

// Gives the keyboard back to the text field that the user was typing in when a pop-up opened.
void giveKeyboardBack() {
  if (PopUpManager::getInstance().numWindows() > 0) return;
  const auto field = std::dynamic_pointer_cast<TextField>(std::exchange(typedInto, {}).lock());
  if (!field || !field->stage() || dynamic_cast<const TextField*>(field->stage()->focus())) return;
  if (const ViewNavigator& screens = ViewNavigator::instance(); !screens.isViewMotioning && screens.isSeen(*field))
    field->setFocus();
}

// Moves the layer above everything else on the stage, except the passing hint.
void bringToFront(const std::shared_ptr<Element>& layer) {
  Stage& application = *layer->stage();
  int top = application.numChildren();
  while (top > 0 && application.childAt(top - 1)->name == "passing") --top;
  if (application.childAt(top - 1) != layer) application.addElementAt(layer, top);
}

}  // namespace

// The element that contains all open pop-ups, and dims the screen behind them. It calls `emptied` when the last pop-up
// has been removed.
class PopUpManager::Layer : public Group {
 public:
  explicit Layer(std::function<void()> emptied) : emptied_(std::move(emptied)) {
    // While the pop-ups ignore touches, a touch on them reaches this layer. takeTouch() prevents it from counting as a
    // tap beside the pop-up, which could close the pop-up.
    addEventListener(TouchEvent::DOWN, [this](EventObject&) {
      if (!mouseChildren) stage()->takeTouch(this);
    });
  }

  void setDimmed(bool dimmed) {
    mouseEnabled = dimmed;
    drawBackground(ApplicationInfo::appWidth(), ApplicationInfo::appHeight());
  }

 protected:
  void layoutContents(double width, double height) override {
    const bool resized = std::exchange(laidOutFor_, {width, height}) != QSizeF(width, height);
    for (int i = 0; i < numChildren(); ++i) {
      Element& popUp = *childAt(i);
      if (resized) popUp.invalidateSize();  // its size may depend on that of the stage
      if (popUp.width() <= width) continue;
      popUp.setLayoutSize(width, popUp.height());
      popUp.setX(0);
    }
  }
  void drawBackground(double width, double height) override {
    graphics().clear();
    if (!mouseEnabled) return;
    graphics().beginFill(0, 0.5);
    graphics().drawRect(0, 0, width, height);
  }
  void childrenChanged() override {
    if (numChildren() == 0) emptied_();
  }

 private:
  std::function<void()> emptied_;
  QSizeF laidOutFor_;
};

int PopUpManager::numWindows() const {
  return layer_ ? layer_->numChildren() : 0;
}

PopUpManager& PopUpManager::getInstance() {
  static auto* const manager = new std::shared_ptr<PopUpManager>(new PopUpManager);
  (*manager)->useStage();
  return **manager;
}

// Creates the layer for the pop-ups, unless the app's stage has it already. Each test may have a new stage.
void PopUpManager::useStage() {
  Stage* const application = ApplicationInfo::stage();
  if (!application || (layer_ && layer_->stage() == application)) return;
  layer_ = std::make_shared<Layer>([this] {
    if (!cleaning_) cleanPool();
  });
  layer_->name = "popups";
  layer_->fillParent();
  layer_->addEventListener(TouchEvent::CLICK, listener(this, &PopUpManager::onClick));
  layer_->setDimmed(false);
  application->addElement(layer_);
  application->addEventListener(KeyEvent::KEY_DOWN, listener(this, &PopUpManager::onKey), false,
                                BackKeyPriorityValueForPopupManager);
}

void PopUpManager::showWindow(const std::shared_ptr<Element>& component, const QString& align, const QString& motion,
                              bool closeOnBackgroundClick) {
  try {
    if (!layer_ || !component) throw Error("there is no stage, or nothing, to show");
    bringToFront(layer_);
    layer_->setDimmed(true);
    ignoreOngoingTaps(*layer_);
    setPendingQuestion(nullptr);
    motion_ = motion;
    align_ = align;
    const bool closedBeside = std::exchange(closeOnBackgroundClick_, closeOnBackgroundClick);
    component->setHorizontalCenter(0);
    component->setVisible(false);
    std::erase_if(windows_, [](const Window& one) { return one.component.expired(); });
    if (find(*component))
      DLogger::log("弹出内容使用后需要立即移除，不需要保存");
    else
      windows_.emplace_back().component = component;
    const char* const ready = component->initialized() ? Element::ADDED : Element::CREATION_COMPLETE;
    component->addEventListener(ready, listener(this, &PopUpManager::onReady));
    ViewNavigator::instance().autoSlideToAnchorOrLeft(false);
    layer_->addElement(component);
    Element* const focus = layer_->stage()->focus();
    std::erase_if(unasked, [](const auto& one) { return one.first.expired(); });
    if (!isHandlingUserInput()) {
      // A tap within REACTION_MS was aimed at what the pop-up now covers, so the pop-up ignores it.
      layer_->mouseChildren = false;
      reaction_.start(REACTION_MS, [this] { layer_->mouseChildren = true; });
    }
    if (!isHandlingUserInput() && dynamic_cast<const OutlastsScreen*>(component.get()))
      unasked[component] = [this, closedBeside,
                            typed = layer_->contains(focus) ? focus->weak_from_this() : decltype(typedInto)()] {
        closeOnBackgroundClick_ = closedBeside;
        if (const auto field = std::dynamic_pointer_cast<TextField>(typed.lock())) field->setFocus();
      };
    if (dynamic_cast<const TextField*>(focus) && !layer_->contains(focus)) typedInto = focus->weak_from_this();
    if (!component->contains(focus)) layer_->stage()->setFocus(component.get());
  } catch (const std::exception& error) {
    DLogger::log(QString::fromUtf8(error.what()), DLogger::ERROR);
    // Otherwise the dimmed layer would stay over the screen and take every touch.
    cleanPool();
  }
}

void PopUpManager::onReady(EventObject& event) {
  for (const char* type : {Element::ADDED, Element::CREATION_COMPLETE})
    event.target()->removeEventListener(type, listener(this, &PopUpManager::onReady));
  enter(std::static_pointer_cast<Element>(event.target()->shared_from_this()));
}

PopUpManager::Window* PopUpManager::find(const Element& component) {
  for (Window& one : windows_)
    if (one.component.lock().get() == &component) return &one;
  return nullptr;
}

void PopUpManager::enter(const std::shared_ptr<Element>& component) {
  component->setVisible(true);
  const QString motion = std::exchange(motion_, MOTION_NONE);
  const auto weak = std::weak_ptr(component);
  Tween& entry = find(*component)->entry;
  if (motion == MOTION_NONE) {
    component->setAlpha(1);
    applyAlign(*component);
  } else if (motion == MOTION_FADE) {
    applyAlign(*component);
    component->setAlpha(0);
    entry.run(0, 1, {0.6, Easing::cubicOut, 0.05}, [weak](double alpha) {
      if (const auto held = weak.lock()) held->setAlpha(alpha);
    });
  } else if (motion == MOTION_SLIDE_FROM_DOWN) {
    component->setAlpha(1);
    component->setBottom(std::nullopt);
    component->setY(ApplicationInfo::appHeight());
    entry.run(0, 1, {std::min(0.1 * toPixels(component->height()) / 130, 0.5)}, [weak](double risen) {
      const auto held = weak.lock();
      if (!held) return;
      held->setY(ApplicationInfo::appHeight() - risen * held->height());
      if (risen == 1) held->setBottom(0);
    });
  }
}

void PopUpManager::applyAlign(Element& component) {
  if (align_ == POPUP_ALIGN_BOTTOM) component.setBottom(0);
  if (align_ == POPUP_ALIGN_MIDDLE) component.setVerticalCenter(0);
  if (align_ == POPUP_ALIGN_TOP) component.setTop(0);
}

// Returns a copy, since a listener may open a new pop-up while the caller closes the old ones.
std::vector<std::shared_ptr<Element>> PopUpManager::shown() const {
  std::vector<std::shared_ptr<Element>> open;
  for (int i = 0; i < numWindows(); ++i) open.push_back(layer_->childAt(i));
  return open;
}

void PopUpManager::closeThoseOfScreen() {
  for (const auto& one : shown())
    if (!dynamic_cast<const OutlastsScreen*>(one.get())) one->removeFromParent();
}

void PopUpManager::cleanPool() {
  if (cleaning_) return;
  for (Window& one : windows_) one.entry.stop();
  if (layer_) {
    const QScopedValueRollback cleaning(cleaning_, true);
    layer_->setDimmed(false);
    for (const auto& one : shown()) layer_->removeElement(one.get());
  }
  // Gives the keyboard back to the text field below the pop-ups. Waits for the next frame, since the caller may open
  // another screen now. In that case, the keyboard stays closed.
  if (!typedInto.expired()) Frames::next(giveKeyboardBack);
  dispatchEvent(EventObject(EventObject::CLOSE));
}

void dismiss(Element& popUp) {
  const auto alert = unasked.extract(std::static_pointer_cast<Element>(popUp.shared_from_this()));
  if (!alert) return PopUpManager::getInstance().cleanPool();
  popUp.removeFromParent();
  alert.mapped()();
}

void PopUpManager::onClick(EventObject& event) {
  if (event.target() != layer_.get() || !closeOnBackgroundClick_ || numWindows() == 0) return;
  dismiss(*layer_->childAt(numWindows() - 1));
}

void PopUpManager::onKey(KeyEvent& event) {
  if (event.key != KeyEvent::BACK || numWindows() == 0) return;
  if (layer_->mouseChildren) dismiss(*layer_->childAt(numWindows() - 1));
  event.preventDefault();
  event.stopImmediatePropagation();
}

}  // namespace velmora
