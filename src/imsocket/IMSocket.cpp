#include "imsocket/IMSocket.h"

#include "imsocket/file/FileManage.h"
#include "imsocket/friend/FriendManage.h"
#include "imsocket/hire/HireManager.h"
#include "imsocket/line/Control.h"
#include "imsocket/line/Debug.h"
#include "imsocket/media/MediaManage.h"
#include "imsocket/msg/MsgManage.h"
#include "imsocket/orders/OrdersManager.h"
#include "imsocket/sign/SignManager.h"
#include "imsocket/statis/StatisManager.h"
#include "imsocket/user/UserManage.h"
#include "imsocket/vip/VipManager.h"
#include "imsocket/web/WebManage.h"

namespace velmora {
namespace {

// Made on the first call, and from then on the receiver for its commands.
template <class Client>
Client& service(std::initializer_list<const char*> commands) {
  static Client* const client = [&] {
    auto* const made = new Client;  // lives as long as the engine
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

ICustomSocket& IMSocket::socket() {
  return Control::getInstance().socket();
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
  static Debug* const debug = new Debug;
  return *debug;
}

}  // namespace velmora
