#pragma once

#include "events/OwnPostsEvents.h"
#include "model/UserInfo.h"
#include "model/VipUserInfo.h"
#include "posting/myposts/OwnPost.h"
#include "screens/Page.h"
#include "services/calls/RelayCalls.h"
#include "services/calls/WebCalls.h"
#include "services/changes/Changes.h"
#include "services/membership/VIPBrokerManager.h"

namespace velmora {

namespace OwnPostsEvent {
using Post = std::shared_ptr<OwnPost>;

// Of these categories, "8|10", if he is a member; else of all.
inline constexpr PageRequest<OwnPost, QString> GET_POSTS{"get_own_posts"};
inline constexpr Request<Post> VIEW_POST{"view_own_post"};
// The row of one that something is done to. The list may have been read anew meanwhile.
struct Chosen {
  Post post;
  bool operator==(const Chosen& other) const { return post->tid == other.post->tid; }
};
// These two answer the site's words for it.
inline constexpr Change<Chosen, QString> REFRESH_POST{"refresh_own_post", "刷新"};
inline constexpr Change<Chosen, QString> DELETE_POST{"delete_own_post", "删除"};
// Answers the address of its picture.
inline constexpr Request<Post, QString> SHARE_POST{"share_own_post"};
// Opens the categories of that trade, or else of his own. Answers false when he has to choose one.
inline constexpr Request<std::optional<int>, bool> BEGIN_POST{"begin_own_post"};
}  // namespace OwnPostsEvent

// The merchant's posts on the site, and what he can do to an ordinary one.
class OwnPostsModel : public AbstractLogicModel {
 public:
  OwnPostsModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<VIPBrokerManager> vipBrokerManager;

  // A used car was published or edited.
  void updateListView();

 private:
  using Post = OwnPostsEvent::Post;

  void defineChanges();
  void getPosts(const PageQuery<QString>& page, const Answer<Page<OwnPost>>& answer);
  Outcome<Nothing> view(const Post& post);
  void share(const Post& post, const Answer<QString>& answer);
  Outcome<bool> beginPost(const std::optional<int>& chosenTrade);

  WebCalls web_;
  RelayCalls relay_;
};

}  // namespace velmora
