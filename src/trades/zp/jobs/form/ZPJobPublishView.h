#pragma once

#include "screens/Unsaved.h"
#include "zp/jobs/form/JobFormView.h"
#include "zp/jobs/form/WorkPlaceFinder.h"
#include "zp/jobs/lastinfo/ZPLastInfoManager.h"

namespace velmora {

// The form of a new job. It starts from the recruiter's draft or from his last job, and takes the place of work from
// the device where neither has one. When it is taken from him unasked, what he has typed becomes his draft.
class ZPJobPublishView : public JobFormView {
 public:
  // From this PublishOrigin.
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
  bool getJobTypeFlag = false;  // a category that the server suggests is still wanted
  std::optional<WorkPlaceFinder> finder_;
  std::optional<ZPPublishJobVO> given_;  // what the form began with
  bool isKept_ = false;                  // unasked
  const std::shared_ptr<ZPLastInfoManager> zpLastInfoManager_;
  const Subscription merchantGone_;
};

}  // namespace velmora
