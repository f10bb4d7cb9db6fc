#pragma once

#include <pugixml.hpp>

#include "contacts/NoticeKeeper.h"
#include "contacts/UserInfoManager.h"
#include "imsocket/SocketDataAgent.h"

namespace velmora {

struct PushMsgNotify;

// Receives the site's notices to the merchant, such as announcements and payment results, and lists them as system
// messages. Notices for one trade, such as recruitment, are passed on to its module instead. The server may send any
// notice twice.
class SitePushes : public AbstractLogicModel {
 public:
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<UserInfoManager> userInfoManager;

  void listen();

 private:
  void pushMessage(const SocketDataAgent& agent);
  void takePersonal(const PushMsgNotify& push, const pugi::xml_node& document);
  void takeNotice(const UserInfoManager::Message& message);
  void takePayResult(const PushMsgNotify& push, const pugi::xml_node& document);
  [[nodiscard]] bool listOnce(const UserInfoManager::Message& message);
  [[nodiscard]] bool list(const UserInfoManager::Message& message);

  NoticeKeeper notices_;
  QSet<QString> recMsgIdDict;  // ids of the payment results that were broadcast
};

}  // namespace velmora
