#include "ui/imcomponents/HandleView.h"

#include "events/ViewEvents.h"
#include "platform/PlatformConstant.h"
#include "platform/PlatformManager.h"
#include "ui/alerts/Hints.h"
#include "utils/ResultResource.h"

namespace velmora {

ViewBase::ViewBase() {
  fillParent();
  addEventListener(KeyEvent::KEY_DOWN, listener(this, &ViewBase::onKey));
}

void ViewBase::creationComplete() {
  navigator = &ViewNavigator::instance();
  isInit = true;
  IMGroup::creationComplete();
}

void ViewBase::click_Menu(const QString& label) {
  const bool known = label == "设置" || label == "更换账号" || label == "退出";
  dispatchEvent(IMMenuEvent(IMMenuEvent::ACTION_MENU, false, false, known ? label : QString()));
}

void ViewBase::longPress(const std::any& data) {
  dispatchEvent(ViewBaseEvent(ViewBaseEvent::MOUSE_LONG_PRESS, false, false, data));
}

// On iOS, any key press closes the soft keyboard by taking the focus from the text field, since that keyboard has no
// key for closing it. The app never calls this: it sends key events to the stage only.
void ViewBase::onKey(EventObject&) {
  if (stage() && PlatformManager::instance().platformType() == PlatformConstant::TYPE_IOS) stage()->setFocus(nullptr);
}

HandleView::HandleView()
    : requests_(
          *this, [this](const HandleTokenPtr& token) { answered(token); },
          [this](const HandleTokenPtr& token) { progress(token); }) {
  requests_.silent = true;
  requests_.onController = [this](HandleController& controller) {
    controller.view = std::shared_ptr<IView>(shared_from_this(), this);
  };
}

void HandleView::answered(const HandleTokenPtr& token) {
  if (const auto& failure = token->failure()) {
    const QString told = failure->code == ResultCode::FAIL_OTHER_SERVER ? failure->text : QString();
    showWarning(told.isEmpty() ? ResultResource::getString(failure->code) : told);
  }
  result(token);
}

}  // namespace velmora
