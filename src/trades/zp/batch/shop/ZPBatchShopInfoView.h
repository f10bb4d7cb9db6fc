#pragma once

#include "screens/ColumnScreen.h"
#include "ui/component/TextInput.h"
#include "zp/company/ZPRecruitClientOPtionItem.h"
#include "zp/jobs/form/WorkPlaceFinder.h"

namespace velmora {

// A shop's name, phone and address, which become the recruiter's company. The phone is his own at first, and the
// address follows the device until he picks one. Saved, they lead to the jobs for that kind of shop or, for one who
// came from the settings, to the profile.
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
  std::optional<WorkPlaceFinder> finder_;  // until he picks the place
  std::shared_ptr<TextInput> name_, phone_;
  std::shared_ptr<ZPRecruitClientOPtionItem> address_;
};

}  // namespace velmora
