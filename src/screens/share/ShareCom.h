#pragma once

#include "model/ShareDataVo.h"
#include "mvc/Event.h"
#include "runtime/Clock.h"
#include "ui/component/Group.h"

namespace velmora {

// The places to which an item can be shared: the values of ShareDataVo::appType.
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

// A panel on which the merchant chooses where to share an item. A screen opens it with one call:
//
//   ShareCom::offer({.title = "我为大家推荐", .imageSource = post.picture, .dis = post.title, .disLink = post.link});
//
// A tap on a place stores the place in `data` and sends ShareToAppEvent::ITEM_CLICK. The panel stays open. For LOCK_MS,
// it ignores further taps on places.
class ShareCom : public VGroup {
 public:
  static constexpr qint64 LOCK_MS = 3000;

  // Opens a panel. When the merchant has tapped where to share the item (a ShareTarget), calls `chosen`, and then
  // broadcasts SHARE_TO_APP, which shares the item, except with OTHER. `chosen` can close the panel, which otherwise
  // stays open.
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
