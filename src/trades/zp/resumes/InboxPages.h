#pragma once

#include "screens/PagedList.h"
#include "screens/RequestMixin.h"
#include "zp/resumes/JobSeekerRows.h"

namespace velmora {

// What a tab of the inbox shows. It loads by itself, and keeps its rows while another tab is selected.
class InboxPage : public Panel {
 public:
  // Its tab was selected again.
  virtual void reselected() {}
  // The inbox is in front again.
  virtual void reGetResumeList() {}

 protected:
  InboxPage();
};

// A list of résumés, with a screening panel above it if it has filters.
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

  // Before the list is loaded with that choice.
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

// Those who have looked at the recruiter's phone number.
class ZPResumePhoneView : public InboxPage {
 public:
  ZPResumePhoneView();
};

// The recent chats, the last one first.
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
  bool isBehind_ = false;  // what has come since waits until he is back at the top
};

}  // namespace velmora
