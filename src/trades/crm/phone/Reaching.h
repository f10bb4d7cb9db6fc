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

// The base of screens and panels from which the merchant calls and texts customers.
template <class Base>
class Reaching : public Base {
 protected:
  using Base::Base;

  void call(const QString& tel, CRMCallTelFromType from) {
    this->ask(CRMCustomerEvents::CALL_CRM_TELPHONE, CRMCall{tel, from});
  }
  // Starts a text message. If the merchant has posts, a screen opens first on which they can choose one to offer.
  void writeTo(const QStringList& tels) {
    if (tels.isEmpty()) return showWarning("请选择用户");
    if (tels.size() > CRMCommunicationUtils::MAX_USERS) return warnOfTooManyRecipients();
    const auto goOn = [this, tels](bool hasPosts) {
      if (!ViewNavigator::instance().isSeen(*this)) return;
      if (hasPosts) return Framework::getInstance().broadcast(CRMCustomerEvents::SHOW_HOUSE_RESOURCE_LIST_VIEW, tels);
      compose({tels});
    };
    // If the server does not answer, go on without posts: a plain message needs no connection.
    this->ask(CRMCustomerEvents::SMS_CRM_TELPHONE, {}, Cover::BUSY, goOn).orElse([goOn](const Failure&) {
      goOn(false);
    });
  }
  void compose(const CRMMessage& message) { this->ask(CRMCustomerEvents::SEND_SMS_CRM_TELPHONE, message); }
};

// A screen that opens above the customer tab. When the merchant goes back, the tab updates its page.
class CRMScreen : public Reaching<Screen> {
 public:
  explicit CRMScreen(const QString& title) : Reaching(title) {}

  void leave() override {
    Screen::leave();
    Framework::getInstance().broadcast(CRMCustomerEvents::CLOSE_CRM_CUSTOMERCARD_VIEW);
  }
};

}  // namespace velmora
