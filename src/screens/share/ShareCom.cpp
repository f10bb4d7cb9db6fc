/*
 * Builds the share panel, two rows of four targets and a cancel button, and reports the choice.
 * The panel from offer() works on its own copy of the item: a tap writes the target into that copy
 * and dispatches ITEM_CLICK, whose listener passes the same copy first to `chosen` and then to the
 * broadcast.
 */
#include "screens/share/ShareCom.h"

#include "events/ViewEvents.h"
#include "mvc/Framework.h"
#include "screens/share/ShareButton.h"
#include "ui/core/PopUpManager.h"
#include "ui/styles/ButtonStyles.h"

namespace velmora {
namespace {

constexpr double PANEL_PADDING = 24, PANEL_GAP = 12, CANCEL_HEIGHT = 88;

constexpr struct {
  const char *id, *picture, *caption;
} TARGET_ROWS[2][4] = {
    {{ShareTarget::MOMENTS, "pengyouquan", "朋友圈"},
     {ShareTarget::WECHAT_FRIENDS, "weixin", "微信好友"},
     {ShareTarget::SINA_WEIBO, "weibo", "新浪微博"},
     {ShareTarget::SMS, "duanxin", "短信"}},
    {{ShareTarget::TENCENT_WEIBO, "tengxunweibo", "腾讯微博"},
     {ShareTarget::QZONE, "qqzone", "QQ空间"},
     {ShareTarget::QQ_FRIENDS, "qqfriends", "QQ好友"},
     {ShareTarget::OTHER, "other", "其他"}},
};

}  // namespace

void ShareCom::offer(const ShareDataVo& item, std::function<void(const ShareDataVo&)> chosen) {
  const auto panel = std::make_shared<ShareCom>(std::make_shared<ShareDataVo>(item));
  // Captures the data, not the panel: a panel whose own listener held a shared pointer to it would
  // never be freed.
  panel->addEventListener(ShareToAppEvent::ITEM_CLICK, [data = panel->data, chosen = std::move(chosen)](EventObject&) {
    if (chosen) chosen(*data);
    Framework::getInstance().broadcast(IMEvent::SHARE_TO_APP, data);
  });
  PopUpManager::getInstance().showWindow(panel, PopUpManager::POPUP_ALIGN_BOTTOM, PopUpManager::MOTION_SLIDE_FROM_DOWN,
                                         true);
}

ShareCom::ShareCom(std::shared_ptr<ShareDataVo> data) : data(std::move(data)) {
  setPercentWidth(100);
  setMaxSize(PopUpManager::DIALOG_WIDTH, 1e9);
  setBackgroundColor(0xF5F2F0);
  setGap(PANEL_GAP);
  setPadding(PANEL_PADDING, PANEL_PADDING);
  add<Label>(styles::GrayLabel_28_center_wrap, "分享到")->setPercentWidth(100);
  for (const auto& targets : TARGET_ROWS) {
    const auto row = add<HGroup>();
    row->setPercentWidth(100);
    for (const auto& target : targets)
      row->add<ShareButton>(target.picture, target.caption)
          ->addEventListener(TouchEvent::CLICK, [this, id = target.id](EventObject&) { choose(id); });
  }
  const auto cancelBtn = add<Button>(styles::WhiteButton_34_icon, "取消");
  cancelBtn->fillWidth(CANCEL_HEIGHT);
  // Sends no ITEM_CLICK, so neither `chosen` nor the broadcast runs.
  cancelBtn->addEventListener(TouchEvent::CLICK, [](EventObject&) { PopUpManager::getInstance().cleanPool(); });
}

void ShareCom::choose(const QString& target) {
  // A second tap must return before it changes appType, since receivers of the first one may still
  // hold the same object.
  if (lock_.running()) return;
  // The timer has nothing to do at its end; only running() is asked.
  lock_.start(LOCK_MS, [] {});
  data->appType = target;
  dispatchEvent(ShareToAppEvent(ShareToAppEvent::ITEM_CLICK, true));
}

}  // namespace velmora
