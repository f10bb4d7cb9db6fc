#pragma once

#include "screens/PagedList.h"
#include "screens/RequestMixin.h"
#include "zp/resumes/JobSeekerRows.h"

namespace velmora {

// The page of one tab of the résumé inbox. It loads its data itself, and keeps its rows while another tab is selected.
class InboxPage : public Panel {
 public:
  // Called when the page's tab was tapped, except for the tap that has created the page. The tab may have been selected
  // already.
  virtual void reselected() {}
  // Called each time the inbox comes to the front, even while another tab is selected.
  virtual void reGetResumeList() {}

 protected:
  InboxPage();
};

// A list of résumés, with a filter bar above it if it has filters.
class ResumeListPage : public InboxPage {
 protected:
  struct ScreeningComVo {
    ResumeCriterion criterion;
    QString title;
    const char* report;
  };
  struct Kind {
    ResumePageRequest firstPage, nextPages;
    QString empty;
    const char* callReport;
    const char* detailReport = nullptr;
    QList<ScreeningComVo> filters = {};
  };

  explicit ResumeListPage(const Kind& kind);

  // Called when a filter's option was chosen, before the list is loaded with it.
  virtual void screened(const ResumeOption& /*chosen*/) {}

  std::shared_ptr<PagedList<ZPResumeItemRenderer, ResumeFilter>> resumes;

 private:
  void addScreening(const QList<ScreeningComVo>& filters);
  void delLocalResume(const ZPResumePtr& deleted);
};

class ZPResumeListView : public ResumeListPage {
 public:
  ZPResumeListView();

 private:
  void screened(const ResumeOption& chosen) override;
};

class ZPResumeDownloadedView : public ResumeListPage {
 public:
  ZPResumeDownloadedView();
  void reGetResumeList() override;
};

class ZPResumeGroupView : public ResumeListPage {
 public:
  ZPResumeGroupView();

 private:
  void screened(const ResumeOption& chosen) override;
};

// Job seekers who have viewed the recruiter's phone number.
class ZPResumePhoneView : public InboxPage {
 public:
  ZPResumePhoneView();
};

// The recent chats, newest first.
class ZPResumeTalkView : public InboxPage {
 public:
  static constexpr char CONTROLLER[] = "zpResumeTalkController";

  ZPResumeTalkView();
  void reselected() override { reGetResumeList(); }
  void reGetResumeList() override;

 private:
  void show(const ListOf<RecentMessageListVo>& recent);

  const std::shared_ptr<ListOf<RecentMessageListVo>> talks_ = std::make_shared<ListOf<RecentMessageListVo>>();
  std::shared_ptr<Placeholder> placeholder_;
  // Whether the list lacks new messages, which have come while the list was scrolled down. The list is loaded again
  // when it is scrolled back to its top.
  bool isBehind_ = false;
};

}  // namespace velmora
