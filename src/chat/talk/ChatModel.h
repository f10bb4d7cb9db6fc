#pragma once

#include "chat/voice/ChatVoice.h"
#include "contacts/FriendTempInfoManager.h"

namespace velmora {

// Serves the requests of the chat window: see ChatRequests.h. It stays when windows come and go.
class ChatModel : public AbstractLogicModel {
 public:
  using Contact = std::shared_ptr<Friend>;

  static constexpr qint64 PRESENCE_MS = 120000;  // between two questions whether a stranger is there

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<SQLManager> sqlManager;
  std::shared_ptr<NotificationExtentionManager> notificationManager;
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<FriendTempInfoManager> friendTempInfo;
  std::shared_ptr<ChatManager> chatManager;

  void onCreated() override;

  // Keeps a message until the open window asks for it.
  void cacheMessage(const Contact& contact, const std::shared_ptr<MsgItem>& item, const QString& msgid);
  // The partner with this uid has read the message: a card in it says so from now on.
  void setReadMessage(const QString& msgid, const QString& uid);

 protected:
  void req(const HandleTokenPtr& token) override;

 private:
  using Step = void (ChatModel::*)(const HandleTokenPtr&);
  static const QHash<QString, Step>& steps();

  // Messages
  void sendMessage(const HandleTokenPtr& token);
  void simulateMessage(const HandleTokenPtr& token);
  void showTip(const HandleTokenPtr& token);
  void getMessageToShow(const HandleTokenPtr& token);
  void getStoredMessages(const HandleTokenPtr& token);
  void updateMessage(const HandleTokenPtr& token);
  void readMessage(const HandleTokenPtr& token);
  void processHouseRequirement(const HandleTokenPtr& token);
  void getUserInfo(const HandleTokenPtr& token);
  void changeActivation(const HandleTokenPtr& token);
  void closeWindow(const HandleTokenPtr& token);
  void repairVoice(ChatMsgData& record);

  // The partner, quick replies and guides
  void setFriend(const HandleTokenPtr& token);
  void queryPresence(const HandleTokenPtr& token);
  void stopPresence(const HandleTokenPtr& token);
  void askPresence(const QString& uid);
  void takePresence(const SimpleFriend& answer);
  void getFastReply(const HandleTokenPtr& token);
  void checkGuide(const HandleTokenPtr& token);

  // Voices
  void uploadVoice(const HandleTokenPtr& token);
  void downloadVoice(const HandleTokenPtr& token);
  void playVoice(const HandleTokenPtr& token);
  void stopVoice(const HandleTokenPtr& token);
  ChatVoice& voice();

  Contact partner_;  // whom the last window was opened for
  std::shared_ptr<DJJData> currentHouseRequirementDjjData;
  std::deque<std::shared_ptr<MessageToShow>> messageObjArr;
  std::unique_ptr<ChatVoice> voice_;
  Timer presence_;
  Subscription userGone_;
};

}  // namespace velmora
