/*
 * Shows the recruiter's jobs in pages and turns taps in a job's menu into requests. Each page that
 * arrives goes to onPage, which reopens the selected job's menu and scrolls back after a reload.
 * Menu clicks arrive as events and are carried out by act(). The reload listener, setFilter() and
 * updateData() prepare the fields that onPage reads, so they must set them before they start a new
 * read.
 */
#include "zp/jobs/list/ZPJobListView.h"

#include "events/Reports.h"
#include "model/ZPUserInfo.h"
#include "ui/alerts/AlertView.h"
#include "ui/component/ViewNavigator.h"
#include "utils/ReportLog.h"
#include "zp/Reports.h"

namespace velmora {
namespace {

constexpr char JOBS_FAILED[] = "网络不稳定，请稍后再试", NO_JOBS[] = "暂无职位，点右上角“发布”招人吧";

}  // namespace

ZPJobListView::ZPJobListView() : Screen("职位管理") {
  addList();
  selectMenuGroup = body->add<SelectMenuButtonGroup>();
  // The gate is created first, as an argument, and so lies below the view for the ready-made jobs.
  // Both are added after the list and the filter bar, which the gate's cover has to block.
  jobListView = body->add<ZPQuickJobListView>(body->add<PublishGate>(PublishOrigin::JOB_LIST));
  addAction("发布", [this] { jobListView->check(ZPDeskEvent::SHOW_PUBLISH_VIEW_EVENT_JOB_LIST); });

  // The menus are added when the job states arrive. If that request fails, the bar stays without
  // menus, but the list works without them.
  ask(ZPJobEvent::LOAD_JOB_TYPE_TAB, {}, Cover::NONE, [this](const ResumeOptions& states) {
    addMenus(states);
  }).orSay(JOBS_FAILED);
  hear(ZPJobEvent::JOB_CHANGED, [this] {
    // Takes the larger value because another change may come while the list is still on its way
    // back. With a target of 900 and a list that has got to 300 so far, the target stays 900.
    lastPosition_ = std::max(lastPosition_, jobList->list->list->scrollPosition());
    // Without this, the first page after the reload could find the list above the old mark, and
    // onPage would take that for scrolling up by the recruiter.
    reached_ = 0;
    jobList->reload();
  });
  hear(ZPJobEvent::UPDATA_PUBLISH_LIST_DATA, [this] { updateData(); });
}

void ZPJobListView::leave() {
  ViewNavigator::instance().popToFirstView(closingMotion);
}

// --- List and filter

void ZPJobListView::addList() {
  const auto area = body->add<Group>();
  area->fillBetween(SelectMenuButtonGroup::menuHeight, 0);
  jobList = area->add<PagedList<ZPJobListExtItemRenderer, JobFilter>>(
      ZPJobEvent::LOAD_JOB_LIST_DATA, ZPJobEvent::JOB_LIST_LOAD_MORE,
      Paging{.empty = NO_JOBS, .failed = JOBS_FAILED, .end = Paging::EMPTY_PAGE});
  jobList->onPage = [this](const Page<ZPJobDataVo>& page) {
    // The selected job is a new record after the list was read anew. Keep its menu open.
    const JobPointer again = selected_ ? jobList->find(selected_->jobid) : nullptr;
    // std::exchange stores the new record and yields the old one, whose menu state is passed on.
    // If the job is not found, selected_ keeps the old record, so a later page can still match its
    // id.
    if (again && again != selected_) showMenu(*again, std::exchange(selected_, again)->isShowMenu);
    // The first page uses up the flag even if it is empty, so pages loaded later do not open a
    // menu by themselves.
    if (std::exchange(opensFirstRow_, false) && !page.rows.empty()) showMenu(*(selected_ = page.rows.front()), true);
    if (lastPosition_ <= 0) return;
    // Scroll back to the former position. If the list is still too short, scrolling to its end loads the next page,
    // which calls this function again.
    List& rows = *jobList->list->list;
    if (rows.scrollPosition() < reached_) return void(lastPosition_ = 0);  // the recruiter has scrolled up
    // With a target of 2000 and rows for 800, the list stops at 800 and reached_ becomes 800. The
    // next page may allow 1500, and the one after it 2000, which ends the return. An empty page
    // ends it too, because no more rows will follow.
    rows.scrollTo(lastPosition_);
    reached_ = rows.scrollPosition();
    if (reached_ >= lastPosition_ || page.rows.empty()) lastPosition_ = 0;
  };
  jobList->onTap = [this](const JobPointer& job) { select(job); };
  jobList->addEventListener(ZPObjectEvent::JOB_ITEM_MENU_CLICK, [this](EventObject& event) {
    const auto& click = static_cast<ZPObjectEvent&>(event);
    act(click.action, click.jobItemData);
  });
}

// The captions are swapped: the menu "职位类型" (type) filters by jobclass, and "职位类别" (class) by jobtype.
void ZPJobListView::addMenus(const ResumeOptions& states) {
  const auto add = [this](const char* label, const ResumeOptions& options, std::optional<int> JobFilter::*field,
                          const char* reportKey) -> FilterButton& {
    const auto setFilterTo = [=, this](const ResumeOption& option) {
      ReportLog::report(reportKey);
      // Starts from the present filter and replaces one field, so the choices in the different
      // menus add up.
      JobFilter filter = jobList->filter();
      filter.*field = int(option.id);
      setFilter(filter);
    };
    // The options are already known, so the menu gets them at once from the lambda's copy.
    return selectMenuGroup->addMenu({label, [options](const auto& reply) { reply(options); }, setFilterTo});
  };
  const auto zpUserInfo = Framework::getInstance().bean<ZPUserInfo>("zpUserInfo");
  // Recruiters without VIP status get no menu for jobclass, so that filter stays unset for them.
  // The status is read once, when the menus are created.
  if (zpUserInfo->isVip())
    add("职位类型", {{JobFilter::ANY, "不限"}, {ZPJobDataVo::USUAL, "普通"}, {ZPJobDataVo::PREMIUM, "精品"}},
        &JobFilter::jobclass, ReportLogData::ZP_JOB_LIST_TAB_JOB_TYPE);
  add("职位类别", {{ZPUserJobType::FULLTIME_JOB, "全职"}, {ZPUserJobType::PARTTIME_JOB, "兼职"}}, &JobFilter::jobtype,
      ReportLogData::ZP_JOB_LIST_TAB_JOB_CLASS)
      .setLabel(zpUserInfo->jobType == ZPUserJobType::FULLTIME_JOB ? "全职" : "兼职");
  add("职位状态", states, &JobFilter::jobstate, ReportLogData::ZP_JOB_LIST_TAB_JOB_STATE);
}

void ZPJobListView::setFilter(const JobFilter& filter) {
  // An open filter that finds nothing means that there are no jobs, so the text invites to publish
  // one. Otherwise it suggests other conditions.
  jobList->setEmptyText(filter.isOpen() ? NO_JOBS : "没有满足条件的职位，换个条件试下吧！");
  // A position in the former list means nothing in the newly filtered one, and onPage would scroll
  // to it.
  lastPosition_ = 0;
  jobList->setFilter(filter);
}

void ZPJobListView::updateData() {
  // Set before setFilter(), which starts the read whose first page uses the flag.
  opensFirstRow_ = true;
  selectMenuGroup->reset();
  setFilter({});
}

// --- Menu of a row

void ZPJobListView::select(const JobPointer& job) {
  // Keeps at most one menu open. A tap on A opens A, a tap on B closes A and opens B, and a second
  // tap on B skips this block and just closes B. Comparing pointers works because onPage puts the
  // new record into selected_ after a reload.
  if (const JobPointer former = std::exchange(selected_, job); former != job) {
    ZPReport::withKindField(ReportLogData::ZP_JOB_OPEN_MENU);
    if (former) showMenu(*former, false);
  }
  showMenu(*job, !job->isShowMenu);
  // An opened menu makes the row taller, so its end may lie outside the visible part.
  List& rows = *jobList->list->list;
  rows.ensureIndexIsVisible(rows.selectedIndex());
}

void ZPJobListView::showMenu(ZPJobDataVo& job, bool open) {
  job.isShowMenu = open;
  jobList->redraw(job);
}

void ZPJobListView::act(JobAction action, const JobPointer& job) {
  using namespace ZPJobEvent;
  // Closes the menu whatever the action is. DEMOTE, CLOSE and RECOVER then ask for confirmation
  // first, and their lambdas copy `named` because the answer comes later.
  showMenu(*job, false);
  const JobRef named{job->jobid, job->jobtitle};
  switch (action) {
    case JobAction::RESUMES:
      // This request does not lead to JOB_CHANGED, so the count is cleared in the record here and
      // not by a reload.
      job->unreadnum = 0;
      ask(CANDIDATES_RESUME, job);
      return;
    case JobAction::LOOK:
      ReportLog::report(ReportLogData::ZP_LOOK_JOB_PAGE);
      return Framework::getInstance().broadcast(LOOK_JOB_PAGE, job->joburl);
    case JobAction::REFRESH:
      return void(ask(UPDATE_JOB_ITEM, named, Cover::NONE));
    case JobAction::PROMOTE:
      return void(ask(SET_JOB_JING_PIN, named, Cover::NONE));
    case JobAction::DEMOTE:
      return void(AlertView::ask("当天设置的职位，若下架，只能在第二天设置。确定下架本条精品信息吗？",
                                 bound([=, this] { ask(DELETE_JOB_JING_PIN, named); })));
    case JobAction::CLOSE:
      return void(AlertView::ask("您确定关闭这条招聘信息吗？",
                                 bound([=, this] { ask(CLOSE_JOB_ITEM, named, Cover::NONE).withoutSuccessHint(); })));
    case JobAction::RECOVER:
      return void(AlertView::ask("您确定恢复这条招聘信息吗？", bound([=, this] { ask(OPEN_JOB_ITEM, named); })));
    case JobAction::EDIT:
      return edit(*job);
    case JobAction::SHARE:
      return share(job);
  }
}

void ZPJobListView::edit(const ZPJobDataVo& job) {
  // The form needs the full details, so they are fetched before it opens. The answer's lambda
  // captures nothing and does not depend on the job's record, which a reload may replace
  // meanwhile.
  ask(ZPJobEvent::MODIFY_JOB, job.jobid, Cover::BUSY, [](const ZPPublishJobVO& details) {
    Framework::getInstance().broadcast(ZPJobEvent::SHOW_PUBLISH_EDIT_VIEW_EVENT, details);
    ZPReport::withKind(ReportLogData::SHOW_REVISE_JOBPUBLISHVIEW);
  }).orSay(JOBS_FAILED);
}

void ZPJobListView::share(const JobPointer& job) {
  // The model's stored mark affects only records parsed later, so those already loaded are updated
  // here.
  for (const JobPointer& each : jobList->records()) each->firstShare = false;
  ask(ZPJobEvent::ZP_SHARE, job);
}

}  // namespace velmora
