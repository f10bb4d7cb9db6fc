#pragma once

#include "model/AbstractHandleModel.h"
#include "services/calls/WebCalls.h"
#include "zp/resumes/Resumes.h"
#include "zp/resumes/ZPResumeFilterDatas.h"
#include "zp/stream/ZPFeedbackModel.h"

namespace velmora {

// The id of the chosen option for each filter.
using ResumeFilter = std::map<ResumeCriterion, qint64>;
using ResumePageRequest = PageRequest<ZPResumeVo, ResumeFilter>;

// A record of a job seeker who has viewed the recruiter's phone number.
struct ZPJobseekerPhoneVo : PullDropListDataItem {
  static constexpr int WITHOUT_PHONE = 5;

  ZPResumePtr seeker;  // its sortDate is the time when the job seeker viewed the recruiter's phone number

  // Whether the job seeker has left neither a phone number nor a résumé, and can only be reached by chat.
  bool isAnonymous() const { return seeker->type == WITHOUT_PHONE; }
};

// Shortens the name of an anonymous visitor, which has a long number. Returns any other name as it is.
QString shortVisitorName(const QString& name);

// The text that the inbox shows after a failure.
inline constexpr char RESUME_NETWORK_TROUBLE[] = "网络有问题，请稍后重试";

namespace ZPResumeListEvent {
inline constexpr ResumePageRequest GET_RESUME_DATA{"zpresumelistevent_get_resume_data", 90'000};
inline constexpr ResumePageRequest GET_MORE_RESUME{"zpresumelistevent_get_more_resume", 90'000};
inline constexpr ResumePageRequest GET_RESUME_DATA_BY_JOBID{"zpresumelistevent_get_resume_data_by_jobid", 90'000};
inline constexpr ResumePageRequest GET_MORE_RESUME_JOBID{"zpresumelistevent_get_more_resume_jobid"};
}  // namespace ZPResumeListEvent

namespace ZPResumeDownloadedEvent {
inline constexpr ResumePageRequest GET_DOWNLOEDED_DATA{"zpresumedownloadedevent_get_downloeded_data", 60'000};
inline constexpr ResumePageRequest GET_MORE_DATA{"zpresumedownloadedevent_get_more_data"};
}  // namespace ZPResumeDownloadedEvent

namespace ZPResumeGroupEvent {
inline constexpr ResumePageRequest GET_RESUME_DATA{"zpresumegroupevent_get_resume_data", 60'000};
inline constexpr ResumePageRequest GET_MORE_DATA{"zpresumegroupevent_get_more_data"};
}  // namespace ZPResumeGroupEvent

namespace ZPJobseekerPhoneEvent {
inline constexpr PageRequest<ZPJobseekerPhoneVo> GET_DOWNLOEDED_DATA{"zpjobseekerphoneevent_get_downloeded_data",
                                                                     60'000};
inline constexpr PageRequest<ZPJobseekerPhoneVo> GET_MORE_DATA{"zpjobseekerphoneevent_get_more_data"};
// Opens the chat with a job seeker who has left no phone number.
inline constexpr Request<ZPChatVO> TO_CHAT_VIEW_FROM_RECENT_MESSAGE{"to_chat_view_from_message"};
}  // namespace ZPJobseekerPhoneEvent

// Fetches the lists of the résumé inbox, and marks résumés read.
class ZPResumeModel : public AbstractHandleModel {
 public:
  static constexpr int PAGE_SIZE = 30;

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPFeedbackModel> zpFeedbackModel;

  ZPResumeModel();

  void setRead(const ZPResumePtr& resume);

 private:
  enum Shelf { GROUPED, DOWNLOADED, RECEIVED };

  void servePages(const ResumePageRequest& first, const ResumePageRequest& next, Shelf shelf, const char* nextReport);
  void screeningResumeData(Shelf shelf, PageQuery<ResumeFilter> page, const Reply<Page<ZPResumeVo>>& reply);
  void mark(const ZPResumePtr& resume, bool isRead);

  HireCalls hire_;
  WebCalls web_;
};

}  // namespace velmora
