#pragma once

#include "imsocket/client/IReceiver.h"
#include "imsocket/client/SocketListener.h"
#include "imsocket/web/WebItems.h"

namespace velmora {

// The "web" service: visits to the user's posts, and recommendations of posts to customers. Answers are their code.
class Iweb : public virtual ISocketListener, public IReceiver {
 public:
  using Args = std::vector<std::any>;

  // What listeners hear: WebRemindNotify and WebRecommendPostNotify.
  static constexpr char REMIND_NOTIFY[] = "remind_notify";
  static constexpr char RECOMMEND_POST_NOTIFY[] = "recommend_post_notify";

  virtual void remind(const WebRemindReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void recommendPost(const WebRecommendPostReq& req, const SocketCallback& callback, Args args = {}) = 0;
};

}  // namespace velmora
