#include "shell/launch/IMLaunch.h"

#include "runtime/Frames.h"
#include "shell/launch/IMSplashScreen.h"
#include "ui/core/ApplicationInfo.h"

namespace velmora {

IMLaunch::IMLaunch() {
  name = "launch";  // by this name PassingHint knows that the app is still starting
  fillParent();
  addElement(std::make_shared<IMSplashScreen>(IMApplicationInfo::currentDPI()));
}

void IMLaunch::addedToStage() {
  frames_ = Frames::each([this] { step(); });
}

void IMLaunch::updateDisplayList(double width, double height) {
  Container::updateDisplayList(width, height);
  if (const QSizeF size(width, height); std::exchange(drawnFor_, size) != size) drawnAt_ = Clock::instance().ticks();
}

void IMLaunch::step() {
  const auto held = shared_from_this();
  // Keep the launch screen on top of the stage: pop-ups are added there, too.
  if (Element& above = *parent(); above.childAt(above.numChildren() - 1).get() != this)
    above.addChild(std::static_pointer_cast<Element>(held));
  if (!ready_ || drawnAt_ < 0 || Clock::instance().ticks() - drawnAt_ <= minimumDisplayTime) return;
  frames_.end();
  dispatchEvent(EventObject(EventObject::COMPLETE));
}

}  // namespace velmora
