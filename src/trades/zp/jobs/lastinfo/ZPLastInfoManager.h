#pragma once

#include "model/UserInfo.h"
#include "model/ZPUserInfo.h"
#include "services/recruiter/HireCalls.h"
#include "zp/jobs/JobRecords.h"

namespace velmora {

// What the job forms start from: the bean "zpLastInfoManager". For a new job that is the recruiter's draft, or else the
// job that he has published last.
class ZPLastInfoManager : public AbstractModel {
 public:
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;

  // The server is asked until it has answered once in this login.
  void getLastInfo(const Reply<ZPPublishJobVO>& reply);
  const std::optional<ZPPublishJobVO>& lastData() const { return lastData_; }
  // False when it could not be stored; it lasts for this login even so.
  [[nodiscard]] bool saveDraft(const ZPPublishJobVO& draft);
  // He does not want what was kept unasked: what he began with is back.
  void dropDraft(const std::optional<ZPPublishJobVO>& former);
  // The server has this job. The draft goes, unless he has saved another one since it was sent.
  void updateLastData(const ZPPublishJobVO& job, const std::optional<ZPPublishJobVO>& former);

  // One job, to be edited. Every failure has its text.
  void getModifyInfo(const QString& infoid, const Reply<ZPPublishJobVO>& reply, qint64 deadlineMs = 0);

 private:
  Call fetch(const QString& infoid);
  std::optional<ZPPublishJobVO> lastJobOf(const Json& page) const;

  std::optional<ZPPublishJobVO> lastData_;
  HireCalls hire_;
  Subscription merchantGone_ = UserSession::instance().onEnd([this] { lastData_.reset(); });
};

}  // namespace velmora
