#pragma once

#include <pugixml.hpp>

#include "contacts/NoticeKeeper.h"
#include "contacts/UserInfoManager.h"
#include "imsocket/SocketDataAgent.h"

namespace velmora {

struct PushMsgNotify;

// What the site itself tells the merchant. Announcements, personal notices and the results of payments become system
// messages; the notices of a trade are passed on to it. Any of them may come twice.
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
  QSet<QString> recMsgIdDict;  // the payments that were broadcast
};

}  // namespace velmora
