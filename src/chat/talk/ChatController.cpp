/*
 * Opening a chat ends in showView(), which checks the partner, closes the chat window it finds and
 * pushes a new one. The other events look the window up again through myView() and do nothing if
 * there is none. No pointer to the window is kept here, so a closed chat cannot be addressed by
 * mistake.
 */
#include "chat/talk/ChatController.h"

#include "chat/picker/ChatPostListView.h"
#include "chat/view/ChatView.h"
#include "events/ChatEvent.h"
#include "model/UserInfo.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

bool ChatController::openFor(const ChatViewInfo& info) {
  // Holding the old window keeps its address from being reused, so a different pointer proves that
  // a new one was opened.
  const auto before = myView();
  Framework::getInstance().broadcast(ChatEvent::SHOW_VIEW, std::make_shared<ChatViewInfo>(info));
  // Also true if the chat with this partner was open already.
  return myView() != before || info.partner->isUse;
}

void ChatController::showView(const std::shared_ptr<ChatViewInfo>& info) {
  const auto warn = [](const char* text) { TinyAlertView::instance().showHint(text, TinyAlertMode::STATE_WARN); };
  if (!info || !info->partner) return warn("无法进入聊天窗口，请稍后");
  if (info->partner->uid == UserInfo::getInstance().selfUid) return warn("聊天对象不能是自己");
  if (timeLock.running()) return;
  // Started only after the checks, so a refused request does not block the next one. After an
  // opening at 0 ms, a request at 400 ms is dropped without a hint and does not extend the lock.
  timeLock.start(LOCK_MS, [] {});

  ViewNavigator& navigator = ViewNavigator::instance();
  // Close the previous chat and its post picker. Other screens that were opened from it stay.
  if (const auto picker = navigator.getViewByClass<ChatPostListView>()) navigator.removeView(*picker, MotionType::NONE);
  if (const auto former = myView()) navigator.removeView(*former, MotionType::NONE);
  const auto view = std::make_shared<ChatView>();
  view->setInfoVo(info);
  // The chat was opened from the detail screen of a recommendation: close that screen.
  if (info->zntjData) navigator.popView(MotionType::NONE);
  navigator.pushView(view);
}

void ChatController::showChat(const std::shared_ptr<Friend>& contact) {
  const auto open = myView();
  // A chat that is covered by another screen is not kept but built again by showView(). A null
  // contact also goes on, to get the hint there.
  if (open && contact && contact->isUse && ViewNavigator::instance().isInFront(*open)) return;
  const auto info = std::make_shared<ChatViewInfo>();
  info->partner = contact;
  showView(info);
}

std::shared_ptr<ChatView> ChatController::myView() {
  return ViewNavigator::instance().getViewByClass<ChatView>();
}

void ChatController::showMessage(const std::shared_ptr<Friend>&, const std::shared_ptr<MsgItem>&,
                                 const QString& msgid) {
  if (const auto view = myView()) view->getMessageToShow(msgid);
}

void ChatController::setReadMessage(const QString& msgid, const QString& uid) {
  if (const auto view = myView()) view->changeMessageReadState(msgid, uid);
}

void ChatController::sendEnded(const QString& uid, const QString& msgid, Unsent unsent) {
  if (const auto view = myView()) view->sendEnded(uid, msgid, unsent);
}

// ChatManager broadcasts TAKEN_OUT for each outgoing message it stores, even a new one, so the
// view may not know this id.
void ChatController::takeOut(const QString& uid, const QString& msgid) {
  if (const auto view = myView()) view->takeOut(uid, msgid);
}

void ChatController::setInputState(const QString& uid) {
  if (const auto view = myView()) view->changeInputState(uid);
}

void ChatController::userStatusChange(int status) {
  // Any status except OFFLINE leaves the input editable.
  if (const auto view = myView()) view->setMsgInputTxtEditable(status != UserInfo::OFFLINE);
}

void ChatController::changeFastReply() {
  if (const auto view = myView()) view->changeFastReply();
}

void ChatController::sendPostsMessage(const std::shared_ptr<ChatPostDataVO>& post) {
  if (const auto view = myView()) view->getPostsFromPostsList(post);
}

}  // namespace velmora
