#pragma once

#include "screens/ColumnScreen.h"
#include "ui/component/CheckBox.h"
#include "zp/company/Company.h"
#include "zp/jobs/pickers/OptionTiles.h"

namespace velmora {

// The company's benefits, and the box that gives them to all its jobs. Nothing can be saved until they have come.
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
