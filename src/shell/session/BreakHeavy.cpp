/*
 * Recovers from a lost connection in a cycle: a socket error leads to socketErrorHandler(), which
 * starts a SocketMonitor, and its callback leads to connetServer(), which broadcasts a login with
 * the stored account data. An existing socketMonitor means that a wait is under way. A kick-out
 * leaves this cycle and ends the session.
 */
#include "shell/session/BreakHeavy.h"

#include "contacts/ContactEvents.h"
#include "events/SessionEvents.h"
#include "imsocket/SocketErrorCode.h"
#include "imsocket/user/IUser.h"
#include "model/UserLoginPanelData.h"
#include "shell/ShellEvents.h"
#include "ui/alerts/AlertView.h"

namespace velmora {

void BreakHeavy::startBreakListener() {
  socketMonitor.reset();
  IMSocket::socket().addListener(SocketManage::SOCKET_ERROR, {this, &BreakHeavy::onSocketNotice});
  IMSocket::user().addListener(IUser::USER_KICKOUT, {this, &BreakHeavy::onKickOut});
}

void BreakHeavy::destroy() {
  socketMonitor.reset();
  IMSocket::socket().removeListener(SocketManage::SOCKET_ERROR, {this, &BreakHeavy::onSocketNotice});
  IMSocket::user().removeListener(IUser::USER_KICKOUT, {this, &BreakHeavy::onKickOut});
}

void BreakHeavy::onSocketNotice(const SocketDataAgent& agent) {
  // Answers to echo requests arrive through the same event as errors, and show that the connection
  // works.
  if (agent.code != SocketErrorCode::SOCKET_ECHO_TEST) socketErrorHandler();
}

void BreakHeavy::socketErrorHandler() {
  if (socketMonitor) return;
  userInfo->setIsOffline(true);
  keepLive->stopKeepLive();
  socketMonitor = std::make_unique<SocketMonitor>(serverIPManager->servers(), bound([this](const auto& server) {
                                                    serverIPManager->answers(server);
                                                    connetServer();
                                                  }));
  // Before the first login started here, the full gap counts as elapsed, so the delay is 0. If the
  // last one began 3000 ms ago, the delay is LOGIN_GAP_MS - 3000.
  const qint64 since = lastLogin_ ? Clock::instance().ticks() - *lastLogin_ : LOGIN_GAP_MS;
  socketMonitor->start(LOGIN_GAP_MS - since);
  if (userInfo->status != UserInfo::OFFLINE) broadcast(IMEvent::USER_STATUS_CHANGE, int(UserInfo::OFFLINE));
}

void BreakHeavy::connetServer() {
  const auto data = std::make_shared<UserLoginPanelData>();
  data->account = userInfo->account;
  data->password = userInfo->password;
  data->industryId = userInfo->industryId.value();
  data->isInvisibleLogin = userInfo->outStatus == UserInfo::INVISIBLE;
  // Stop listening first, so that a late error cannot start another wait during the login.
  // LoginManager calls startBreakListener() once it is connecting.
  destroy();
  lastLogin_ = Clock::instance().ticks();
  // This is a reconnection only if contacts are in memory. Otherwise the connection was lost before they were loaded:
  // log in as if for the first time, which loads them.
  broadcast(IMEvent::LOGIN_START_LOGIN, data, !userInfo->friendListData->empty());
}

void BreakHeavy::onKickOut(const SocketDataAgent&) {
  destroy();
  // Clear the pop-ups before showing the alert, or it would be closed with them.
  PopUpManager::getInstance().cleanPool();
  broadcast(IMEvent::CHANGE_USER);
  AlertView::say("你已在其他地方登录");
}

}  // namespace velmora
