#pragma once

#include "screens/ColumnScreen.h"
#include "screens/Keeping.h"
#include "screens/Unsaved.h"
#include "ui/component/TextInput.h"
#include "zp/company/ZPRecruitClientOPtionItem.h"
#include "zp/jobs/JobRecords.h"

namespace velmora {

// A shop's name, phone and address, which become the recruiter's company. The phone is his own at first, and the
// address follows the device until he picks one. Saved, they lead to the jobs for that kind of shop or, for one who
// came from the settings, to the profile.
class ZPBatchShopInfoView : public Keeping<ColumnScreen> {
 public:
  ZPBatchShopInfoView(int type, std::optional<int> from);

  QString leaveQuestion() const override { return questionIf(written() != stored_); }

 protected:
  void creationComplete() override;

 private:
  QStringList unsaved() const override;
  void followDevice();
  void onLocated(EventObject&) { followDevice(); }
  void pickPlace();
  QStringList written() const;
  void submit();
  void goOn();

  const int type_;
  const bool isFromSettings_;
  ZPWorkAreaVo place_;
  bool isPicked_ = false;
  QStringList stored_;
  std::shared_ptr<TextInput> name_, phone_;
  std::shared_ptr<ZPRecruitClientOPtionItem> address_;
};

}  // namespace velmora
