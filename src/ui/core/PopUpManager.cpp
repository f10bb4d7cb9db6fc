#include "ui/core/PopUpManager.h"

#include "ui/component/ViewNavigator.h"

namespace velmora {

// Tells when its last pop-up has gone, by whatever means.
class PopUpManager::Layer : public Group {
 public:
  explicit Layer(std::function<void()> emptied) : emptied_(std::move(emptied)) {}

 protected:
  void childrenChanged() override {
    if (numChildren() == 0) emptied_();
  }

 private:
  std::function<void()> emptied_;
};

int PopUpManager::numWindows() const { return layer_ ? layer_->numChildren() : 0; }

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
  layer_->setPercentWidth(100);
  layer_->setPercentHeight(100);
  layer_->addEventListener(TouchEvent::CLICK, listener(this, &PopUpManager::onClick));
  layer_->mouseEnabled = false;
  application->addElement(layer_);
  application->addEventListener(KeyEvent::KEY_DOWN, listener(this, &PopUpManager::onKey), false,
                                BackKeyPriorityValueForPopupManager);
}

void PopUpManager::drawDim(bool on) {
  layer_->mouseEnabled = on;
  layer_->graphics().clear();
  if (!on) return;
  layer_->graphics().beginFill(0, 0.5);
  layer_->graphics().drawRect(0, 0, ApplicationInfo::appWidth(), ApplicationInfo::appHeight());
}

void PopUpManager::showWindow(const std::shared_ptr<Element>& component, const QString& align, const QString& motion,
                              bool closeOnBackgroundClick) {
  try {
    if (!layer_ || !component) throw Error("there is no stage, or nothing, to show");
    // Above whatever came to the application since.
    if (Stage* const application = layer_->stage(); application->childAt(application->numChildren() - 1) != layer_)
      application->addElement(layer_);
    drawDim(true);
    motion_ = motion;
    align_ = align;
    closeOnBackgroundClick_ = closeOnBackgroundClick;
    component->setHorizontalCenter(0);
    component->setVisible(false);
    layer_->stage()->setFocus(component.get());
    std::erase_if(shown_, [](const auto& one) { return one.expired(); });
    const bool again = std::any_of(shown_.begin(), shown_.end(), [&](auto& one) { return one.lock() == component; });
    if (again) {
      DLogger::log("弹出内容使用后需要立即移除，不需要保存", DLogger::WARN);
    } else {
      shown_.push_back(component);
    }
    const char* const ready = again ? Element::ADDED : Element::CREATION_COMPLETE;
    component->addEventListener(ready, listener(this, &PopUpManager::onReady));
    ViewNavigator::instance().autoSlideToAnchorOrLeft(false);
    layer_->addElement(component);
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

void PopUpManager::enter(const std::shared_ptr<Element>& component) {
  component->setVisible(true);
  const QString motion = std::exchange(motion_, MOTION_NONE);
  const auto weak = std::weak_ptr(component);
  if (motion == MOTION_NONE) {
    component->setAlpha(1);
    applyAlign(*component);
  } else if (motion == MOTION_FADE) {
    applyAlign(*component);
    component->setAlpha(0);
    entry_.run(0, 1, {0.6, Easing::cubicOut, 0.05}, [weak](double alpha) {
      if (const auto held = weak.lock()) held->setAlpha(alpha);
    });
  } else if (motion == MOTION_SLIDE_FROM_DOWN) {
    const double bottom = ApplicationInfo::appHeight(), height = component->height();
    component->setAlpha(1);
    component->setY(bottom);
    entry_.run(bottom, bottom - height, {std::min(0.1 * height / 130, 0.5)}, [weak](double y) {
      if (const auto held = weak.lock()) held->setY(y);
    });
  }
}

void PopUpManager::applyAlign(Element& component) {
  if (align_ == POPUP_ALIGN_BOTTOM) component.setBottom(0);
  if (align_ == POPUP_ALIGN_MIDDLE) component.setVerticalCenter(0);
  if (align_ == POPUP_ALIGN_TOP) component.setTop(0);
}

void PopUpManager::cleanPool() {
  if (std::exchange(cleaning_, true)) return;
  entry_.stop();
  if (layer_) {
    drawDim(false);
    while (layer_->numChildren()) layer_->removeElement(layer_->childAt(0).get());
  }
  cleaning_ = false;
  dispatchEvent(EventObject(EventObject::CLOSE));
}

void PopUpManager::onClick(EventObject& event) {
  if (event.target() == layer_.get() && closeOnBackgroundClick_) cleanPool();
}

void PopUpManager::onKey(KeyEvent& event) {
  if (event.key != KeyEvent::BACK || numWindows() == 0) return;
  cleanPool();
  event.preventDefault();
  event.stopImmediatePropagation();
}

}  // namespace velmora
