#pragma once

#include "chat/message/MsgItem.h"
#include "chat/talk/Inbox.h"
#include "chat/talk/LogOrder.h"
#include "chat/talk/Outbox.h"
#include "contacts/UserEventManager.h"
#include "pictures/ImgUpload.h"

namespace velmora {

// What the rest of the app asks of the chat with a customer.
class IChatMananger {
 public:
  virtual ~IChatMananger() = default;
  // False when the message was not taken: then nothing of it is kept.
  [[nodiscard]] virtual bool sendMessage(const QString& body, const std::shared_ptr<Friend>& contact) = 0;
  virtual void addMsgListener() = 0;
};

// Keeps the conversations: between the inbox and the outbox on one side, and the message log, the counts and the
// screens on the other. A message that came is stored before it is counted, shown and acknowledged. One that goes out
// is stored before it is sent, and its row says that it is unsent until the servers have all of it.
class ChatManager : public AbstractLogicModel, public IChatMananger {
 public:
  using Contact = std::shared_ptr<Friend>;
  struct Saving {
    bool noRecent = false;  // leaves the recent contacts and their last words alone
    bool byTime = false;    // it may tell of something earlier than the last words
  };

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<UserEventManager> userEventManager;
  std::shared_ptr<NotificationExtentionManager> notificationManager;
  std::shared_ptr<SQLManager> sqlManager;

  void onCreated() override;

  // --- The line
  void addMsgListener() override;
  void getOfflineMsg();
  void reconnecting(const std::shared_ptr<UserLoginPanelData>&, std::optional<bool>);
  void loggedIn(const std::shared_ptr<UserLoginPanelData>&, bool);
  void noticeNotStored();
  // A message that came by another service is kept like any other. Not live: it is from the server's store.
  void takeIn(const MsgSendNotify& message, bool isLive);

  // Stores one message that was made on this device, shows it and counts it. Null when it cannot be stored.
  std::shared_ptr<MsgItem> saveNewMsg(const Contact& contact, const ChatMsgData& record, Saving how);

  // --- Sending. ChatEvent::SEND_ENDED tells how it went.
  [[nodiscard]] bool sendMessage(const QString& body, const Contact& contact) override;
  // The picture that the body names is uploaded once the IM server has the message. The function hears as an outbox
  // tells it, when everybody else has heard. Give the id of what keepWords() has kept.
  [[nodiscard]] bool sendMessage(const QString& body, const Contact& contact,
                                 const std::shared_ptr<ImageUploadData>& picture, Outbox::Settled settled = {},
                                 const MessageRoad& road = {}, const QString& keptId = {});
  // Words that go out later stand in the chat from now on, and in the log as unsent: should the app end before, he
  // finds them there. Gives their id; an empty one when they found no room.
  QString keepWords(const Contact& contact, const QString& text);
  bool arrived(const QString& msgid) { return outbox().arrived(msgid); }
  // A message that was refused leaves the conversation. False when it is no longer on its way.
  [[nodiscard]] bool takeBack(const Contact& contact, const QString& msgid);
  // The newest messages of a conversation, oldest first.
  std::vector<ChatMsgData> history(const Friend& contact) const;
  // Stores and shows a voice that is about to be uploaded.
  std::shared_ptr<MsgVoiceData> saveVoiceCookie(const QString& md5, const Contact& contact, qint64 durationMs);
  // Sends the stored voice message once its file is on the server. Hears whether the IM server took it.
  void sendVoice(const QString& mid, const Contact& contact, Outbox::Settled done, const MessageRoad& road = {});
  void saveVoiceStatus(const QString& uid, const MsgVoiceData& voice, int status);
  // A stored message is on its way from now on, until it has ended.
  void sendStarted(const QString& msgid) { sending_.insert(msgid); }
  void sendEnded(const Contact& contact, const QString& msgid, Unsent unsent);
  bool isSending(const QString& msgid) const { return sending_.contains(msgid); }
  const QSet<QString>& underWay() const { return sending_; }
  // What of a stored message has failed. What is on its way has not, yet.
  Unsent unsentOf(const ChatMsgData& record) const;
  // Tells the merchant who has left the chat that something for this partner did not go out.
  static void tellOfFailure(const Friend& contact);

  // Ids tell the time, in milliseconds, and never come twice.
  QString newMsgId();
  const QString& ownName() const { return userInfoManager->getMyShowName(); }

 private:
  static constexpr qint64 SAVE_AGAIN_MS = 10000;

  // The new messages of one conversation.
  struct Talk {
    Contact contact;
    std::vector<ChatMsgData> records;
    QString preview = {};                   // what the message hub is to show of it
    QString time = {};                      // by which it lists him
    int unread = 0;                         // of these
    QHash<QString, QString> laterIds = {};  // by the ids of those that were sorted in: before which messages
  };
  // What is new in a batch that came.
  struct News {
    std::vector<Talk> talks;  // whoever wrote last at the end
    std::vector<MsgSendNotify> selected;
  };

  [[nodiscard]] bool keep(const Inbox::Messages& messages, bool areLive);
  void store(const MsgSendNotify& notify, bool isLive, News& news);
  static bool isStored(const MsgSendNotify& notify);
  void showMessage(const Talk& talk);
  std::shared_ptr<MsgItem> showNewMsg(const Talk& talk, Saving how);
  // Of his newest message, whoever wrote it.
  void tellLists(const Friend& contact);
  Contact senderOf(const MsgSendNotify& notify);
  void nameArrived(const QString& uid);
  static std::optional<QString> checkUserRecommend(const QString& body);
  void storeUserRecommend(const MsgSendNotify& notify, const QString& text, News& news);
  void disposeUserRecommend(const MsgSendNotify& notify);
  std::shared_ptr<MsgItem> itemOf(const ChatMsgData& record) const;
  QString previewAfter(const Talk& talk) const;
  static bool isSeen(const Friend& contact);
  void count(const Talk& talk);
  bool sendNotification(const Contact& contact, const MsgItem& item);
  void notifyHandler(const SocketDataAgent& agent);

  QString idFor(const QString& body, const Friend& contact);
  bool keepUnsent(const Contact& contact, const QString& id, const QString& body);
  MsgSendReq requestFor(const QString& id, const QString& body, const Friend& contact) const;
  void upload(const ImageUploadData& picture, const Contact& contact, const QString& msgid);
  void mark(const QString& msgid, std::optional<Unsent> unsent);
  void tellOfThoseLeft();
  void noteTold(qint64 time);
  void saveTold();
  void saveWaiting();
  Outbox& outbox();

  // All of these end with the merchant's session.
  std::unique_ptr<Inbox> inbox_;  // none until the contacts are loaded
  std::unique_ptr<Outbox> outbox_;
  std::unique_ptr<ImgUpload> imgUpload;
  QSet<QString> sending_;   // ids
  QSet<QString> msgIdDict;  // by sender and id: what came and has no row in the log, such as a selected customer
  QSet<QString> asked_;     // whose names are on their way
  // By id: those for which the disk had no room yet. Without one, the message is to leave the log.
  QHash<QString, std::optional<Unsent>> marks_;
  QStringList told_;  // the log's last row at the login, and the times of those whose failure he knows
  Timer saveAgain_;
  qint64 lastId_ = 0;
  LogOrder order_;
  Subscription userGone_;
};

}  // namespace velmora
