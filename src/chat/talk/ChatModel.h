#pragma once

#include "chat/cards/Footprints.h"
#include "chat/cards/PostCardSender.h"
#include "chat/voice/ChatVoice.h"
#include "contacts/FriendTempInfoManager.h"
#include "pictures/ImageCompression.h"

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
  std::shared_ptr<HouseOrders> houseOrders;

  void onCreated() override;

  // Keeps a message until the open window asks for it.
  void cacheMessage(const Contact& contact, const std::shared_ptr<MsgItem>& item, const QString& msgid);
  void takeOut(const QString& uid, const QString& msgid);
  // The partner with this uid has read the message: a card in it says so from now on.
  void setReadMessage(const QString& msgid, const QString& uid);
  void sendEnded(const QString& uid, const QString& msgid, Unsent unsent);

  // As an answer, while the partner has a current order. The reply tells whether it was stored, the function later
  // whether the server has it: see Outbox.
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

  // The partner
  void setFriend(const Contact& partner);
  void askPresence(const QString& uid, const std::function<void()>& known = {});
  void takePresence(const SimpleFriend& answer);

  ChatVoice& voice();

  Contact partner_;  // whom the last window was opened for
  std::deque<std::shared_ptr<MessageToShow>> messageObjArr;
  std::unique_ptr<ChatVoice> voice_;
  std::unique_ptr<PostCardSender> cards_;
  std::unique_ptr<Footprints> footprints_ = std::make_unique<Footprints>(*this);
  Timer presence_;
  Subscription userGone_;
};

}  // namespace velmora
