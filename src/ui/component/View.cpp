/*
 * Takes a screen through its slide. ViewNavigator starts the slide on the COMPLETE event from
 * creationComplete() and calls effectStart(), which freezes the screen, then effectComplete(),
 * which releases it. The navigator's currentView() settles which of the two moving screens sends
 * the pause and toggle events and listens for the back key.
 */
#include "ui/component/View.h"

#include "runtime/Frames.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

RequestGroup::RequestGroup()
    : requests_(
          *this, [this](const HandleTokenPtr& token) { result(token); },
          [this](const HandleTokenPtr& token) { progress(token); }) {}

void HandleGroup::addedToStage() {
  RequestGroup::addedToStage();
  // Climbs until an ancestor supplies a non-empty id. An id set beforehand is kept, and request
  // groups whose own id is empty are passed over.
  for (const Element* above = parent(); above && controllerId().isEmpty(); above = above->parent())
    if (const auto* const asking = dynamic_cast<const RequestGroup*>(above)) setControllerId(asking->controllerId());
}

View::View() {
  _backgroundColor = 0xFFFFFF;
  _isBackgroundColorChanged = true;
  addEventListener(ADDED, listener(this, &View::checkPlace));
}

void View::checkPlace(EventObject&) {
  if (parent() && dynamic_cast<ViewNavigator*>(parent()->parent())) return;
  // Outside the view stack, only screens that never slide in are allowed. They have called setEffectPlayOver(true).
  if (effectPlayOver_) return;
  DLogger::log("本类只能放在VIEWNAVIGAOTR中使用，否则有不确定问题" + name, DLogger::FATAL);
}

void View::setCanShowMainMenu(bool can) {
  canShowMainMenu_ = can;
  ViewNavigator::instance().setEnableTouchSlide(can);
}

void View::setEffectPlayOver(bool over) {
  effectPlayOver_ = over;
  invalidateDisplayList();
}

bool View::isCurrent() const {
  return ViewNavigator::instance().currentView().get() == this;
}

void View::creationComplete() {
  if (effectPlayOver_) return Group::creationComplete();
  Frames::next(bound([this] { dispatchEvent(EventObject(EventObject::COMPLETE)); }));
}

void View::effectStart() {
  effectPlayOver_ = false;
  freeze(true);
  // currentView() changes only when a motion ends, so a screen that is sliding in to replace it
  // sends nothing here.
  if (isCurrent()) dispatchEvent(EventObject(PAUSE_CURRNET_VIEW));
}

void View::effectComplete() {
  setEffectPlayOver(true);
  freeze(false);
  invalidateLayout();
  ViewNavigator::instance().setEnableTouchSlide(canShowMainMenu_);
  if (!viewCreated) {
    DLogger::log("视图" + name + "正在发出模拟creationComplete");
    Frames::next(bound([this] { dispatchEvent(EventObject(CREATION_COMPLETE)); }));
    viewCreated = true;
  }
  if (isCurrent()) Frames::next(bound([this] { dispatchEvent(EventObject(TOGGLE_CURRENT_VIEW)); }));
  updateBackKey();
}

void View::freeze(bool on) {
  setCacheAsBitmap(on);
  mouseEnabled = mouseChildren = !on;
}

void View::setListeningBACKKey(bool listening) {
  listeningBACKKey_ = listening;
  updateBackKey();
}

void View::updateBackKey() {
  // The flag stays set while the screen is covered, so the listener returns once effectComplete()
  // finds the screen current again.
  listenBackKey(listeningBACKKey_ && isCurrent());
}

void View::listenBackKey(bool on) {
  Stage* const application = ApplicationInfo::stage();
  if (!application) return;
  const Listener onKey = listener(this, &View::onKey);
  on ? application->addEventListener(KeyEvent::KEY_DOWN, onKey, false, BACK_KEY_PRIORITY)
     : application->removeEventListener(KeyEvent::KEY_DOWN, onKey);
}

void View::systemBackMenuClickHandler(KeyEvent& event) {
  if (event.key != KeyEvent::BACK) return;
  event.preventDefault();
  // The navigator listens on the same stage with priority 0, after this listener's 10. Without the
  // stop it would handle the key too.
  event.stopImmediatePropagation();
}

void View::destroy() {
  // Cleared first, so that a later updateBackKey() cannot add the listener again.
  listeningBACKKey_ = false;
  listenBackKey(false);
  RequestGroup::destroy();
}

}  // namespace velmora
