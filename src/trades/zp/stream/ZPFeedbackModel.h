#pragma once

#include "contacts/FriendTempInfoManager.h"
#include "zp/stream/Stream.h"

namespace velmora {

// Opens the chat with a job seeker once their contact data is known. No chat opens if the recruiter has left the screen
// meanwhile, or has asked for another chat.
class ZPFeedbackModel : public AbstractLogicModel {
 public:
  std::shared_ptr<FriendTempInfoManager> friendTempInfo;
  std::shared_ptr<UserInfoManager> userInfoManager;

  // Opens the chat. A failure is shown as a hint.
  void setChatViewData(const ZPChatVO& chat);
  // Opens the chat for a screen that waits for it. Fails if the job seeker's contact data cannot be fetched. If no chat
  // opens because the recruiter has gone on to something else, the reply is a success.
  void begin(const ZPChatVO& chat, const Reply<Nothing>& reply);

 private:
  void open(const std::shared_ptr<Friend>& seeker, const ZPChatVO& chat);

  int asked_ = 0;  // number of requests so far: only the last one opens a chat
};

}  // namespace velmora
