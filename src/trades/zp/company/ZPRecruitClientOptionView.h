#pragma once

#include "screens/ColumnScreen.h"
#include "zp/company/Company.h"
#include "zp/company/ZPRecruitClientOPtionItem.h"

namespace velmora {

// The form for the company's profile. Each row opens a picker or, for the summary, a text field. The input is lost
// unless the profile is saved.
class ZPRecruitClientOptionView : public ColumnScreen {
 public:
  explicit ZPRecruitClientOptionView(const QString& companyName);

 private:
  using Row = std::shared_ptr<ZPRecruitClientOPtionItem>;

  void addRows();
  void show(const ZPCompanyInfo& company);
  void setClientSettingCompanySummary(const QString& summary);

  void pickType();
  void pickTrades();
  void pickFromList(const Request<Nothing, JobOptions>& list, const QString& title, const Row& row,
                    std::optional<QString> CompanyDraft::*id);
  void pickWelfare();
  void pickPlace();
  void showClientSettingCompanySummary();

  void save();

  CompanyDraft draft_;
  Edited<CompanyDraft> company_;
  Row companyTypeItem, companyTradeItem, companyPropertyItem, companyScopeItem, companyWelfareItem, companyAddressItem,
      companySummaryItem;
};

}  // namespace velmora
