#pragma once

#include "contacts/NoticeKeeper.h"
#include "contacts/NotificationExtentionManager.h"
#include "services/calls/WebCalls.h"
#include "zp/resumes/Resumes.h"
#include "zp/stream/Stream.h"
#include "zp/stream/StreamRequests.h"

namespace velmora {

// The model of the recruiter's message stream, which shows cards about job seekers. It stores the cards, even those
// that come before the message tab is created. It also creates the two rows that offer free résumés and job seekers to
// invite, shows notifications about new cards, and sets the dot on the tab.
class ZPMessageViewModel : public AbstractLogicModel {
 public:
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;
  std::shared_ptr<ZPNewsManager> zpNewsManager;
  std::shared_ptr<NotificationExtentionManager> notificationManager;
  std::shared_ptr<AbstractLogicModel> recentMessageListModel;

  ZPMessageViewModel();

  // Handle notices: receiveZPMessage() those about new applications, receiveZPNewMessage() those about views of the
  // recruiter's phone number and about downloaded résumés.
  void receiveZPMessage(const QString& xml);
  void receiveZPNewMessage(const QString& xml);
  void storeRead(const ZPResumePtr& record);
  void storePhone(const ZPResumePtr& record);
  void deleteCard(const ZPResumePtr& record);
  void noticesSeen();
  // Call it when a notification was tapped. Opens the message tab if the notification is about a card in the message
  // stream.
  void getSkipTypeHandler(int subType);

 protected:
  // Passes a request on to recentMessageListModel. Called for all requests that this model does not serve: those about
  // chats and message feeds.
  void req(const HandleTokenPtr& token) override { token->req(recentMessageListModel); }

 private:
  enum class Fetch { NEWER, ALL, NEWER_FROM_CACHE };
  // The message tab has a dot while one of these counts is above 0: free résumés, job seekers to invite, and cards that
  // came while another tab was selected. Unread messages of other kinds (UnReadNews) give it a dot, too.
  struct Waiting {
    int privilegeNum = 0, talentselectionNum = 0, messageNum = 0;
  };
  struct Notice {
    // Identifies the notice. The server may send a notice more than once, each time with the same key.
    QStringList key() const {
      return {QString::number(card->sortDate), QString::number(card->resumeID), card->ruserId};
    }

    ZPResumePtr card;
    QString announcement;  // text of the notification; empty for a downloaded résumé, which needs none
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
  std::vector<ZPResumePtr> deleted_;  // cards deleted since the app was started
  NoticeKeeper notices_;
  HireCalls hire_;
  WebCalls web_;
  const Subscription userGone_ = UserSession::instance().onEnd([this] { loginOutClearData(); });
};

}  // namespace velmora
