#pragma once

#include "crm/CRMCustomerEvents.h"
#include "crm/phone/CRMCommunicationUtils.h"
#include "mvc/Framework.h"
#include "screens/Screen.h"
#include "ui/alerts/Hints.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

inline void warnOfTooManyRecipients() {
  showWarning(QString("所选联系人已到达%1人上限").arg(CRMCommunicationUtils::MAX_USERS));
}

// A screen or a panel from which customers are called and texted.
template <class Base>
class Reaching : public Base {
 protected:
  using Base::Base;

  void call(const QString& tel, CRMCallTelFromType from) {
    this->ask(CRMCustomerEvents::CALL_CRM_TELPHONE, CRMCall{tel, from});
  }
  // By way of the merchant's posts, if he has any.
  void writeTo(const QStringList& tels) {
    if (tels.isEmpty()) return showWarning("请选择用户");
    if (tels.size() > CRMCommunicationUtils::MAX_USERS) return warnOfTooManyRecipients();
    const auto goOn = [this, tels](bool hasPosts) {
      if (!ViewNavigator::instance().isSeen(*this)) return;
      if (hasPosts) return Framework::getInstance().broadcast(CRMCustomerEvents::SHOW_HOUSE_RESOURCE_LIST_VIEW, tels);
      compose({tels});
    };
    // Where the server does not tell, he has none: a plain message needs no line.
    this->ask(CRMCustomerEvents::SMS_CRM_TELPHONE, {}, Cover::BUSY, goOn).orElse([goOn](const Failure&) {
      goOn(false);
    });
  }
  void compose(const CRMMessage& message) { this->ask(CRMCustomerEvents::SEND_SMS_CRM_TELPHONE, message); }
};

// A screen that lies over the customer tab, which sets its page up again when the merchant is back.
class CRMScreen : public Reaching<Screen> {
 public:
  explicit CRMScreen(const QString& title) : Reaching(title) {}

  void leave() override {
    Screen::leave();
    Framework::getInstance().broadcast(CRMCustomerEvents::CLOSE_CRM_CUSTOMERCARD_VIEW);
  }
};

}  // namespace velmora
