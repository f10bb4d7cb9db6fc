#pragma once

#include "contacts/UserInfoManager.h"
#include "imsocket/user/BrokerItems.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Which customers the broker wants, and whether he wants any.
struct RecommendSetting {
  QList<SetBrokerParamReq> conditions;
  bool isOn;

  bool operator==(const RecommendSetting&) const = default;
};

namespace RecommendEvent {
inline constexpr ReadRequest<Nothing, bool> GET_SWITCH_STATE{"GET_SWITCH_STATE"};
inline constexpr ReadRequest<Nothing, QList<BrokerParam>> GET_SETTING{"GET_SETTING"};
// The switch is written only when the server has taken all the conditions. A failure is told by the model.
inline constexpr Request<RecommendSetting> SAVE_SETTING{"SAVE_SETTING"};
}  // namespace RecommendEvent

// Reads and writes the setting, which the server alone keeps.
class RecommendSettingManager : public AbstractLogicModel {
 public:
  std::shared_ptr<UserInfoManager> userInfoManager;

  RecommendSettingManager();

 private:
  void readSwitch(const Answer<bool>& answer);
  void readConditions(const Answer<QList<BrokerParam>>& answer);
  void save(const RecommendSetting& setting, const Answer<Nothing>& answer);
  void writeConditions(const QList<SetBrokerParamReq>& conditions, const Reply<Nothing>& reply);
  void writeSwitch(bool isOn, const Reply<Nothing>& reply);

  LineCalls line_;
};

}  // namespace velmora
