#pragma once

#include "chat/cards/Footprints.h"
#include "chat/cards/PostCardSender.h"
#include "chat/voice/ChatVoice.h"
#include "contacts/FriendTempInfoManager.h"
#include "pictures/ImageCompression.h"

namespace velmora {

// Serves the requests of the chat windows, which ChatRequests.h lists. One model serves them all.
class ChatModel : public AbstractLogicModel {
 public:
  using Contact = std::shared_ptr<Friend>;

  static constexpr qint64 PRESENCE_MS = 120000;  // pause between two queries whether a stranger is online

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<SQLManager> sqlManager;
  std::shared_ptr<NotificationExtentionManager> notificationManager;
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<FriendTempInfoManager> friendTempInfo;
  std::shared_ptr<ChatManager> chatManager;
  std::shared_ptr<HouseOrders> houseOrders;

  void onCreated() override;

  // Keeps a message until the open window asks for it.
  void cacheMessage(const Contact& contact, const std::shared_ptr<MsgItem>& item, const QString& msgid);
  void takeOut(const QString& uid, const QString& msgid);
  // Call it when the partner with this uid has read the message. Marks a card in that message as read.
  void setReadMessage(const QString& msgid, const QString& uid);
  void sendEnded(const QString& uid, const QString& msgid, Unsent unsent);

  // Sends a message. `reply` reports whether it was stored, and `settled` whether the server has it (see
  // Outbox::Settled). If the partner has a current order for a home, the message is sent as the answer to it.
  void sendMessage(const std::shared_ptr<SendMessageVo>& request, const Reply<Nothing>& reply,
                   const Outbox::Settled& settled = {});
  void simulateMessage(const SimulateMessageVo& request);
  PostCardSender& cards();

 private:
  void serveRequests();

  // Messages
  void sendPicture(const SendPictureVo& request, const Answer<Nothing>& answer);
  std::shared_ptr<SendMessageVo> messageWith(const ImageCompression::Result& picture,
                                             const SendPictureVo& request) const;
  void showTip(const std::shared_ptr<MessageToShow>& tip);
  std::shared_ptr<MessageToShow> getMessageToShow(const QString& msgid);
  std::vector<ChatMsgData> getStoredMessages(const Contact& partner);
  void changeActivation(bool inForeground);
  void repairVoice(ChatMsgData& record);

  // The partner of the open chat, and whether they are online
  void setFriend(const Contact& partner);
  void askPresence(const QString& uid, const std::function<void()>& known = {});
  void takePresence(const SimpleFriend& answer);

  ChatVoice& voice();

  Contact partner_;  // the partner in the chat window that was opened last
  std::deque<std::shared_ptr<MessageToShow>> messageObjArr;
  std::unique_ptr<ChatVoice> voice_;
  std::unique_ptr<PostCardSender> cards_;
  std::unique_ptr<Footprints> footprints_ = std::make_unique<Footprints>(*this);
  Timer presence_;
  Subscription userGone_;
};

}  // namespace velmora
