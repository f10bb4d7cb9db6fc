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
  // False when it could not be stored; it lasts for this login even so. A new one gets its number.
  [[nodiscard]] bool saveDraft(ZPPublishJobVO& draft);
  // He does not want it, so the version that is on its way is back, or else what he began with.
  void dropDraft(const ZPPublishJobVO& draft, std::optional<ZPPublishJobVO> former);

  // A job that is published, with its draft as that was stored then. On its way it is none: he can write the next one.
  void letGo(const ZPPublishJobVO& job, const std::optional<ZPPublishJobVO>& draft);
  // Nothing tells that it has got there, so it is his draft again.
  void takeBack(const ZPPublishJobVO& job, const std::optional<ZPPublishJobVO>& draft);
  // The server has it. Its draft goes, unless he has corrected that since.
  void updateLastData(const ZPPublishJobVO& job, const std::optional<ZPPublishJobVO>& draft);

  // One job, to be edited. Every failure has its text.
  void getModifyInfo(const QString& infoid, const Reply<ZPPublishJobVO>& reply, qint64 deadlineMs = 0);

 private:
  Call fetch(const QString& infoid);
  std::optional<ZPPublishJobVO> lastJobOf(const Json& page) const;

  std::optional<ZPPublishJobVO> lastData_;  // published
  std::optional<ZPPublishJobVO> unstored_;  // the draft that the disk did not take
  QList<ZPPublishJobVO> onTheirWay_;        // as they are stored
  HireCalls hire_;
  Subscription merchantGone_ = UserSession::instance().onEnd([this] {
    lastData_.reset();
    unstored_.reset();
    onTheirWay_.clear();
  });
};

}  // namespace velmora
