#pragma once

#include "model/UserInfo.h"
#include "model/VipUserInfo.h"
#include "model/ZPUserInfo.h"
#include "services/calls/PlainCalls.h"
#include "services/update/IUpdateManager.h"

namespace velmora {

// The merchant's data that the settings tab shows.
struct SettingsSummary {
  struct Company {
    QString name, account, logo;
  };

  QString identity;
  bool getsRecommendations = false;
  std::optional<Company> company;  // for recruiters only
};

namespace SystemSettingEvent {
inline constexpr ReadRequest<Nothing, SettingsSummary> GET_SUMMARY{"get_settings_summary"};
inline constexpr Event<> OPEN_COMPANY{"settings_open_company"};
inline constexpr Event<> CHECK_UPDATE{"settings_check_update"};
// Carries whether the invite campaign is on; false also if its configuration could not be loaded.
inline constexpr Event<bool> CAMPAIGN_LOADED{"invite_campaign_loaded"};
}  // namespace SystemSettingEvent

// Serves the settings tab, and loads the invite campaign's configuration each time that the tab is shown.
class SystemSettingModel : public AbstractLogicModel {
 public:
  SystemSettingModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;
  std::shared_ptr<IUpdateManager> updateManager;

  void showSystemSettingView();
  void showInvitations();
  void openCompany();
  void checkUpdate();

 private:
  SettingsSummary summary() const;
  void loadCampaign();
  bool takeCampaign(const QString& configuration);
  void compareWithStore() const;

  PlainCalls site_;
  QString newestIosVersion_;
};

}  // namespace velmora
