/*
 * Listens for the back key on the stage for as long as the object lives, and offers the key to
 * close_() before the screen gets it.
 */
#include "ui/component/ClosesOnBack.h"

#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

// A higher priority is called earlier.
constexpr int BEFORE_THE_SCREEN = View::BACK_KEY_PRIORITY + 1;

}  // namespace

ClosesOnBack::ClosesOnBack(const Element& part, std::function<bool()> close) : part_(part), close_(std::move(close)) {
  if (Stage* const application = ApplicationInfo::stage())
    application->addEventListener(KeyEvent::KEY_DOWN, listener(this, &ClosesOnBack::onKey), false, BEFORE_THE_SCREEN);
}

ClosesOnBack::ClosesOnBack(Element& cover)
    : ClosesOnBack(cover, [&cover] { return cover.dispatchEvent(TouchEvent(TouchEvent::CLICK, {})), true; }) {}

ClosesOnBack::~ClosesOnBack() {
  if (Stage* const application = ApplicationInfo::stage())
    application->removeEventListener(KeyEvent::KEY_DOWN, listener(this, &ClosesOnBack::onKey));
}

void ClosesOnBack::onKey(KeyEvent& event) {
  const ViewNavigator& navigator = ViewNavigator::instance();
  if (event.key != KeyEvent::BACK || navigator.isViewMotioning || navigator.anchored()) return;
  const auto held = part_.shared_from_this();  // close_() may destroy the part, and this object with it
  // close_() comes last because it acts: it must not run for a part that is off the stage or not
  // seen.
  if (!part_.stage() || !navigator.isSeen(part_) || !close_()) return;
  // The key is used up, so the screen must not close as well.
  event.preventDefault();
  event.stopImmediatePropagation();
}

}  // namespace velmora
