#include "crm/messages/CRMChooseListView.h"

#include "ui/styles/ButtonStyles.h"

namespace velmora {
namespace {

constexpr double COUNT_BESIDE_CAPTION = 110;

}  // namespace

CRMChooseListView::CRMChooseListView(const CRMContacts& candidates) : CRMScreen("选择联系人") {
  list_->setBottom(CRMBottomBar::HEIGHT);
  list_->offer(candidates);
  list_->onTicks = [this] { showCount(); };
  list_->mayTick = [this] {
    const bool hasRoom = showNum_->msgNum() < CRMCommunicationUtils::MAX_USERS;
    if (!hasRoom) warnOfTooManyRecipients();
    return hasRoom;
  };
  operateBtn_ = body->add<CRMBottomBar>()->addButton(styles::WhiteButtonDis_34, "发送短信",
                                                     [this] { writeTo(list_->tickedNumbers()); });
  showNum_ = body->add<MessageDigital>();
  showNum_->mouseEnabled = showNum_->mouseChildren = false;
  showNum_->setHorizontalCenter(COUNT_BESIDE_CAPTION);
  showNum_->setBottom((CRMBottomBar::HEIGHT - MessageDigital::BACKGROUND_WIDTH) / 2);
  showCount();
}

void CRMChooseListView::showCount() {
  const int selectedCount = int(list_->ticked().size());
  showNum_->setMsgNum(selectedCount);
  operateBtn_->setStyle(selectedCount > 0 ? styles::WhiteButton_34_icon : styles::WhiteButtonDis_34);
}

}  // namespace velmora
