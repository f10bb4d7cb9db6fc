#pragma once

#include "zp/jobs/form/JobFormView.h"

namespace velmora {

// The form to change a job that is published already.
class ZPJobPublishEditView : public JobFormView {
 public:
  explicit ZPJobPublishEditView(const ZPPublishJobVO& published);

 private:
  void onBuilt() override;
  void readJob();
  void onSubmit() override;
  void chooseJobType() override;
  void showPublishStation(const ZPWorkAreaVo& area) override;
  QString leaveQuestion() const override { return changeFlag ? "数据已发生改变，确认离开吗？" : ""; }

  const QString companyName_;  // cannot be changed in this form
  Edited<ZPPublishJobVO> edited_;
  Timer closing_;
};

}  // namespace velmora
