#pragma once

#include "contacts/FriendTempInfoManager.h"
#include "contacts/NoticeKeeper.h"
#include "model/ClientRecommendData.h"
#include "model/Footprint.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Takes in the visitors and the recommended customers that the server tells of. They are stored as they come, those
// visits that came together at one go, and only then counted and announced; a visitor whom nobody knows goes by his uid
// until his name has come.
class WebMsgManager : public AbstractLogicModel {
 public:
  std::shared_ptr<FriendTempInfoManager> friendTempInfo;
  std::shared_ptr<NotificationExtentionManager> notificationManager;
  std::shared_ptr<SQLManager> sqlManager;
  std::shared_ptr<UserInfoManager> userInfoManager;

  void onCreated() override;
  void startWebMsgListener();
  // Sends a listing to a customer as a recommended post, with some words of the broker's.
  void sendRecommend(const QString& toUid, const IntegrityHouseListData& listing, const QString& reason,
                     const Reply<Nothing>& reply);

 private:
  using Visits = std::vector<RemindData>;

  void remindNotifyHandler(const SocketDataAgent& agent);
  void pushNotifyHandler(const SocketDataAgent& agent);
  void onRead(const SocketDataAgent&) { takeArrived(); }

  void takeArrived();
  bool storeVisits(const Visits& visits, bool areLive);
  void fetchNames(const Visits& visits);
  void updataFriendHandler(const Visits& visits, const FriendTempInfoManager::People& profiles);
  bool storeRecommendation(const QString& uid, ClientRecommendData recommendation, bool isLive);

  LineCalls line_;
  QSet<QString> recommended_;  // their uids: one whose row was deleted is not taken again before the next login
  Visits live_, stored_;       // arrived, and not yet handed on; the server has counted those that it had stored
  NoticeKeeper notices_;
  Subscription userGone_;
};

}  // namespace velmora
