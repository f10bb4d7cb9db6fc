#include "crm/CRMConfig.h"
#include "crm/card/CRMAddFollowupView.h"
#include "crm/card/CRMCustomerDetailInfoView.h"
#include "crm/card/CRMCustomerDetailInfoViewModel.h"
#include "crm/store/CustomersProxy.h"
#include "events/IMEvent.h"
#include "ui/alerts/AlertView.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

class CustomerCardController : public CRMController {
 public:
  // A talk knows nobody's telephone number, by which cards differ: the merchant says whether it is the same customer.
  void showCard(const std::shared_ptr<CRMCustomerCardVO>& card, const QString& showType) {
    const auto create = [this, card, showType] { open<CRMCustomerDetailInfoView>(card, showType); };
    const CardPtr known = card->cFrom == CRMCustomerFromType::ChatVisitor ? cardFromTalk(card->cName) : nullptr;
    if (!known || showType != CustomerInfoShowType::ADD_NEW) return create();
    const auto show = [this, known] {
      // Two of them would write over each other.
      ViewNavigator& screens = ViewNavigator::instance();
      const auto former = screens.getViewByClass<CRMCustomerDetailInfoView>();
      if (!former || former->tel() != known->cTel)
        return open<CRMCustomerDetailInfoView>(std::make_shared<CRMCustomerCardVO>(*known),
                                               QString(CustomerInfoShowType::SHOW_DETAIL));
      screens.pushView(former);
      // The follow-up that he is writing stays above its card, which would else close before it and lose it.
      if (const auto followUp = screens.getViewByClass<CRMAddFollowupView>()) screens.pushView(followUp);
    };
    AlertView::ask(QString("客户名片中已有“%1”，要打开吗？").arg(known->name()),
                   {{"新建名片", {bound(create)}}, {"打开", {bound(show)}}});
  }

 private:
  static CardPtr cardFromTalk(const QString& name) {
    const auto cards = CustomersProxy::getInstance().selectCustomers().value_or(CustomerCards());
    const auto known = std::ranges::find_if(cards, [&](const CardPtr& one) {
      return one->cFrom == CRMCustomerFromType::ChatVisitor && one->cName == name;
    });
    return known == cards.end() ? nullptr : *known;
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
