/*
 * Gives the app access to the service clients and to the connection. Each service accessor goes
 * through service(), which creates one client per type on demand and registers it with Control
 * under its commands, so that Control can pass it what arrives for them. The functions for the
 * connection create no client: they forward straight to the Control singleton. The clients and the
 * Debug object live until the process ends, so callers may keep the references.
 */
#include "imsocket/IMSocket.h"

#include "imsocket/code/ICode.h"
#include "imsocket/ershouche/IErShouChe.h"
#include "imsocket/file/IFile.h"
#include "imsocket/friend/IFriend.h"
#include "imsocket/group/IGroup.h"
#include "imsocket/hire/IHire.h"
#include "imsocket/life/ILife.h"
#include "imsocket/line/Control.h"
#include "imsocket/line/Debug.h"
#include "imsocket/media/IMedia.h"
#include "imsocket/mis/IMis.h"
#include "imsocket/msg/IMsg.h"
#include "imsocket/orders/IOrders.h"
#include "imsocket/resume/IResume.h"
#include "imsocket/sign/ISign.h"
#include "imsocket/statis/Istatis.h"
#include "imsocket/user/IUser.h"
#include "imsocket/vip/IVip.h"
#include "imsocket/web/Iweb.h"

namespace velmora {
namespace {

// Returns a service's client. The first call creates it, and registers it as the receiver for `commands`.
template <class Client>
Client& service(std::initializer_list<const char*> commands) {
  // Each Client type has its own static, and the lambda runs once for it, even if several threads
  // make the first call together. The `commands` of later calls are therefore ignored. A Client's
  // constructor must not call its own accessor, since re-entering the initialization of a static
  // is undefined behaviour.
  static Client* const client = [&] {
    auto* const made = new Client;  // never deleted, like the request engine that refers to it
    for (const char* const command : commands) Control::getInstance().registerIReceiveChild(command, *made);
    return made;
  }();
  return *client;
}

}  // namespace

IUser& IMSocket::user() {
  return service<UserManage>({UserManage::CMD});
}
IFriend& IMSocket::friends() {
  return service<FriendManage>({FriendManage::CMD});
}
IMsg& IMSocket::msg() {
  return service<MsgManage>({MsgManage::CMD});
}
Iweb& IMSocket::web() {
  return service<WebManage>({WebManage::CMD});
}
IMedia& IMSocket::media() {
  return service<MediaManage>({MediaManage::CMD});
}
IFile& IMSocket::file() {
  return service<FileManage>({FileManage::CMD});
}
IVip& IMSocket::vip() {
  return service<VipManager>({VipManager::CMD});
}
IHire& IMSocket::hire() {
  return service<HireManager>({HireManager::CMD});
}
IOrders& IMSocket::orders() {
  return service<OrdersManager>({OrdersManager::CMD});
}
ISign& IMSocket::sign() {
  return service<SignManager>({SignManager::CMD});
}
Istatis& IMSocket::statis() {
  return service<StatisManager>({StatisManager::CMD});
}
IMis& IMSocket::mis() {
  return service<MisManage>({MisManage::CMD});
}
ICode& IMSocket::code() {
  return service<CodeManager>({CodeManager::CMD});
}
IErShouChe& IMSocket::ershouche() {
  return service<ErShouCheManager>({ErShouCheManager::CMD});
}
ILife& IMSocket::life() {
  return service<LifeManager>({LifeManager::CMD});
}
IResume& IMSocket::resume() {
  return service<ResumeManage>({ResumeManage::CMD});
}
IGroup& IMSocket::group() {
  // One object receives both commands: the first call runs the registration loop twice with the
  // same GroupManage, so state kept in it is shared between them.
  return service<GroupManage>({GroupManage::GROUP_CMD, GroupManage::MULTI_CMD});
}

ICustomSocket& IMSocket::socket() {
  return Control::getInstance().socket();
}
bool IMSocket::isLoggedIn() {
  return Control::getInstance().isLoggedIn();
}
void IMSocket::keepLive(int channelId) {
  Control::getInstance().keepLive(channelId);
}
void IMSocket::pollingTimeOut() {
  Control::getInstance().polling();
}
void IMSocket::echo() {
  Control::getInstance().echo();
}
void IMSocket::setBackground() {
  Control::getInstance().setBackground();
}
void IMSocket::setNotifyGate(bool open) {
  Control::getInstance().setGate(open);
}

Debug& IMSocket::debug() {
  // Since it is never deleted, trace() can still use it while other static objects are destroyed
  // at exit.
  static Debug* const debug = new Debug;
  return *debug;
}

}  // namespace velmora
