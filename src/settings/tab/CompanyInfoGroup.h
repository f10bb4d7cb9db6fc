#pragma once

#include "settings/parts/SettingRow.h"
#include "settings/tab/SystemSettingModel.h"
#include "ui/component/BitmapImage.h"

namespace velmora {

// The top row of a recruiter's settings: the company's logo and name, and the recruiter's account.
class CompanyInfoGroup : public PressableStripe {
 public:
  explicit CompanyInfoGroup(std::function<void()> tapped);

  void show(const SettingsSummary::Company& company);

 private:
  std::shared_ptr<Label> addLine(const Style& style, double offMiddle);

  const std::shared_ptr<BitmapImage> companyLogoImage;
  const std::shared_ptr<Label> companyNameLabel, accountLabel;
};

}  // namespace velmora
