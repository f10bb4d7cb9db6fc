/*
 * Declares which events open the card screens. The detail screen gets a controller with the view
 * model as its model; the follow-up screen has its own controller, which hands the callback on to
 * the view.
 */
#include "crm/CRMConfig.h"
#include "crm/card/CRMAddFollowupView.h"
#include "crm/card/CRMCustomerDetailInfoView.h"
#include "crm/card/CRMCustomerDetailInfoViewModel.h"
#include "events/CustomerBookEvents.h"

namespace velmora {
namespace {

class CRMAddFollowupViewController : public ScreenController {
 public:
  // Each request gets a new view, since the view is built around the asker's callback.
  void showView(const OnFollowUp& saved) { show(std::make_shared<CRMAddFollowupView>(saved), MotionType::SLIDE_TO_UP); }
};

}  // namespace

void CRMConfig::declareCard() {
  bean<CRMCustomerDetailInfoViewModel>("crmCustomerDetailInfoViewModel");
  controller("crmaddCustomerController")
      .with(&CRMController::model, "crmCustomerDetailInfoViewModel")
      .on(IMEvent::SHOW_CUSTOMER_DETAIL_VIEW,
          &CRMController::open<CRMCustomerDetailInfoView, std::shared_ptr<CRMCustomerCardVO>, QString>);
  bean<CRMAddFollowupViewController>("crmaddFollowupController")
      .on(CRMCustomerEvents::SHOW_CUSTOMERCARD_VIEW, &CRMAddFollowupViewController::showView);
}

}  // namespace velmora
