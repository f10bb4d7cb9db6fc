#pragma once

#include "zp/ZPTalentSelectionVo.h"
#include "zp/packages/Packages.h"
#include "zp/resumes/Resumes.h"

namespace velmora {

// Values of ZPResumeVo::type: the list that contains the résumé. Cards in the message stream can have higher values.
namespace ZPResumeDeleteType {
enum : int { NONE = 0, DOWNLOAD = 1, APPLY = 2 };
}

// The server's answer when a résumé is about to be downloaded.
enum class ZPDownloadconfirmType { ANSWERED = 0, HAVE_NO_JOB = -97, DOWNLOADED = -98, INSUFFICIENT_BALANCE = -99 };

struct DownloadVerdict {
  ZPDownloadconfirmType type = ZPDownloadconfirmType::ANSWERED;
  QString msgContent;
  std::optional<int> downType = {};  // 2 if the download costs a bought point; nullopt if no download can be offered
  QString phone = {};                // only if type is DOWNLOADED
  PackageOffer offer = {};           // only if type is INSUFFICIENT_BALANCE
};

struct DownloadOrder {
  ZPResumePtr value;
  int downType = -1;

  bool operator==(const DownloadOrder& other) const { return value->resumeID == other.value->resumeID; }
};

struct DownloadReceipt {
  QString phone, msgContent;
};

// An invitation to apply for a job. Two invitations for the same résumé are equal, whichever search has found it.
struct InvitationToApply {
  ZPResumePtr resume;

  bool operator==(const InvitationToApply& other) const { return resume->resumeID == other.resume->resumeID; }
};

// The server's answer to an invitation. Check `code`: the change counts as a success even if the invitation was not
// sent.
struct InvitationReceipt {
  enum Code { SENT = 0, NEEDS_A_JOB = 2 };

  int code = SENT;
  QString title, content;
};

// Requests and changes for a résumé. Most of them carry its ZPResumeVo, into which ZPResumeInfoModel also writes the
// answers, such as the phone number.
namespace ZPResumeEvent {
inline constexpr char INFO_CONTROLLER[] = "zpResumeInfoController";
inline constexpr char SERVER_FAILED[] = "服务器处理失败";

inline constexpr Event<ZPTalentPtr> SHOW_RESUME_INFO_EVENT_TALENT{"show_resume_info_talentselection_event"};

inline constexpr ReadRequest<ZPResumePtr, Nothing> GET_PHONE_EVENT{"get_phone_event"};
inline constexpr Request<ZPResumePtr, DownloadVerdict> DOWNLOAD_CONFIRM_EVENT{"download_confirm_event"};
inline constexpr Change<DownloadOrder, DownloadReceipt> DOWN_RESUME_EVENT{"down_resume_event", "下载简历"};
inline constexpr Change<ZPResumePtr> DELETE_RESUME_EVENT{"delete_resume_event", "删除"};
// Returns to the main screen, and opens the form for a new job.
inline constexpr Request<> HAVE_NO_JOB{"have_no_job"};
inline constexpr Request<QString> RESUME_INFO_PHONE_BUTTON_CLICK_EVENT{"resume_info_phone_button_click_event"};
}  // namespace ZPResumeEvent

namespace ZPBatchEvent {
// Invites a job seeker to apply, although the name sounds like a mere check.
inline constexpr Change<InvitationToApply, InvitationReceipt> CHECK_PUBLISH_JOB_DATA{"check_publish_job_data", "邀请"};
}  // namespace ZPBatchEvent

}  // namespace velmora
