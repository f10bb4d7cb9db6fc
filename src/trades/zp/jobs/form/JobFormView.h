#pragma once

#include "forms/builder/TemplateForm.h"
#include "model/ZPUserInfo.h"
#include "screens/Screen.h"
#include "zp/jobs/form/JobChecks.h"
#include "zp/jobs/form/JobFormEvents.h"

namespace velmora {

class BusyCover;

// The base of the two job forms: for a new job, and for editing a published one. The server's template defines the
// fields. Each input is written to `job` at once.
class JobFormView : public Screen {
 public:
  // While the form is loading, going back only removes its busy cover. Loading continues.
  void leave() final;

 protected:
  JobFormView(const QString& title, const QString& submitCaption, JobTemplet templet);

  // Called when the fields have been created. The derived class fills them and removes the busy cover.
  virtual void onBuilt() = 0;
  virtual void onSubmit() = 0;
  virtual void onFocusOut(const QString& /*field*/) {}
  virtual void chooseJobType();
  virtual void showPublishStation(const ZPWorkAreaVo& area);

  // Shows the job's values in all fields.
  void showJob();
  void showChoices();
  // Copies the texts from the input fields into the job without trimming them: blanks at their ends stay.
  void readFields();
  // Returns whether the job obeys all rules in `checks`. If not, tells the recruiter the first objection, and sends the
  // usage report `report`.
  bool passes(const JobChecks& checks, const char* report);
  void setJobType(const JobOptions& path);
  void showPrompt(const QString& text);

  void cover();
  void uncover();
  // Disables the form once the job is saved: it can neither be changed nor sent again.
  void lock();

  const std::shared_ptr<const ZPUserInfo> zpUserInfo;
  const bool namesCompany;  // the form asks for the company's name, because the recruiter has no company yet
  ZPPublishJobVO job;
  // The category and sub-category that the category's picker shows as selected; one or both may be missing.
  JobOptions jobTypeData;
  bool changeFlag = false;  // whether the recruiter has made changes that the server has not accepted yet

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
