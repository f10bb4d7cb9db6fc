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

// Returns the merchant's posts. If the merchant has a paid membership, returns only those in the given categories, such
// as "8|10"; an empty text means all. For other merchants, always returns all.
inline constexpr PageRequest<OwnPost, QString> GET_POSTS{"get_own_posts"};
inline constexpr Request<Post> VIEW_POST{"view_own_post"};
// The post that is to be changed. Compared by id, since the list may have been read again in between.
struct Chosen {
  Post post;
  bool operator==(const Chosen& other) const { return post->tid == other.post->tid; }
};
// These two return the site's words about the result.
inline constexpr Change<Chosen, QString> REFRESH_POST{"refresh_own_post", "刷新"};
inline constexpr Change<Chosen, QString> DELETE_POST{"delete_own_post", "删除"};
// Returns the address of the post's picture, which is needed to share the post.
inline constexpr Request<Post, QString> SHARE_POST{"share_own_post"};
// Starts a new post in a trade (a BaseIdentityChooseType); nullopt means the merchant's own trade. Returns false if the
// trade is neither houses nor cars: then let the merchant choose one of these two.
inline constexpr Request<std::optional<int>, bool> BEGIN_POST{"begin_own_post"};
}  // namespace OwnPostsEvent

// Reads the merchant's posts on the site. Refreshes, deletes, opens and shares single ones.
class OwnPostsModel : public AbstractLogicModel {
 public:
  OwnPostsModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<VIPBrokerManager> vipBrokerManager;

  // Call it when a used car was published or edited, to update the lists of the merchant's posts.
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
