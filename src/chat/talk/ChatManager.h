#pragma once

#include "chat/message/MsgItem.h"
#include "chat/talk/Inbox.h"
#include "chat/talk/LogOrder.h"
#include "chat/talk/Outbox.h"
#include "contacts/UserEventManager.h"
#include "pictures/ImgUpload.h"

namespace velmora {

// Interface for sending chat messages, and for starting to receive them.
class IChatMananger {
 public:
  virtual ~IChatMananger() = default;
  // Returns false if the message cannot be stored: then it is not sent, and nothing of it is kept. Whether sending
  // succeeds is reported later, by ChatEvent::SEND_ENDED.
  [[nodiscard]] virtual bool sendMessage(const QString& body, const std::shared_ptr<Friend>& contact) = 0;
  virtual void addMsgListener() = 0;
};

// Stores, shows and counts the chat messages. A received message is stored before it is acknowledged, and an outgoing
// one before it is sent, so that none is lost if the app ends.
class ChatManager : public AbstractLogicModel, public IChatMananger {
 public:
  using Contact = std::shared_ptr<Friend>;
  struct Saving {
    bool noRecent = false;  // saveNewMsg() does not change the recent contacts and their previews
    bool byTime = false;    // places the message by its time, not always at the end
  };

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<UserEventManager> userEventManager;
  std::shared_ptr<NotificationExtentionManager> notificationManager;
  std::shared_ptr<SQLManager> sqlManager;

  void onCreated() override;

  // --- Connection to the IM server
  void addMsgListener() override;
  void getOfflineMsg();
  void reconnecting(const std::shared_ptr<UserLoginPanelData>&, std::optional<bool>);
  void loggedIn(const std::shared_ptr<UserLoginPanelData>&, bool);
  void noticeNotStored();
  // Stores and shows a message that did not come from the chat service, such as a customer's order for a home. `isLive`
  // is false if the message has waited on the server.
  void takeIn(const MsgSendNotify& message, bool isLive);

  // Stores a message that was created on this device, and shows it. If the message is in the partner's name, it counts
  // as unread, unless the merchant sees the chat. Returns null if the message cannot be stored.
  std::shared_ptr<MsgItem> saveNewMsg(const Contact& contact, const ChatMsgData& record, Saving how);

  // --- Sending. ChatEvent::SEND_ENDED reports the result.
  [[nodiscard]] bool sendMessage(const QString& body, const Contact& contact) override;
  // Sends a message. Once the server has the message, uploads `picture`, if one is given.
  // - `settled` receives whether the server has the message (see Outbox::Settled). SEND_ENDED is sent before that or,
  //   with a picture, after the upload.
  // - `keptId` is the id that keepWords() has returned, if the text was stored before.
  [[nodiscard]] bool sendMessage(const QString& body, const Contact& contact,
                                 const std::shared_ptr<ImageUploadData>& picture, Outbox::Settled settled = {},
                                 const MessageRoad& road = {}, const QString& keptId = {});
  // Stores a text that will be sent later, and shows it in the chat. If the app ends before that, the text stays in the
  // chat as unsent. Returns the id of the message; empty if it cannot be stored.
  QString keepWords(const Contact& contact, const QString& text);
  bool arrived(const QString& msgid) { return outbox().arrived(msgid); }
  // Call it when a server has refused a message. Stops sending the message, and deletes it from the conversation.
  // Returns false and does nothing if the message is no longer being sent.
  [[nodiscard]] bool takeBack(const Contact& contact, const QString& msgid);
  // Returns the newest messages of a conversation, oldest first.
  std::vector<ChatMsgData> history(const Friend& contact) const;
  // Stores and shows a voice message before its file is uploaded. Returns null if it cannot be stored.
  std::shared_ptr<MsgVoiceData> saveVoiceCookie(const QString& md5, const Contact& contact, qint64 durationMs);
  // Sends a stored voice message, whose recording must be on the voice server already. `done` receives whether the IM
  // server has the message (see Outbox::Settled).
  void sendVoice(const QString& mid, const Contact& contact, Outbox::Settled done, const MessageRoad& road = {});
  void saveVoiceStatus(const QString& uid, const MsgVoiceData& voice, int status);
  // Marks a stored message as being sent, until sendEnded().
  void sendStarted(const QString& msgid) { sending_.insert(msgid); }
  void sendEnded(const Contact& contact, const QString& msgid, Unsent unsent);
  bool isSending(const QString& msgid) const { return sending_.contains(msgid); }
  const QSet<QString>& underWay() const { return sending_; }
  // Returns which part of a stored message could not be sent. NOTHING while it is still being sent, and for a voice
  // message, whose voiceStatus shows a failure.
  Unsent unsentOf(const ChatMsgData& record) const;
  // Shows a hint that a message to this partner was not sent. For a merchant who has left the chat.
  static void tellOfFailure(const Friend& contact);

  // Returns a new message id: the current time in milliseconds, or a higher number if that id is used or the device's
  // clock was set back.
  QString newMsgId();
  const QString& ownName() const { return userInfoManager->getMyShowName(); }

 private:
  static constexpr qint64 SAVE_AGAIN_MS = 10000;

  // The new messages of one conversation.
  struct Talk {
    Contact contact;
    std::vector<ChatMsgData> records;
    QString preview = {};                   // the text that the message hub shows
    QString time = {};                      // ms since 1970; the message hub sorts contacts by it
    int unread = 0;                         // how many of the records are unread
    QHash<QString, QString> laterIds = {};  // key: id of an inserted message; value: id of the message below it
  };
  // The new messages in a received batch, without those that are stored already.
  struct News {
    std::vector<Talk> talks;  // in the order of their newest messages: the lists are updated in this order
    std::vector<MsgSendNotify> selected;
  };

  [[nodiscard]] bool keep(const Inbox::Messages& messages, bool areLive);
  void store(const MsgSendNotify& notify, bool isLive, News& news);
  static bool isStored(const MsgSendNotify& notify);
  void showMessage(const Talk& talk);
  std::shared_ptr<MsgItem> showNewMsg(const Talk& talk, Saving how);
  // Tells the message lists about the newest message of this conversation, whoever wrote it.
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

  // These members belong to the merchant who is logged in. If you add one, reset it at the logout, or load it at the
  // next login.
  std::unique_ptr<Inbox> inbox_;  // null until the contacts are loaded
  std::unique_ptr<Outbox> outbox_;
  std::unique_ptr<ImgUpload> imgUpload;
  QSet<QString> sending_;  // ids of messages that are being sent
  // Messages about customers whom the site has selected for the merchant, as "sender/id". Only those that have arrived
  // since the login. They are needed to recognise a message that the server sends twice: the merchant may have deleted
  // the first copy.
  QSet<QString> msgIdDict;
  QSet<QString> asked_;  // uids of senders whose names were requested
  // Changes to the message log that could not be written yet. Key: the message's id. Value: which part of the message
  // is unsent, or nullopt if the message is to be deleted.
  QHash<QString, std::optional<Unsent>> marks_;
  // Failures to send that the merchant knows of, so that the next login does not report them again:
  // - The first entry is the highest row id in the message log at the last login. All failures up to it are known.
  // - The other entries are the times of the latest failed messages. They are not ids, because the id of a row can
  //   change.
  QStringList told_;
  Timer saveAgain_;
  qint64 lastId_ = 0;
  LogOrder order_;
  Subscription userGone_;
};

}  // namespace velmora
