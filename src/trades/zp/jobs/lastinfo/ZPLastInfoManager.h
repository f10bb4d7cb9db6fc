#pragma once

#include "model/UserInfo.h"
#include "model/ZPUserInfo.h"
#include "services/recruiter/HireCalls.h"
#include "zp/jobs/JobRecords.h"

namespace velmora {

// Provides the values that a job form starts with (bean "zpLastInfoManager"). A new job starts with the recruiter's
// draft or, without a draft, with parts of the job that was published last, such as its place.
class ZPLastInfoManager : public AbstractModel {
 public:
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;

  // Answers with the draft or the last job. If the recruiter has neither, answers with a job that has only the company
  // and the contact from their profile. The server is asked only if none of these is known yet.
  void getLastInfo(const Reply<ZPPublishJobVO>& reply);
  const std::optional<ZPPublishJobVO>& lastData() const { return lastData_; }
  // Returns false if the draft could not be stored. It is kept in memory until the logout even so.
  [[nodiscard]] bool saveDraft(const ZPPublishJobVO& draft);
  // Call it when the recruiter does not want to keep the input, but the app has already stored it as a draft. Restores
  // `former`: the draft or job with which the form had started, or the job that was published from it since. If
  // `former` is nullopt, no draft is left.
  void dropDraft(const std::optional<ZPPublishJobVO>& former);
  // Call it when the server has accepted the job. Remembers it as the last job and deletes the draft, unless the
  // recruiter has saved another draft since the job was sent. `former` is what lastData() returned right before the job
  // was sent.
  void updateLastData(const ZPPublishJobVO& job, const std::optional<ZPPublishJobVO>& former);

  // Fetches a published job to be edited. Every failure has a text to show.
  void getModifyInfo(const QString& infoid, const Reply<ZPPublishJobVO>& reply, qint64 deadlineMs = 0);

 private:
  Call fetch(const QString& infoid);
  std::optional<ZPPublishJobVO> lastJobOf(const Json& page) const;

  std::optional<ZPPublishJobVO> lastData_;
  HireCalls hire_;
  Subscription merchantGone_ = UserSession::instance().onEnd([this] { lastData_.reset(); });
};

}  // namespace velmora
