#pragma once

#include "forms/builder/TemplateForm.h"
#include "model/ZPUserInfo.h"
#include "screens/Screen.h"
#include "zp/jobs/form/JobChecks.h"
#include "zp/jobs/form/JobFormEvents.h"

namespace velmora {

class BusyCover;

// What the form of a new job and that of a published one have in common. The fields are the server's template; each
// change of theirs goes into `job` at once.
class JobFormView : public Screen {
 public:
  // While the form is covered, the first back takes the cover away, and what it waits for goes on.
  void leave() final;

 protected:
  JobFormView(const QString& title, const QString& submitCaption, JobTemplet templet);

  // The fields are there, still covered.
  virtual void onBuilt() = 0;
  virtual void onSubmit() = 0;
  virtual void onFocusOut(const QString& /*field*/) {}
  virtual void chooseJobType();
  virtual void showPublishStation(const ZPWorkAreaVo& area);

  // Every field shows the job.
  void showJob();
  void showChoices();
  // What stands in the fields goes into the job as it is, with the blanks around it.
  void readFields();
  // False at the first that fails, with its hint and this report.
  bool passes(const JobChecks& checks, const char* report);
  void setJobType(const JobOptions& path);
  void showPrompt(const QString& text);

  void cover();
  void uncover();
  // Once the job is taken, it can neither be changed nor sent again.
  void lock();

  const std::shared_ptr<const ZPUserInfo> zpUserInfo;
  const bool namesCompany;  // the recruiter has no company yet
  ZPPublishJobVO job;
  JobOptions jobTypeData;   // what the picker of the categories marks
  bool changeFlag = false;  // by the recruiter

 private:
  struct Picked;
  static const Picked PICKED[];

  void build(const FormTemplate& templet);
  FormPart* field(const QString& id) const;
  void show(const char* id, const QString& text);
  void onTyped(const FormPart& input);
  void onTap(const QString& id);
  void choose(const Picked& picked);
  void showPublishSelected(const Picked& picked, const JobOptions& former, const JobOptions& chosen);

  const std::shared_ptr<VGroup> page_ = std::make_shared<VGroup>();
  const std::shared_ptr<Label> prompt_ = page_->add<Label>();
  const std::shared_ptr<TemplateForm> templetGroup_ = page_->add<TemplateForm>();
  std::shared_ptr<Group> submitBar_;
  std::shared_ptr<BusyCover> cover_;
};

}  // namespace velmora
