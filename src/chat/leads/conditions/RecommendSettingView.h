#pragma once

#include "chat/leads/conditions/RecommendSettingManager.h"
#include "chat/leads/conditions/SetConditionsComponent.h"
#include "screens/Screen.h"

namespace velmora {

struct DualSpinnerVO;

// The screen on which a broker sets whether to receive recommended customers, for which business area, and at which
// prices.
class RecommendSettingView : public Screen {
 public:
  RecommendSettingView();

  QString leaveQuestion() const override;
  void askToLeave(const QString& question) override;

 private:
  void addNote(const QString& text);
  void showSwitch(bool isOn);
  void showConditions(const QList<BrokerParam>& conditions);
  void pickArea();
  void takeArea(const DualSpinnerVO& picked);
  void save();
  RecommendSetting written() const;

  const std::shared_ptr<VGroup> page_;
  std::shared_ptr<ToggleSwitch> recommendSwitch_;
  std::shared_ptr<Label> businessArea_;
  std::vector<std::shared_ptr<SetConditionsComponent>> rows_;
  int cityId_ = 0;
  std::optional<int> districtId_, zoneId_;  // nullopt until the broker has picked them
  bool changed_ = false;                    // whether anything but the main switch was edited
  Edited<RecommendSetting> setting_;
};

}  // namespace velmora
