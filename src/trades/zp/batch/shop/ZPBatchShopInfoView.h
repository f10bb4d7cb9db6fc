#pragma once

#include "screens/ColumnScreen.h"
#include "screens/Keeping.h"
#include "screens/Unsaved.h"
#include "ui/component/TextInput.h"
#include "zp/company/ZPRecruitClientOPtionItem.h"
#include "zp/jobs/form/WorkPlaceFinder.h"

namespace velmora {

// A shop's name, phone and address, which become the recruiter's company. The phone is his own at first, and the
// address follows the device until he picks one. Saved, they lead to the jobs for that kind of shop or, for one who
// came from the settings, to the profile.
class ZPBatchShopInfoView : public Keeping<ColumnScreen> {
 public:
  ZPBatchShopInfoView(int type, std::optional<int> from);

  QString leaveQuestion() const override { return questionIf(written() != stored_); }

 private:
  QStringList unsaved() const override;
  bool isPicked() const { return !finder_; }
  void setPlace(const ZPWorkAreaVo& place);
  void pickPlace();
  QStringList written() const;
  void submit();
  void goOn();

  const int type_;
  const bool isFromSettings_;
  ZPWorkAreaVo place_;
  std::optional<WorkPlaceFinder> finder_;  // until he picks the place
  QStringList stored_;
  std::shared_ptr<TextInput> name_, phone_;
  std::shared_ptr<ZPRecruitClientOPtionItem> address_;
};

}  // namespace velmora
