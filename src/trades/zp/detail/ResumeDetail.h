#pragma once

#include "zp/ZPTalentSelectionVo.h"
#include "zp/packages/Packages.h"
#include "zp/resumes/Resumes.h"

namespace velmora {

// The list that a résumé stands in: its record's type.
namespace ZPResumeDeleteType {
enum : int { NONE = 0, DOWNLOAD = 1, APPLY = 2 };
}

// What the server says to the wish to download a résumé.
enum class ZPDownloadconfirmType { ANSWERED = 0, HAVE_NO_JOB = -97, DOWNLOADED = -98, INSUFFICIENT_BALANCE = -99 };

struct DownloadVerdict {
  ZPDownloadconfirmType type = ZPDownloadconfirmType::ANSWERED;
  QString msgContent;
  std::optional<int> downType = {};  // how it can be downloaded, if it can
  QString phone = {};                // with DOWNLOADED
  PackageOffer offer = {};           // with INSUFFICIENT_BALANCE
};

struct DownloadOrder {
  ZPResumePtr value;
  int downType = -1;

  bool operator==(const DownloadOrder& other) const { return value->resumeID == other.value->resumeID; }
};

struct DownloadReceipt {
  QString phone, msgContent;
};

// It is the same one whichever search has found the résumé.
struct InvitationToApply {
  ZPResumePtr resume;

  bool operator==(const InvitationToApply& other) const { return resume->resumeID == other.resume->resumeID; }
};

// What the server says to it.
struct InvitationReceipt {
  enum Code { SENT = 0, NEEDS_A_JOB = 2 };

  int code = SENT;
  QString title, content;
};

// The model writes what it learns into the record that it was given, whoever is still there to hear the answer.
namespace ZPResumeEvent {
inline constexpr char INFO_CONTROLLER[] = "zpResumeInfoController";
inline constexpr char SERVER_FAILED[] = "服务器处理失败";

inline constexpr Event<ZPTalentPtr> SHOW_RESUME_INFO_EVENT_TALENT{"show_resume_info_talentselection_event"};

inline constexpr ReadRequest<ZPResumePtr, Nothing> GET_PHONE_EVENT{"get_phone_event"};
inline constexpr Request<ZPResumePtr, DownloadVerdict> DOWNLOAD_CONFIRM_EVENT{"download_confirm_event"};
inline constexpr Change<DownloadOrder, DownloadReceipt> DOWN_RESUME_EVENT{"down_resume_event", "下载简历"};
inline constexpr Change<ZPResumePtr> DELETE_RESUME_EVENT{"delete_resume_event", "删除"};
// Leads to the form of his first job.
inline constexpr Request<> HAVE_NO_JOB{"have_no_job"};
inline constexpr Request<QString> RESUME_INFO_PHONE_BUTTON_CLICK_EVENT{"resume_info_phone_button_click_event"};
}  // namespace ZPResumeEvent

namespace ZPBatchEvent {
// It checks nothing: it invites a job seeker to apply.
inline constexpr Change<InvitationToApply, InvitationReceipt> CHECK_PUBLISH_JOB_DATA{"check_publish_job_data", "邀请"};
}  // namespace ZPBatchEvent

}  // namespace velmora
