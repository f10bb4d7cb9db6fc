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
  // He does not want it, so all is as before he began.
  void dropDraft(const ZPPublishJobVO& draft, std::optional<ZPPublishJobVO> former);
  // It is on its way to the server, and no draft meanwhile: he can write the next one.
  void letGo(const ZPPublishJobVO& job);
  // Nothing tells that it has got there, so it is his draft again.
  void takeBack(const ZPPublishJobVO& job);
  // This job is published, and its draft is done with.
  void updateLastData(const ZPPublishJobVO& sent);

  // One job, to be edited. Every failure has its text.
  void getModifyInfo(const QString& infoid, const Reply<ZPPublishJobVO>& reply);

 private:
  Call fetch(const QString& infoid);
  std::optional<ZPPublishJobVO> lastJobOf(const Json& page) const;

  std::optional<ZPPublishJobVO> lastData_;
  HireCalls hire_;
  Subscription merchantGone_ = UserSession::instance().onEnd([this] { lastData_.reset(); });
};

}  // namespace velmora
