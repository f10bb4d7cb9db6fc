#pragma once

#include "model/PostLstData.h"
#include "model/UserInfo.h"
#include "model/VipUserInfo.h"
#include "services/calls/RelayCalls.h"
#include "services/calls/WebCalls.h"
#include "services/changes/Changes.h"

namespace velmora {

// A post of a member, for whoever wants something done to it.
struct MemberPost {
  QString id, title;
  QString category = {};                     // as the promotion service groups them: "8|10"
  std::shared_ptr<PostLstData> record = {};  // the row that shows it, if there is one

  bool operator==(const MemberPost& other) const { return id == other.id; }
};

struct MemberPush {
  MemberPost post;
  int days = 0;
  bool operator==(const MemberPush&) const = default;
};

// A list of its own in which a post can stand: as a real house, or a tax-free one.
struct MemberMark {
  MemberPost post;
  int list = 0;  // QRNType
  int cityId = 0, categoryId = 0;
  bool operator==(const MemberMark&) const = default;
};

// What can be done to a member's post, in every trade and from every screen. Each answers the server's own words.
namespace MemberPostChange {
inline constexpr Change<MemberPush, QString> PUSH{"push_member_post", "推送"};
inline constexpr Change<MemberPost, QString> CANCEL_PUSH{"cancel_push_of_member_post", "取消推送"};
inline constexpr Change<MemberPost, QString> REFRESH{"refresh_member_post", "刷新"};
inline constexpr Change<MemberMark, QString> SET_MARK{"mark_member_post", "设置"};
inline constexpr Change<MemberMark, QString> CANCEL_MARK{"unmark_member_post", "取消设置"};
inline constexpr Change<MemberMark, QString> REFRESH_MARKED{"refresh_marked_member_post", "刷新"};
inline constexpr Change<MemberPost, QString> DELETE{"delete_member_post", "删除"};

// One of them, by its name, has ended, and whether it was done. Records, lists, counts and usage reports follow it: of
// an agent's listings in ListingDetailModel, from where VipHouseListView hears of it.
inline constexpr Event<MemberPost, QString, bool> ENDED{"member_post_change_ended"};
}  // namespace MemberPostChange

// Carries them out. Whoever offers them holds this bean.
class MemberPosts : public BroadcastBean {
 public:
  MemberPosts();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<VipUserInfo> vipUserInfo;

 private:
  template <class Asked>
  ChangeDefinition<Asked, QString>& add(const Change<Asked, QString>& change,
                                        void (MemberPosts::*send)(const Asked&, const Reply<QString>&));
  void vipPostPush(const MemberPush& push, const Reply<QString>& reply);
  void vipPostCancelPush(const MemberPost& post, const Reply<QString>& reply);
  void vipPostRefresh(const MemberPost& post, const Reply<QString>& reply);
  void houseVipPostDelete(const MemberPost& post, const Reply<QString>& reply);
  template <int OPERATION>
  void mark(const MemberMark& mark, const Reply<QString>& reply);
  Call promotions(const char* path, Parameters form);

  RelayCalls relay_;
};

// The address of its small picture; empty when it has none.
void getPostThumbnail(WebCalls& web, const QString& id, const Reply<QString>& reply);

}  // namespace velmora
