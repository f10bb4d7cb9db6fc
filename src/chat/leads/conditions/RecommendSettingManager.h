#pragma once

#include "contacts/UserInfoManager.h"
#include "imsocket/user/BrokerItems.h"
#include "services/calls/LineCalls.h"
#include "services/changes/Edited.h"

namespace velmora {

// Which customers the broker wants, one condition for each category, and whether he wants any.
struct RecommendSetting {
  QList<SetBrokerParamReq> conditions = {};
  bool isOn = false;

  bool operator==(const RecommendSetting&) const = default;
};

// The one that leaves a condition as it is.
SetBrokerParamReq unchanged(const BrokerParam& condition);

namespace RecommendEvent {
inline constexpr ReadRequest<Nothing, bool> GET_SWITCH_STATE{"GET_SWITCH_STATE"};
inline constexpr ReadRequest<Nothing, QList<BrokerParam>> GET_SETTING{"GET_SETTING"};
// Both are read again first, for as long as he waits. The switch is written only when the server has taken all the
// conditions. A failure is told by the model.
inline constexpr Request<Edited<RecommendSetting>> SAVE_SETTING{"SAVE_SETTING", 50'000};
}  // namespace RecommendEvent

// Reads and writes the setting, which the server alone keeps.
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

  int saves_ = 0;  // the last one counts
  LineCalls line_;
};

}  // namespace velmora
