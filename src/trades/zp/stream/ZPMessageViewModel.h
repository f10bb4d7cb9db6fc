#pragma once

#include "contacts/NoticeKeeper.h"
#include "contacts/NotificationExtentionManager.h"
#include "services/calls/WebCalls.h"
#include "zp/resumes/Resumes.h"
#include "zp/stream/Stream.h"
#include "zp/stream/StreamRequests.h"

namespace velmora {

// Keeps the cards of the recruiter's message stream, makes its two standing entries, and tells him of what is new by
// the notification and the tab's dot. Notices are stored whether the screen is there or not.
class ZPMessageViewModel : public AbstractLogicModel {
 public:
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;
  std::shared_ptr<ZPNewsManager> zpNewsManager;
  std::shared_ptr<NotificationExtentionManager> notificationManager;
  std::shared_ptr<AbstractLogicModel> recentMessageListModel;

  ZPMessageViewModel();

  // An application; and a look at the phone number, or a download.
  void receiveZPMessage(const QString& xml);
  void receiveZPNewMessage(const QString& xml);
  void storeRead(const ZPResumePtr& record);
  void storePhone(const ZPResumePtr& record);
  void deleteCard(const ZPResumePtr& record);
  void noticesSeen();
  // A notification was tapped.
  void getSkipTypeHandler(int subType);

 protected:
  // What the message tab asks about chats and feeds.
  void req(const HandleTokenPtr& token) override { token->req(recentMessageListModel); }

 private:
  enum class Fetch { NEWER, ALL, NEWER_FROM_CACHE };
  // What keeps the tab's dot on, beside the unread messages.
  struct Waiting {
    int privilegeNum = 0, talentselectionNum = 0, messageNum = 0;
  };
  struct Notice {
    // The same for its copies.
    QStringList key() const {
      return {QString::number(card->sortDate), QString::number(card->resumeID), card->ruserId};
    }

    ZPResumePtr card;
    QString announcement;  // none for a download
  };

  void fetch(Fetch which, const Reply<Nothing>& reply);
  void takeNotice(const Notice& notice);
  [[nodiscard]] bool store(const Notice& notice);
  void tell(const Notice& notice);
  StreamEntry assistantEntry(const ZPNewsInfoVO& news);
  std::optional<StreamEntry> talentEntry(const Json& counts);
  void getLoginReward(const Reply<std::optional<FreeResumeVo>>& reply);
  void GetFreeResume(const Reply<QString>& reply);
  bool landsFirst();
  void showMessageFlag();
  void loginOutClearData();

  Waiting waiting_;
  QSet<QStringList> told_;
  std::vector<ZPResumePtr> deleted_;  // since the app was started
  NoticeKeeper notices_;
  HireCalls hire_;
  WebCalls web_;
  const Subscription userGone_ = UserSession::instance().onEnd([this] { loginOutClearData(); });
};

}  // namespace velmora
