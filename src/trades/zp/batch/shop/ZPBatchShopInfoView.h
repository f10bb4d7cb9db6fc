#pragma once

#include "screens/ColumnScreen.h"
#include "ui/component/TextInput.h"
#include "zp/company/ZPRecruitClientOPtionItem.h"
#include "zp/jobs/form/WorkPlaceFinder.h"

namespace velmora {

// The form for the name, phone and address of the recruiter's shop. After saving, it opens the list of jobs that suit
// this kind of shop. If the form was opened from the settings tab, it opens the company's profile instead.
class ZPBatchShopInfoView : public ColumnScreen {
 public:
  ZPBatchShopInfoView(int type, std::optional<int> from);

 private:
  void setPlace(const ZPWorkAreaVo& place);
  void pickPlace();
  void submit();
  void goOn();

  const int type_;
  const bool isFromSettings_;
  ZPWorkAreaVo place_;
  std::optional<WorkPlaceFinder> finder_;  // locates the device; empty once the recruiter has picked a place
  std::shared_ptr<TextInput> name_, phone_;
  std::shared_ptr<ZPRecruitClientOPtionItem> address_;
};

}  // namespace velmora
