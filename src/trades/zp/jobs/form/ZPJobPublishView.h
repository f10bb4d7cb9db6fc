#pragma once

#include "screens/Unsaved.h"
#include "zp/jobs/form/JobFormView.h"
#include "zp/jobs/form/WorkPlaceFinder.h"
#include "zp/jobs/lastinfo/ZPLastInfoManager.h"

namespace velmora {

// The form for a new job, filled in from the recruiter's draft or, without one, with the contact, benefits and place of
// the last job. If the draft or job names no place, the device's location is filled in. If the form closes without a
// question, for example at a logout, the input becomes the draft.
class ZPJobPublishView : public JobFormView {
 public:
  // `origin` is a PublishOrigin.
  explicit ZPJobPublishView(int origin);

  QString leaveQuestion() const override { return changeFlag ? KEEP_DRAFT : ""; }
  bool keepUnsaved() override;
  void askToLeave(const QString& question) override;
  void destory() override;

 private:
  void onBuilt() override;
  void onSubmit() override;
  void onFocusOut(const QString& field) override;
  void chooseJobType() override;
  void showPublishStation(const ZPWorkAreaVo& area) override;

  void prefill(const ZPPublishJobVO& last);
  void takePosition(const ZPWorkAreaVo& here);
  void saveDataToDrafts();

  const int fromFlag;
  const QString id_ = QString::number(Clock::instance().now());
  bool getJobTypeFlag = false;  // whether to use the category that the server suggests
  std::optional<WorkPlaceFinder> finder_;
  std::optional<ZPPublishJobVO> given_;  // the draft or job that was loaded, or the one published since
  bool isKept_ = false;                  // whether a draft was saved without asking
  const std::shared_ptr<ZPLastInfoManager> zpLastInfoManager_;
  const Subscription merchantGone_;
};

}  // namespace velmora
