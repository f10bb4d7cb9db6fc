/*
 * Builds a job form from a template and keeps the job in step with what the recruiter types or
 * picks. The constructor covers the screen and asks for the template; build() then creates the
 * fields, connects their events and hands over to the derived class through onBuilt(). Typed text
 * goes straight into the job, while a tap opens a picker whose callback stores the choice and
 * refreshes the fields. Both paths set changeFlag if a value differs from the former one. Before
 * sending, a derived class can run its checks through passes().
 */
#include "zp/jobs/form/JobFormView.h"

#include "runtime/Scroller.h"
#include "runtime/Stage.h"
#include "screens/BusyCover.h"
#include "ui/alerts/Hints.h"
#include "ui/styles/LabelStyles.h"
#include "zp/Reports.h"
#include "zp/jobs/form/JobValues.h"
#include "zp/jobs/templet/JobWidgets.h"
#include "zp/parts/CommonPickers.h"
#include "zp/parts/SubmitBar.h"

namespace velmora {
namespace {

constexpr char NO_TEMPLET[] = "模版加载失败，请返回重试";
constexpr QRgb JOB_FORM_GROUND = 0xF5F1EB;
constexpr double JOB_FORM_AIR = 20;

// Pairs each input field with the job's member that holds its text. showJob(), onTyped() and
// readFields() all go through this table, so a new typed field needs just one more row.
constexpr std::pair<const char*, QString ZPPublishJobVO::*> TYPED_FIELDS[] = {
    {JobField::NAME, &ZPPublishJobVO::jobname},          {JobField::HEAD_COUNT, &ZPPublishJobVO::personnumber},
    {JobField::INFO, &ZPPublishJobVO::jobcontent},       {JobField::COMPANY, &ZPPublishJobVO::companyname},
    {JobField::CONTACT, &ZPPublishJobVO::contactperson}, {JobField::PHONE, &ZPPublishJobVO::phone},
};

}  // namespace

// A field whose value comes from a list.
struct JobFormView::Picked {
  const char* field;
  const Event<ZPPublishItemSelectedVO, OnJobOptions>& picker;
  const char* type;
  // Ids and names are parallel lists joined by "|", so both must be written together.
  QString ZPPublishJobVO::*ids;
  QString ZPPublishJobVO::*names;
};

// The category and the place are absent because their callbacks do more than store ids and names;
// onTap() handles them separately.
const JobFormView::Picked JobFormView::PICKED[] = {
    {JobField::SALARY, ZPJobEvent::SHOW_PUBLISH_LIST_VIEW, JobOptionType::SALARY, &ZPPublishJobVO::salid,
     &ZPPublishJobVO::salstring},
    {JobField::EDUCATION, ZPJobEvent::SHOW_PUBLISH_LIST_VIEW, JobOptionType::EDUCATION, &ZPPublishJobVO::eduid,
     &ZPPublishJobVO::edu},
    {JobField::EXPERIENCE, ZPJobEvent::SHOW_PUBLISH_LIST_VIEW, JobOptionType::EXPERIENCE, &ZPPublishJobVO::experienceid,
     &ZPPublishJobVO::experience},
    {JobField::WELFARE, ZPJobEvent::GET_PUBLISH_MULTIPLE_LIST_DATA, JobOptionType::WELFARE, &ZPPublishJobVO::welfareid,
     &ZPPublishJobVO::welfarestring},
};

JobFormView::JobFormView(const QString& title, const QString& submitCaption, JobTemplet templet)
    : Screen(title),
      zpUserInfo(Framework::getInstance().bean<ZPUserInfo>("zpUserInfo")),
      namesCompany(!zpUserInfo->createqy) {
  body->setBackgroundColor(JOB_FORM_GROUND);
  const auto scroller = body->add<Scroller>();
  scroller->fillBetween(0, SubmitBar::HEIGHT);
  scroller->setViewport(page_);
  page_->setGap(JOB_FORM_AIR);
  page_->setPadding(0, JOB_FORM_AIR);
  prompt_->setStyle(styles::GrayLabel_28_center_wrap);
  prompt_->setPercentWidth(100);
  prompt_->setShown(false);
  templetGroup_->setGap(0);
  submitBar_ = body->add<SubmitBar>(submitCaption, [this] { onSubmit(); });
  // Stays hidden until build() has created the fields, so that nothing can be sent if the template
  // fails to load.
  submitBar_->setVisible(false);

  cover();
  // Cover::NONE, because the form has put up its own cover, which has to stay until the derived
  // class has filled the fields.
  ask(ZPJobEvent::GET_TEMPLET, templet, Cover::NONE, [this](const FormTemplate& found) {
    build(found);
  }).orElse([this](const Failure&) {
    uncover();
    showPrompt(NO_TEMPLET);
    showWarning(NO_TEMPLET);
  });
}

void JobFormView::leave() {
  // The first call removes the cover and the screen stays open; a second call leaves it.
  if (cover_) return uncover();
  Screen::leave();
}

// --- Fields

void JobFormView::build(const FormTemplate& templet) {
  // This cannot fail: PublishManager rejects templates that a form cannot be built from.
  std::ignore = templetGroup_->build(templet, jobWidgets());
  templetGroup_->onEvent = [this](FormPart& part, const QString&, const EventObject& event) {
    const QString type = event.type();
    if (type == EventObject::CHANGE) onTyped(part);
    if (type == TouchEvent::CLICK) onTap(part.id);
    if (type == Stage::FOCUS_OUT) onFocusOut(part.id);
  };
  // The group is hidden rather than removed, so the form still has its fields.
  if (FormPart* const company = field(JobField::COMPANY_GROUP)) company->element().setShown(namesCompany);
  submitBar_->setVisible(true);
  // The prompt may still say that the template could not be loaded.
  prompt_->setShown(false);
  // Must come last: the derived class fills the fields, which have to exist by then.
  onBuilt();
}

// Returns null if the template has no field with this id. Callers must expect that, because the
// template decides which fields exist.
FormPart* JobFormView::field(const QString& id) const {
  const auto& parts = templetGroup_->parts();
  const auto found = std::ranges::find(parts, id, &FormPart::id);
  return found == parts.end() ? nullptr : found->get();
}

void JobFormView::show(const char* id, const QString& text) {
  if (FormPart* const part = field(id)) part->setProperty("text", text);
}

void JobFormView::showJob() {
  for (const auto& [id, text] : TYPED_FIELDS) show(id, job.*text);
  showChoices();
}

void JobFormView::showChoices() {
  show(JobField::SALARY, monthlySalary(job.salstring));
  show(JobField::EDUCATION, job.edu);
  show(JobField::EXPERIENCE, job.experience);
  // The stored "a|b" is shown as "a/b"; empty parts are dropped.
  show(JobField::WELFARE, job.welfarestring.split('|', Qt::SkipEmptyParts).join('/'));
  show(JobField::STATION, job.address);
  show(JobField::TYPE, job.jobtype);
}

void JobFormView::showPrompt(const QString& text) {
  prompt_->setText(text);
  prompt_->setShown(true);
}

void JobFormView::onTyped(const FormPart& input) {
  // The description keeps its blanks and line breaks at the ends. Other texts are trimmed, so a
  // blank typed after a name does not count as a change.
  const QString typed = input.id == JobField::INFO ? input.property("text") : input.property("text").trimmed();
  for (const auto& [id, text] : TYPED_FIELDS)
    if (input.id == id) changeFlag |= std::exchange(job.*text, typed) != typed;
}

// Leaves changeFlag as it is. If the form lacks a field, the job keeps its former value.
void JobFormView::readFields() {
  for (const auto& [id, text] : TYPED_FIELDS)
    if (const FormPart* const input = field(id)) job.*text = input->property("text");
}

// --- Pickers

void JobFormView::onTap(const QString& id) {
  if (id == JobField::TYPE) chooseJobType();
  if (id == JobField::STATION)
    Framework::getInstance().broadcast(ZPJobEvent::SHOW_WORK_AREA_VIEW, JobValues::areaOf(job),
                                       bound([this](const ZPWorkAreaVo& area) { showPublishStation(area); }));
  for (const Picked& picked : PICKED)
    if (id == picked.field) choose(picked);
}

void JobFormView::choose(const Picked& picked) {
  const JobOptions former = JobValues::optionsOf(job.*picked.ids, job.*picked.names);
  // `former` is copied because the callback runs after this method has returned. `picked` can be
  // captured by reference because it is an element of the static table PICKED.
  const auto take = [=, this, &picked](const JobOptions& chosen) { showPublishSelected(picked, former, chosen); };
  Framework::getInstance().broadcast(picked.picker, ZPPublishItemSelectedVO{picked.type, former}, bound(take));
}

void JobFormView::showPublishSelected(const Picked& picked, const JobOptions& former, const JobOptions& chosen) {
  // Compares the ids in order, so confirming the same choice changes nothing, even if the names
  // differ.
  if (std::ranges::equal(chosen, former, {}, &ZPJobListItemVO::id, &ZPJobListItemVO::id)) return;
  job.*picked.ids = JobValues::eachOf(chosen, &ZPJobListItemVO::id).join('|');
  job.*picked.names = JobValues::eachOf(chosen, &ZPJobListItemVO::content).join('|');
  changeFlag = true;
  showChoices();
}

void JobFormView::chooseJobType() {
  const auto take = [this](const JobOptions& path) {
    // setJobType() may leave the category as it was, so the flag depends on the id before and
    // after, not on the callback having run.
    const QString former = job.jobtypeid;
    setJobType(path);
    changeFlag |= job.jobtypeid != former;
  };
  Framework::getInstance().broadcast(ZPJobEvent::SHOW_PUBLISH_LIST_VIEW,
                                     ZPPublishItemSelectedVO{JobOptionType::JOB_TYPE, jobTypeData}, bound(take));
}

// Sets the job's category to the sub-category in `path`, if there is one: a main category alone is not enough.
void JobFormView::setJobType(const JobOptions& path) {
  constexpr int LEVELS = 2;
  // Kept even if the path is incomplete, so that the picker opens with it next time. The job then
  // retains its former category.
  jobTypeData = path;
  if (path.size() != LEVELS) return;
  job.jobtypeid = path.last().id;
  job.jobtype = path.last().content;
  showChoices();
}

void JobFormView::showPublishStation(const ZPWorkAreaVo& area) {
  // Must be read before setLocality() writes the new locality into the job. Likewise, the
  // addresses are compared before the new one is stored.
  const QString formerIds = job.displocalids;
  JobValues::setLocality(job, area);
  const bool isOther = job.displocalids != formerIds || job.address != area.address;
  changeFlag |= isOther;
  job.address = area.address;
  if (isOther) job.addressid.clear();  // it belongs to the former address
  showChoices();
}

// --- Sending

bool JobFormView::passes(const JobChecks& checks, const char* report) {
  // Stops at the first check that fails, so the recruiter sees one objection at a time. A check
  // passes if no rule is broken and its field, if it names one, exists in the form.
  for (const auto& [id, rules] : checks) {
    const auto broken = std::ranges::find(rules, false, &JobCheck::Rule::holds);
    if (broken == rules.end() && (!id || field(id))) continue;
    // If no rule is broken, the form lacks the field, and a general message takes the place of an
    // objection.
    showWarning(broken == rules.end() ? "数据校验发生异常啦，请返回重试" : broken->objection);
    ZPReport::withKind(report);
    return false;
  }
  return true;
}

void JobFormView::cover() {
  // Repeated calls keep the existing cover, so a single uncover() is enough.
  if (!cover_) cover_ = body->add<BusyCover>();
}

void JobFormView::uncover() {
  // cover_ becomes null before the cover is destroyed, so leave() no longer finds it and a second
  // call does nothing.
  if (cover_) std::exchange(cover_, nullptr)->destroy();
}

void JobFormView::lock() {
  // Covers the fields and the submit button, but not the rest of the screen.
  templetGroup_->mouseChildren = submitBar_->mouseChildren = false;
}

}  // namespace velmora
