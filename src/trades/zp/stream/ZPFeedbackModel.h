#pragma once

#include "contacts/FriendTempInfoManager.h"
#include "zp/stream/Stream.h"

namespace velmora {

// Opens the chat with a job seeker, as soon as it is known who he is. A recruiter who has gone on meanwhile is left
// where he is.
class ZPFeedbackModel : public AbstractLogicModel {
 public:
  std::shared_ptr<FriendTempInfoManager> friendTempInfo;
  std::shared_ptr<UserInfoManager> userInfoManager;

  // A failure shows as a hint.
  void setChatViewData(const ZPChatVO& chat);
  // The same, for a screen that waits for it. It fails when the server does not know him.
  void begin(const ZPChatVO& chat, const Reply<Nothing>& reply);

 private:
  void open(const std::shared_ptr<Friend>& seeker, const ZPChatVO& chat);

  int asked_ = 0;  // how often so far: only the last one opens
};

}  // namespace velmora
