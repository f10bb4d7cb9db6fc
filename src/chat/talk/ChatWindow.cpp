#include "chat/talk/ChatWindow.h"

#include "events/ChatEvent.h"
#include "mvc/Framework.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

bool ChatWindow::openFor(const ChatViewInfo& info) {
  const auto window = [] { return ViewNavigator::instance().getViewByClass<ChatWindow>(); };
  const auto before = window();
  Framework::getInstance().broadcast(ChatEvent::SHOW_VIEW, std::make_shared<ChatViewInfo>(info));
  // His chat may have been open all along.
  return window() != before || info.partner->isUse;
}

}  // namespace velmora
