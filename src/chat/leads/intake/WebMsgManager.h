#pragma once

#include "contacts/FriendTempInfoManager.h"
#include "contacts/NoticeKeeper.h"
#include "model/ClientRecommendData.h"
#include "model/Footprint.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Receives the server's notices about visitors and recommended customers. Stores and counts them, and shows a
// notification.
class WebMsgManager : public AbstractLogicModel {
 public:
  std::shared_ptr<FriendTempInfoManager> friendTempInfo;
  std::shared_ptr<NotificationExtentionManager> notificationManager;
  std::shared_ptr<SQLManager> sqlManager;
  std::shared_ptr<UserInfoManager> userInfoManager;

  void onCreated() override;
  void startWebMsgListener();
  // Sends a listing to a customer as a recommended post. `reason` is a text by the broker.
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
  // Uids of recommended customers, so that nobody is listed twice. A customer whom the merchant has deleted from the
  // list can be recommended again only after the next login or reconnection.
  QSet<QString> recommended_;
  // Visits that are not in this device's database yet. Those in stored_ had to wait on the server, those in live_ came
  // directly. Only the latter raise the number of today's visits, because the server's number already includes the
  // others.
  Visits live_, stored_;
  NoticeKeeper notices_;
  Subscription userGone_;
};

}  // namespace velmora
