#pragma once

#include "contacts/UserInfoManager.h"
#include "imsocket/user/BrokerItems.h"
#include "services/calls/LineCalls.h"
#include "services/changes/Edited.h"

namespace velmora {

// A broker's setting for recommended customers: whether to receive any, and the conditions for each category.
struct RecommendSetting {
  QList<SetBrokerParamReq> conditions = {};
  bool isOn = false;

  bool operator==(const RecommendSetting&) const = default;
};

// Returns a request that replaces the condition by an equal one. To edit the condition, change values in the request
// before it is sent.
SetBrokerParamReq unchanged(const BrokerParam& condition);

namespace RecommendEvent {
inline constexpr ReadRequest<Nothing, bool> GET_SWITCH_STATE{"GET_SWITCH_STATE"};
inline constexpr ReadRequest<Nothing, QList<BrokerParam>> GET_SETTING{"GET_SETTING"};
// Saves what the broker has edited, and keeps what was changed on another device (see Edited). The time-out covers
// several requests to the server: the conditions are saved first, and the switch only if all of them were accepted. The
// model itself shows a failure.
inline constexpr Request<Edited<RecommendSetting>> SAVE_SETTING{"SAVE_SETTING", 50'000};
}  // namespace RecommendEvent

// Reads and writes a broker's setting for recommended customers, which is stored only on the server.
class RecommendSettingManager : public AbstractLogicModel {
 public:
  std::shared_ptr<UserInfoManager> userInfoManager;

  RecommendSettingManager();

 private:
  void readSwitch(const ServerReqBase& manner, const Reply<bool>& reply);
  void readConditions(const ServerReqBase& manner, const Reply<QList<BrokerParam>>& reply);
  void save(const Edited<RecommendSetting>& setting, const Answer<Nothing>& answer);
  void writeConditions(const QList<SetBrokerParamReq>& conditions, const Reply<Nothing>& reply);
  void writeSwitch(bool isOn, const Reply<Nothing>& reply);

  // The number of saves so far. A new save stops the earlier ones: their remaining requests are not sent.
  int saves_ = 0;
  LineCalls line_;
};

}  // namespace velmora
