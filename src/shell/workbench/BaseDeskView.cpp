/*
 * Fills the desk with rows that suit the user's trade, and turns taps on them into
 * ClassifyBtnEvents for others to handle. The rows are added only while the group is empty, so a
 * later setUserInfo() does not rebuild them, even for another trade.
 */
#include "shell/workbench/BaseDeskView.h"

#include "events/ViewEvents.h"
#include "model/UnReadNews.h"

namespace velmora {

BaseDeskView::BaseDeskView() {
  name = "baseDesk";
  count([] { return UnReadNews::getInstance().baseDeskPrintNum.value(); },
        [] { return UnReadNews::getInstance().baseDeskRecommendNum.value(); });
}

// The order of the calls is the order of the rows. HOUSE gets check-in, posts and tools; CAR gets
// board, customers, posts and tools; other trades get posts and tools.
void BaseDeskView::setUserInfo(const std::shared_ptr<UserInfo>& userInfo) {
  if (optionGroup->numChildren() > 0) return;
  const int trade = userInfo->industryId;
  if (trade == BaseIdentityChooseType::HOUSE) addCheckInRow();
  if (trade == BaseIdentityChooseType::CAR) {
    addRow<JJOperateGroup>(&BaseDeskView::onBoard);
    addRow<MyCustomerOperateGroup>(&BaseDeskView::onCustomers);
  }
  addRow<OperateGroupTZ>(&BaseDeskView::onPosts);
  addToolsRow();
}

template <class Row>
void BaseDeskView::addRow(void (BaseDeskView::*onTap)(EventObject&)) {
  optionGroup->add<Row>()->addEventListener(TouchEvent::CLICK, listener(this, onTap));
}

void BaseDeskView::onBoard(EventObject&) {
  dispatchEvent(ClassifyBtnEvent(ClassifyBtnEvent::SHOW_JJ_VIEW, true));
}

void BaseDeskView::onCustomers(EventObject&) {
  dispatchEvent(ClassifyBtnEvent(ClassifyBtnEvent::SHOW_CUSTOMER_VIEW, true));
}

void BaseDeskView::onPosts(EventObject&) {
  const auto channel = std::make_shared<VipBrokerData>();
  channel->vid = "";
  channel->title = "我的信息";
  channel->showName = "信息管理";
  dispatchEvent(ClassifyBtnEvent(ClassifyBtnEvent::CLICK, true, false, channel));
}

}  // namespace velmora
