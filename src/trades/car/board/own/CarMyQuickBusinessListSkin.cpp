/*
 * Builds the labels and buttons of a card once, in the constructor; show() then sets all that
 * depends on the post, so nothing of a former record remains.
 */
#include "car/board/own/CarMyQuickBusinessListSkin.h"

#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr double OWN_POSTS_GAP = 10;
constexpr QSizeF LARGEST_STATE{240, 48};
constexpr Style OWN_STATE{.color = 0xF54F40, .size = 30, .fontName = fonts::LIGHT};

}  // namespace

CarMyQuickBusinessListSkin::CarMyQuickBusinessListSkin() : QuickBusinessCard(BELOW_TEXT, OWN_POSTS_GAP) {
  origin_ = line->add<Label>(styles::GrayLabel_30);
  origin_->setPercentWidth(100);
  state_ = line->add<Label>(OWN_STATE);
  state_->setMaxSize(LARGEST_STATE.width(), LARGEST_STATE.height());
  addEntry("分享", "resource3_0/car/quick_business_fenxiang.png", QuickItemEvent::FENXIANG_CLICK);
  addEntry("删除", "resource3_0/car/quick_business_delete.png", QuickItemEvent::ITEM_DELETE_CLICK)->tapGuardMs =
      LOOK_MS;
  update_ = addEntry("刷新", "resource3_0/car/quick_business_update.png", QuickItemEvent::UPDATE_CLICK);
}

void CarMyQuickBusinessListSkin::show(const Record& post) {
  // With the city "北京" and the time "10:30" the text is "北京（10:30）"; without a time it is just
  // "北京", with no empty brackets.
  origin_->setText(post.city + (post.showTime.isEmpty() ? QString() : "（" + post.showTime + "）"));
  // Compares a range, so it relies on the order of the states: a new one between UNDER_REVIEW and
  // EXPIRED would also show its text.
  const bool isOffTheBoard = post.state >= Record::UNDER_REVIEW && post.state <= Record::EXPIRED;
  state_->setText(isOffTheBoard ? post.stateTxt : QString());
  menu->offer(*update_, post.state == Record::SHOWN || post.state == Record::EXPIRED);
}

}  // namespace velmora
