#pragma once

#include "screens/ColumnScreen.h"
#include "ui/component/CheckBox.h"
#include "zp/company/Company.h"
#include "zp/jobs/pickers/OptionTiles.h"

namespace velmora {

// Picks the company's benefits, and whether all its jobs get them. The save button appears when the list is loaded.
class ZPRecruitClientOptionWelfareView : public ColumnScreen {
 public:
  ZPRecruitClientOptionWelfareView(const CompanyWelfare& current, OnCompanyWelfare chosen);

 private:
  void show(const JobOptions& benefits, const CompanyWelfare& current);
  void onSynButton();
  void save();

  std::shared_ptr<OptionTiles> listInfo;
  std::shared_ptr<CheckBox> synButton;
  const OnCompanyWelfare chosen_;
};

}  // namespace velmora
