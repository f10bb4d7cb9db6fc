/*
 * Builds the pages of the résumé inbox. The three résumé pages share ResumeListPage, which loads
 * rows page by page, opens a tapped résumé and follows broadcast changes of read state, phone
 * number and deletion; each subclass supplies its requests, texts and reports in a Kind. The phone
 * page opens a chat or a résumé, depending on whether the viewer is anonymous. The chat page loads
 * its rows in one request, sorts them itself, and puts off reloading for new messages while it is
 * scrolled down.
 */
#include "zp/resumes/InboxPages.h"

#include "events/ChatListEvent.h"
#include "events/Reports.h"
#include "screens/Placeholder.h"
#include "zp/Reports.h"
#include "zp/jobs/list/SelectMenuButtonGroup.h"
#include "zp/parts/ZPCommunicationUtils.h"

namespace velmora {
namespace {

constexpr char NOTHING_GROUPED[] = "您没有已分组的简历哦";

void callOnTap(Element& rows, const char* report) {
  // The event bubbles, so one listener on the list serves the buttons in its rows. `report` is
  // kept as a bare pointer and must outlive the list, as a constant does. The cast relies on
  // CallEvent being the type sent under this name.
  rows.addEventListener(JobSeekerLines::MESSAGE_CALL_PHONE, [report](EventObject& call) {
    ZPReport::withKindField(report);
    ZPCommunicationUtils::telCall(static_cast<JobSeekerLines::CallEvent&>(call).data);
  });
}

// Makes a résumé from a phone record, that is, an entry about a job seeker who has viewed the recruiter's phone number.
// Leaves out `id` and `type`, which are those of the phone record.
ZPResumePtr JobseekerPhoneVoToResumeVo(const ZPResumeVo& seeker) {
  const auto resume = std::make_shared<ZPResumeVo>();
  resume->resumeID = seeker.resumeID;
  resume->name = seeker.name;
  resume->sex = seeker.sex;
  resume->age = seeker.age;
  resume->applyJob = seeker.applyJob;
  resume->educational = seeker.educational;
  resume->ruserId = seeker.ruserId;
  resume->Phone = seeker.Phone;
  resume->url = seeker.url;
  return resume;
}

}  // namespace

InboxPage::InboxPage() {
  fillParent();
}

// --- Résumés

ResumeListPage::ResumeListPage(const Kind& kind) {
  resumes = body->add<PagedList<ZPResumeItemRenderer, ResumeFilter>>(kind.firstPage, kind.nextPages,
                                                                     Paging{.pageSize = ZPResumeModel::PAGE_SIZE,
                                                                            .empty = kind.empty,
                                                                            .failed = RESUME_NETWORK_TROUBLE,
                                                                            .failedHint = RESUME_NETWORK_TROUBLE,
                                                                            .end = Paging::EMPTY_PAGE});
  // Copies the pointer to the report, because `kind` is a temporary of the subclass constructor
  // and is gone by the time of a tap. The report may be null, which is its default in Kind.
  resumes->onTap = [report = kind.detailReport](const ZPResumePtr& resume) {
    if (resume->isClose) return;
    Framework::getInstance().broadcast(ZPResumeListEvent::SET_READ, resume);
    Framework::getInstance().broadcast(ZPResumeEvent::SHOW_RESUME_INFO_EVENT, resume);
    if (report) ZPReport::withKind(report);
  };
  callOnTap(*resumes, kind.callReport);
  if (!kind.filters.isEmpty()) addScreening(kind.filters);

  hear(ZPResumeListEvent::GET_DEL_RESUME, [this](const ZPResumePtr& deleted) { delLocalResume(deleted); });
  hear(ZPResumeListEvent::READ_CHANGED, [this](const ZPResumePtr& changed) {
    // The sender may hold another object for the same row, so the flag is copied to the listed
    // record before the row is redrawn. It can change either way, as the event also comes when a
    // read mark is taken back.
    const ZPResumePtr listed = resumes->find(ZPResumeItemRenderer::idOf(*changed));
    if (listed) listed->isRead = changed->isRead;
    resumes->redraw(listed ? *listed : *changed);
  });
  hear(ZPResumeListEvent::PHONE_KNOWN, [this](const ZPResumePtr& known) {
    for (const ZPResumePtr& resume : resumes->records()) {
      // Compares resumeID alone and not the whole row id, so that with rows "7/1" and "7/2" the
      // phone number of résumé 7 reaches both.
      if (resume->resumeID != known->resumeID) continue;
      resume->Phone = known->Phone;
      resumes->redraw(*resume);
    }
  });
}

void ResumeListPage::addScreening(const QList<ScreeningComVo>& filters) {
  setBodyTop(ScreeningCom::btnHeight);
  const auto screeningCom = add<ScreeningCom>();
  const auto choices = Framework::getInstance().bean<ZPResumeFilterDatas>("zpResumeFilterDatas");
  choices->forgetHis();
  for (const ScreeningComVo& filter : filters) {
    // Captures a copy of `filter`, which refers to an entry of the constructor's argument, because
    // the menu uses it long after that argument is gone.
    const auto load = [=](const Reply<ResumeOptions>& reply) { choices->get(filter.criterion, reply); };
    load([](const auto&) {});  // load the options before the menu is opened
    screeningCom->addMenu({filter.title, load, [=, this](const ResumeOption& option) {
                             ZPReport::withKindField(filter.report);
                             // Comes before setFilter(), so that the right text for an empty list
                             // is in place when the filtered rows arrive. The new filter starts
                             // from the present one and replaces a single criterion: choosing a
                             // job and then an age asks for both.
                             screened(option);
                             ResumeFilter chosen = resumes->filter();
                             chosen[filter.criterion] = option.id;
                             resumes->setFilter(chosen);
                           }});
  }
}

// Removes one row of the deleted résumé: the one that the recruiter has opened, or else the first. A résumé that was
// sent for several jobs has several rows.
void ResumeListPage::delLocalResume(const ZPResumePtr& deleted) {
  // With rows "7/1" and "7/2", deleting "7/2" removes the second row, whereas "7/9" matches
  // neither and removes "7/1". The removal waits until the loop has ended, so that the records do
  // not change during the walk.
  ZPResumePtr listed = resumes->find(ZPResumeItemRenderer::idOf(*deleted));
  for (const ZPResumePtr& resume : resumes->records())
    if (!listed && resume->resumeID == deleted->resumeID) listed = resume;
  resumes->remove(ZPResumeItemRenderer::idOf(listed ? *listed : *deleted));
}

ZPResumeListView::ZPResumeListView()
    : ResumeListPage({.firstPage = ZPResumeListEvent::GET_RESUME_DATA,
                      .nextPages = ZPResumeListEvent::GET_MORE_RESUME,
                      .empty = "您还没有收到过应聘简历哦！",
                      .callReport = ReportLogData::ZPRESUMELIST_CALL,
                      .detailReport = ZPReportLogData::ZPCLICK_APPLY_DETAIL,
                      .filters = {{ResumeCriterion::JOB, "职位", ReportLogData::ZPRESUMELIST_SCREENING_JOB},
                                  {ResumeCriterion::EXPERIENCE, "经验", ReportLogData::ZPRESUMELIST_SCREENING_EXP},
                                  {ResumeCriterion::EDUCATION, "学历", ReportLogData::ZPRESUMELIST_SCREENING_EDU},
                                  {ResumeCriterion::AGE, "年龄", ReportLogData::ZPRESUMELIST_SCREENING_AGE}}}) {}

void ZPResumeListView::screened(const ResumeOption&) {
  resumes->setEmptyText("没有满足条件的应聘简历，换个条件试下吧！");
}

ZPResumeDownloadedView::ZPResumeDownloadedView()
    : ResumeListPage({.firstPage = ZPResumeDownloadedEvent::GET_DOWNLOEDED_DATA,
                      .nextPages = ZPResumeDownloadedEvent::GET_MORE_DATA,
                      .empty = "您还没有下载过简历哦，去搜索心仪的简历吧！",
                      .callReport = ReportLogData::ZPRESUMEDOWNLOAD_CALL,
                      .detailReport = ZPReportLogData::ZPCLICK_DOWNLOAD_DETAIL}) {
  hear(ZPResumeEvent::RESUME_DOWNLOAD_COMPLETE_EVENT, [this] { resumes->refreshAtTop(); });
}

// Reads the list anew, but not while it is scrolled down: the recruiter finds it at the same place again.
void ZPResumeDownloadedView::reGetResumeList() {
  if (resumes->list->list->scrollPosition() <= 0) resumes->refresh();
}

ZPResumeGroupView::ZPResumeGroupView()
    : ResumeListPage({.firstPage = ZPResumeGroupEvent::GET_RESUME_DATA,
                      .nextPages = ZPResumeGroupEvent::GET_MORE_DATA,
                      .empty = NOTHING_GROUPED,
                      .callReport = ReportLogData::ZPRESUMEGROUP_CALL,
                      .detailReport = ZPReportLogData::ZPCLICK_GROUP_DETAIL,
                      .filters = {{ResumeCriterion::GROUP, "分组", ReportLogData::ZPRESUMEGROUP_SCREENING_GROUP}}}) {}

// The ANY option brings back the text for having no grouped résumés at all; other options get a
// text about the chosen group.
void ZPResumeGroupView::screened(const ResumeOption& chosen) {
  resumes->setEmptyText(chosen.label == ResumeOption::ANY ? NOTHING_GROUPED : "该分组下暂无简历");
}

// --- Phone records

ZPResumePhoneView::ZPResumePhoneView() {
  const auto records = body->add<PagedList<ZPJobseekerPhoneRenderer>>(
      ZPJobseekerPhoneEvent::GET_DOWNLOEDED_DATA, ZPJobseekerPhoneEvent::GET_MORE_DATA,
      Paging{.empty = "暂无求职者查看过您的联系电话", .failed = RESUME_NETWORK_TROUBLE, .end = Paging::EMPTY_PAGE});
  records->onTap = [this](const std::shared_ptr<ZPJobseekerPhoneVo>& record) {
    ZPReport::withKind(ZPReportLogData::ZPCLICK_PHONE_DETAIL);
    const ZPResumeVo& seeker = *record->seeker;
    // An anonymous viewer is contacted by chat, using ruserId and the job. For the others a résumé
    // is opened without SET_READ, since that event needs the résumé's own `id` and the one at hand
    // belongs to the phone record.
    if (record->isAnonymous())
      ask(ZPJobseekerPhoneEvent::TO_CHAT_VIEW_FROM_RECENT_MESSAGE, {seeker.ruserId, seeker.applyJob}, Cover::BUSY)
          .orSay(RESUME_NETWORK_TROUBLE);
    else
      Framework::getInstance().broadcast(ZPResumeEvent::SHOW_RESUME_INFO_EVENT, JobseekerPhoneVoToResumeVo(seeker));
  };
  callOnTap(*records, ReportLogData::ZPRESUMELIST_CALL);
  // A tap on the call button does not reach the row, so onTap does not run; this second listener
  // sends the same detail report for calls.
  records->addEventListener(JobSeekerLines::MESSAGE_CALL_PHONE,
                            [](EventObject&) { ZPReport::withKind(ZPReportLogData::ZPCLICK_PHONE_DETAIL); });
}

// --- Chats

ZPResumeTalkView::ZPResumeTalkView() {
  setControllerId(CONTROLLER);
  const auto list = body->add<List>();
  list->fillParent();
  list->setRenderer<ZPJobseekerChatRenderer>();
  list->setItems(talks_);
  list->addEventListener(ListBase::ITEM_CLICK, [this](EventObject& tap) {
    ZPReport::withKind(ZPReportLogData::ZPCLICK_TALK_DETAIL);
    ask(ChatListEvent::TO_CHAT_VIEW_FROM_RECENT_MESSAGE, talks_->at(static_cast<IndexChangeEvent&>(tap).newIndex))
        .orSay(RESUME_NETWORK_TROUBLE);
  });
  placeholder_ = body->add<Placeholder>([this] { reGetResumeList(); });
  // The scroll position is tested first, so that the flag is cleared only when a reload follows.
  // Five messages that arrive while the list is scrolled down thus cause one reload, at the top.
  // The list is captured by reference because it keeps this callback itself, and a shared pointer
  // to it would form a cycle.
  const auto catchUp = [this, &list = *list] {
    if (list.scrollPosition() <= 0 && std::exchange(isBehind_, false)) reGetResumeList();
  };
  list->addEventListener(ListBase::SCROLL, [catchUp](EventObject&) { catchUp(); });
  hear(ChatListEvent::RECEIVE_ZP_NEW_MESSAGE, [this, catchUp](const auto&) {
    isBehind_ = true;
    catchUp();
  });
  // Stands last because show() needs placeholder_.
  reGetResumeList();
}

void ZPResumeTalkView::reGetResumeList() {
  ask(ChatListEvent::INIT_ZHAOPIN_LIST_DATA, {}, Cover::NONE,
      [this](const std::shared_ptr<ListOf<RecentMessageListVo>>& recent) { show(*recent); })
      .orSay(RESUME_NETWORK_TROUBLE);
}

void ZPResumeTalkView::show(const ListOf<RecentMessageListVo>& recent) {
  auto talks = recent.toVector();
  // Other kinds of rows are dropped first, so that a reply with nothing else brings up the
  // placeholder. The sort is stable: times 5, 9, 5 become 9, 5, 5, and the two equal ones keep the
  // order in which they were received.
  std::erase_if(talks, [](const auto& row) { return row->type != RecentMessageType::RECENT_MESSAGE_CHATMESSAGE; });
  std::ranges::stable_sort(talks, std::greater(), [](const auto& talk) { return talk->time; });
  talks_->setItems(talks);
  talks.empty() ? placeholder_->showReason("暂无求职者与您在线交谈") : placeholder_->hide();
}

}  // namespace velmora
