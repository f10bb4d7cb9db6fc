#pragma once

#include "model/UserInfo.h"
#include "model/VipUserInfo.h"
#include "services/membership/VIPBrokerManager.h"

namespace velmora {

struct PostPush {
  QString infoId;
  int cateID = 0;  // for the usage report
  int days = 0;
};

namespace PostPushEvent {
inline constexpr Request<PostPush> PUSH{"push_new_post"};
inline constexpr Request<PostPush> CANCEL_PUSH{"cancel_push_of_new_post"};
}  // namespace PostPushEvent

// Gives a member's new post its priority in the site's lists, or takes that back.
class PostPushModel : public AbstractLogicModel {
 public:
  PostPushModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<VIPBrokerManager> vipBrokerManager;

 private:
  void push(const PostPush& post, const Answer<Nothing>& answer);
  void cancelPush(const PostPush& post, const Answer<Nothing>& answer);
  void end(const Outcome<Nothing>& verdict, const Answer<Nothing>& answer);
};

}  // namespace velmora
