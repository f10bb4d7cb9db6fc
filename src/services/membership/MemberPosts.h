#pragma once

#include "model/PostLstData.h"
#include "model/UserInfo.h"
#include "model/VipUserInfo.h"
#include "services/calls/RelayCalls.h"
#include "services/calls/WebCalls.h"
#include "services/changes/Changes.h"

namespace velmora {

// A member's post, as it is passed to the changes in MemberPostChange.
struct MemberPost {
  QString id, title;
  // The category, as in VipBrokerData::vid: one id, or "8|10" for both kinds of rent. Empty for the post of a car.
  QString category = {};
  std::shared_ptr<PostLstData> record = {};  // the row that shows it, if there is one

  bool operator==(const MemberPost& other) const { return id == other.id; }
};

struct MemberPush {
  MemberPost post;
  int days = 0;
  bool operator==(const MemberPush&) const = default;
};

// A house post, and a special list in which the merchant can show it: that of genuine offers ("诚信房源") or that of
// tax-free ones ("免税房源").
struct MemberMark {
  MemberPost post;
  int list = 0;  // the list's QRNType: QRN_REALHOUSE or QRN_FREETAX
  int cityId = 0, categoryId = 0;
  bool operator==(const MemberMark&) const = default;
};

// The changes that a member can make to a post, on any screen. PUSH (优先推送) shows the post in the site's lists for
// some days, and CANCEL_PUSH ends that. Each answer is a text from the server, which may be empty. For the post of a
// car, use only DELETE: trades/car/posts has the other changes.
namespace MemberPostChange {
inline constexpr Change<MemberPush, QString> PUSH{"push_member_post", "推送"};
inline constexpr Change<MemberPost, QString> CANCEL_PUSH{"cancel_push_of_member_post", "取消推送"};
inline constexpr Change<MemberPost, QString> REFRESH{"refresh_member_post", "刷新"};
inline constexpr Change<MemberMark, QString> SET_MARK{"mark_member_post", "设置"};
inline constexpr Change<MemberMark, QString> CANCEL_MARK{"unmark_member_post", "取消设置"};
inline constexpr Change<MemberMark, QString> REFRESH_MARKED{"refresh_marked_member_post", "刷新"};
inline constexpr Change<MemberPost, QString> DELETE{"delete_member_post", "删除"};

// Sent after a change above has succeeded or failed. Carries the post, the name of the change, and true after a
// success. If no answer has come, it carries false, although the change may have been made.
inline constexpr Event<MemberPost, QString, bool> ENDED{"member_post_change_ended"};
}  // namespace MemberPostChange

// Defines how the changes of MemberPostChange are sent. They cannot be made before this bean exists. The framework
// creates it together with the first bean that has a field for it. So if a screen asks for these changes, its model
// must have such a field, set by the configuration, even if the model does not use it.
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

// Reads the address of the post's small picture; empty if it has none.
void getPostThumbnail(WebCalls& web, const QString& id, const Reply<QString>& reply);

}  // namespace velmora
