/*
 * Walks the open screens before they are taken away, on a list of weak pointers made once at the
 * start, whose remainder each asked screen receives inside a callback.
 */
#include "ui/component/Leaving.h"

#include "ui/component/ViewNavigator.h"

namespace velmora::leaving {
namespace {

// From the bottom up.
std::vector<std::weak_ptr<View>> screensOnShow() {
  std::vector<std::weak_ptr<View>> all;
  const auto layer = ViewNavigator::instance().childAt(0);
  for (int i = 0; i < layer->numChildren(); ++i)
    if (const auto view = std::dynamic_pointer_cast<View>(layer->childAt(i))) all.push_back(view);
  return all;
}

// A screen that he has closed meanwhile has nothing left to ask.
void askThose(std::vector<std::weak_ptr<View>> views, std::function<void()> go) {
  while (!views.empty()) {
    const auto view = views.back().lock();
    views.pop_back();
    if (!view || view->destroyed()) continue;
    // A screen without a question first tries to keep its data by itself and is asked only if that
    // fails. The walk then hangs on the callback: until the screen calls it, `go` does not run.
    if (!view->leaveQuestion().isEmpty() || !view->keepUnsaved())
      return view->askToLeave([views, go] { askThose(views, go); });
  }
  go();
}

}  // namespace

void ask(std::function<void()> go) {
  askThose(screensOnShow(), std::move(go));
}

void toFirstView(std::function<void()> then) {
  ask([then = std::move(then)] {
    ViewNavigator& navigator = ViewNavigator::instance();
    while (navigator.numViews() > 1) navigator.popView(MotionType::NONE);
    then();
  });
}

bool keepUnsaved() {
  bool isAll = true;
  // `&=` does not short-circuit, so one screen that fails does not stop the others from keeping
  // their data.
  for (const auto& one : screensOnShow())
    if (const auto view = one.lock()) isAll &= view->keepUnsaved();
  return isAll;
}

void removeAllButTop() {
  ViewNavigator& navigator = ViewNavigator::instance();
  while (navigator.numViews() > 1) navigator.removeView(*navigator.getViewByClass<View>(), MotionType::NONE);
}

}  // namespace velmora::leaving
