#pragma once

#include "settings/parts/SettingsScreen.h"
#include "settings/tab/CompanyInfoGroup.h"

namespace velmora {

// The last tab of the main screen: a row for each of the settings' screens, and the button that logs out.
class SystemSettingView : public SettingsScreen {
 public:
  static constexpr char CONTROLLER[] = "systemSettingViewController";

  SystemSettingView();

 private:
  void addPreferences();
  void addAppRows();
  void addCampaigns();
  void refresh();

  std::shared_ptr<CompanyInfoGroup> clientInfoGroup;
  std::shared_ptr<Label> selectText;
  std::shared_ptr<SettingRow> recommendSettingBtn, inviteBtn;
};

}  // namespace velmora
