/*
 * Sets up the header button and handles its tap. The constructor reads the industry once into
 * isCarDealer_, which then selects both the caption and the action, so the two always agree. Taps
 * are broadcast through Framework, since the button is no model.
 */
#include "chat/view/AddCustomerButton.h"

#include "chat/Reports.h"
#include "chat/friends/FriendEvents.h"
#include "events/CustomerBookEvents.h"
#include "model/CRMCustomerCardVO.h"
#include "mvc/Framework.h"
#include "ui/styles/ButtonStyles.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr double ADD_MARGIN = 16;

}  // namespace

AddCustomerButton::AddCustomerButton(const BackAbleHeaderBar& header, const UserInfo& user,
                                     std::shared_ptr<Friend> partner)
    : Button(styles::YellowButton_34_icon),
      partner_(std::move(partner)),
      isCarDealer_(user.industryId == BaseIdentityChooseType::CAR) {
  setText(isCarDealer_ ? "找好友" : "加客户");
  setRight(ADD_MARGIN);
  // Takes its top and height from the header's bar, to line up with the bar's content.
  setTop(header.headBarTop);
  setHeight(header.headBarContentHeight);
  addEventListener(TouchEvent::CLICK, listener(this, &AddCustomerButton::onTap));
}

void AddCustomerButton::onTap(EventObject&) {
  if (isCarDealer_) {
    ReportLog::report(ReportLogData::CAR_ADDFRIEND_CLICK);
    return Framework::getInstance().broadcast(IMEvent::SHOW_ADD_FRIEND_VIEW);
  }
  // Reads the name at the time of the tap, so the form gets the partner's current one.
  const CRMCustomerCardVO card(CRMCustomerFromType::ChatVisitor, partner_->showName.value());
  Framework::getInstance().broadcast(IMEvent::SHOW_CUSTOMER_DETAIL_VIEW, std::make_shared<CRMCustomerCardVO>(card),
                                     QString(CustomerInfoShowType::ADD_NEW));
}

}  // namespace velmora
