#include "ui/core/PopUpManager.h"

#include "runtime/Frames.h"
#include "runtime/TextField.h"
#include "runtime/UserInput.h"
#include "ui/component/ViewNavigator.h"
#include "ui/core/Dismissal.h"

namespace velmora {
namespace {

std::weak_ptr<EventDispatcher> typedInto;  // the field below the pop-ups that had the keyboard
// The alerts that came by themselves, each with what gives the pop-up below back what it had.
std::map<std::weak_ptr<Element>, std::function<void()>, std::owner_less<>> unasked;

// He may have been typing when a hint came.
void giveKeyboardBack() {
  if (PopUpManager::getInstance().numWindows() > 0) return;
  const auto field = std::dynamic_pointer_cast<TextField>(std::exchange(typedInto, {}).lock());
  if (!field || !field->stage() || dynamic_cast<const TextField*>(field->stage()->focus())) return;
  if (const ViewNavigator& screens = ViewNavigator::instance(); !screens.isViewMotioning && screens.isSeen(*field))
    field->setFocus();
}

// Above whatever came to the application since, but for the hint that passes by.
void bringToFront(const std::shared_ptr<Element>& layer) {
  Stage& application = *layer->stage();
  int top = application.numChildren();
  while (top > 0 && application.childAt(top - 1)->name == "passing") --top;
  if (application.childAt(top - 1) != layer) application.addElementAt(layer, top);
}

}  // namespace

// Draws the dim, keeps its pop-ups within the stage, and tells when the last one has gone, by whatever means.
class PopUpManager::Layer : public Group {
 public:
  explicit Layer(std::function<void()> emptied) : emptied_(std::move(emptied)) {
    // To its end, however long it lasts: it is no tap beside the pop-up.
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
      if (resized) popUp.invalidateSize();  // it may measure itself by the stage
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

// The layer belongs to the application's stage; a test brings one stage after another.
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
      // A finger that is on its way was meant for what lay there.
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
    // The dim must not stay over the screen and swallow every touch.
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

// Those that are open now: who hears of their end may show the next one.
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
  // Not at once: who has closed them may lead elsewhere.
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
