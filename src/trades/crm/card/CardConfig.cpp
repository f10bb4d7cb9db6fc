#include "crm/CRMConfig.h"
#include "crm/card/CRMAddFollowupView.h"
#include "crm/card/CRMCustomerDetailInfoView.h"
#include "crm/card/CRMCustomerDetailInfoViewModel.h"
#include "crm/store/CustomersProxy.h"
#include "events/CustomerBookEvents.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"

namespace velmora {
namespace {

class CustomerCardController : public CRMController {
 public:
  // A talk knows nobody's telephone number, by which cards differ: the merchant says whether it is another customer.
  void showCard(const std::shared_ptr<CRMCustomerCardVO>& card, const QString& showType) {
    const auto show = [this, card, showType] { open<CRMCustomerDetailInfoView>(card, showType); };
    if (showType != CustomerInfoShowType::ADD_NEW) return show();
    if (const auto full = CustomersProxy::getInstance().refusal()) return showWarning(full->text);
    if (card->cFrom != CRMCustomerFromType::ChatVisitor || !hasCardFromTalk(card->cName)) return show();
    AlertView::ask(QString("客户名片中已有“%1”，仍要新建吗？").arg(card->name()), bound(show));
  }

 private:
  static bool hasCardFromTalk(const QString& name) {
    const auto cards = CustomersProxy::getInstance().selectCustomers().value_or(CustomerCards());
    return std::ranges::any_of(cards, [&](const CardPtr& one) {
      return one->cFrom == CRMCustomerFromType::ChatVisitor && one->cName == name;
    });
  }
};

class CRMAddFollowupViewController : public ScreenController {
 public:
  void showView(const OnFollowUp& saved) { show(std::make_shared<CRMAddFollowupView>(saved), MotionType::SLIDE_TO_UP); }
};

}  // namespace

void CRMConfig::declareCard() {
  bean<CRMCustomerDetailInfoViewModel>("crmCustomerDetailInfoViewModel");
  controller<CustomerCardController>("crmaddCustomerController")
      .with(&CRMController::model, "crmCustomerDetailInfoViewModel")
      .on(IMEvent::SHOW_CUSTOMER_DETAIL_VIEW, &CustomerCardController::showCard);
  bean<CRMAddFollowupViewController>("crmaddFollowupController")
      .on(CRMCustomerEvents::SHOW_CUSTOMERCARD_VIEW, &CRMAddFollowupViewController::showView);
}

}  // namespace velmora
