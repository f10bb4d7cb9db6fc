#pragma once

#include <deque>

#include "chat/message/MsgItem.h"
#include "contacts/UserEventManager.h"
#include "model/Chat.h"

namespace velmora {

// What the rest of the app asks of the chat with a customer.
class IChatMananger {
 public:
  virtual ~IChatMananger() = default;
  // False when the message was not taken: then nothing of it is kept.
  virtual bool sendMessage(const QString& body, const std::shared_ptr<Friend>& contact) = 0;
  virtual void addMsgListener() = 0;
};

// Carries chat messages between the IM server and the message log. A message that came is stored before it is shown and
// acknowledged, one that goes out before it is sent; so whatever breaks, each is there once.
//
// The road of a message that came: recvMessage, takeArrived, takeIn, showMessage, saveNewMsg, acknowledge.
class ChatManager : public AbstractLogicModel, public IChatMananger {
 public:
  using Contact = std::shared_ptr<Friend>;
  using Pending = std::shared_ptr<SendMessageData>;
  struct Saving {
    bool isVoice = false;   // the user's voice that is about to go out
    bool noRecent = false;  // leaves the recent contacts alone
  };

  static constexpr quint32 RESEND_TIME = 30;       // s between two passes over what is not acknowledged
  static constexpr qint64 RESEND_AGE_MS = 20000;   // before, the answer may still be on its way
  static constexpr qint64 CATCH_UP_MS = 15000;     // that live messages wait for the earlier ones
  static constexpr qint64 FETCH_AGAIN_MS = 30000;  // after the server's store did not answer
  static constexpr char SEND_FAILED[] = "消息发送失败，请重新发送";

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<UserEventManager> userEventManager;
  std::shared_ptr<NotificationExtentionManager> notificationManager;
  std::shared_ptr<SQLManager> sqlManager;

  void onCreated() override;

  // --- Receiving
  void addMsgListener() override;
  void getOfflineMsg();
  // The connection starts anew: the server may have kept messages since the last one broke.
  void reconnecting(const std::shared_ptr<UserLoginPanelData>&, std::optional<bool>);
  void showMessage(const MsgSendNotify& notify);
  // Stores one message of a conversation, shows it and counts it. Null when one of the user's own cannot be stored.
  std::shared_ptr<MsgItem> saveNewMsg(const Contact& contact, const ChatMsgData& record, Saving how);
  std::shared_ptr<MsgItem> saveNewMsg(const Contact& contact, const ChatMsgData& record) {
    return saveNewMsg(contact, record, Saving());
  }

  // --- Sending
  bool sendMessage(const QString& body, const Contact& contact) override;
  // Stores and shows a voice that is about to be uploaded.
  std::shared_ptr<MsgVoiceData> saveVoiceCookie(const QString& md5, const Contact& contact, qint64 durationMs);
  // Sends the stored voice message once its file is on the server. Hears once whether the IM server took it.
  void sendVoice(const QString& mid, const Contact& contact, std::function<void(bool accepted)> done);
  void saveVoiceStatus(const QString& uid, const MsgVoiceData& voice, int status);
  // Shows what could not be sent to him while his window was closed.
  void showFailures(const Contact& contact);

  // Ids tell the time, in milliseconds, and never come twice.
  QString newMsgId();
  const QString& ownName() const { return userInfoManager->getMyShowName(); }

 private:
  struct Arrived {
    MsgSendNotify notify;
    bool fromStore = false;  // the server kept it for the user
  };

  bool isMine(const QString& toUid) const;
  void recvMessage(const SocketDataAgent& agent);
  void onRead(const SocketDataAgent&) { takeArrived(); }
  void takeArrived();
  void takeInTurn(const Arrived& one, std::vector<MsgSendNotify>& stored);
  void endCatchUp();
  void acknowledge(const MsgSendNotify& notify) const;
  bool takeIn(const MsgSendNotify& notify);
  Contact senderOf(const MsgSendNotify& notify);
  void nameArrived(const QString& uid);
  static std::optional<QString> checkUserRecommend(const QString& body);
  bool disposeUserRecommend(const MsgSendNotify& notify, const QString& text);
  void countAndShow(const Contact& contact, const std::shared_ptr<MsgItem>& item);
  void sendNotification(const Contact& contact, const MsgItem& item);
  void notifyHandler(const SocketDataAgent& agent);

  void send(const Pending& pending);
  Pending queue(const QString& id, const QString& body, const Contact& contact);
  void sendMsgResp(const Pending& pending, int code);
  void msgAckHandler(const SocketDataAgent& agent);
  void reSendMessageHandler();
  void settle(const Pending& pending);

  QSet<QString> msgIdDict;             // received and stored, by sender and id
  QMap<QString, Pending> msgsQueue;    // by message id, so in their order
  std::vector<Arrived> arrived_;       // and not yet looked at
  std::deque<MsgSendNotify> waiting_;  // live messages, while earlier ones are being fetched
  size_t waitingBefore_ = 0;           // so many of them came before the line broke last
  bool behind_ = false, fetching_ = false;
  Timer patience_, again_;
  int fetch_ = 0;                    // tells the present one from those before the last break
  QSet<QString> asked_;              // whose names are on their way
  QHash<QString, int> undelivered_;  // messages that failed while the window was closed, by partner
  qint64 lastId_ = 0;
  Subscription userGone_;
};

}  // namespace velmora
