#pragma once

#include "model/ShareDataVo.h"
#include "mvc/Event.h"
#include "runtime/Clock.h"
#include "ui/component/Group.h"

namespace velmora {

// Where an item can go: the values of ShareDataVo::appType.
namespace ShareTarget {
inline constexpr char MOMENTS[] = "pengYouQuan";
inline constexpr char WECHAT_FRIENDS[] = "weiXinFriends";
inline constexpr char SINA_WEIBO[] = "xinLangWeiBo";
inline constexpr char SMS[] = "shortMessage";
inline constexpr char TENCENT_WEIBO[] = "tengXunWeiBo";
inline constexpr char QZONE[] = "qqZone";
inline constexpr char QQ_FRIENDS[] = "qqFriends";
inline constexpr char OTHER[] = "other";
}  // namespace ShareTarget

// The panel of the places to which an item can be shared. A screen that offers sharing says no more than:
//
//   ShareCom::offer({.title = "我为大家推荐", .imageSource = post.picture, .dis = post.title, .disLink = post.link});
//
// A tapped target is written into the record and sends ShareToAppEvent::ITEM_CLICK. The panel stays open, and takes no
// other target for a while.
class ShareCom : public VGroup {
 public:
  static constexpr qint64 LOCK_MS = 3000;

  // Raises a panel whose choice is broadcast as SHARE_TO_APP. The opener hears of it first, for a report of its own or
  // to close the panel.
  static void offer(const ShareDataVo& item, std::function<void(const ShareDataVo&)> chosen = {});

  explicit ShareCom(std::shared_ptr<ShareDataVo> data);

  const std::shared_ptr<ShareDataVo> data;

 private:
  void choose(const QString& target);

  Timer lock_;
};

namespace IMEvent {
inline constexpr Event<std::shared_ptr<ShareDataVo>> SHARE_TO_APP{"share_to_app"};
}  // namespace IMEvent

}  // namespace velmora
