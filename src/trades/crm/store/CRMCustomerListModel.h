#pragma once

#include "crm/store/CustomersProxy.h"
#include "mvc/BeanBase.h"

namespace velmora {

// Provides the customer cards for the screens that list them. The cards are read from this device, so this also works
// while the app is offline.
class CRMCustomerListModel : public AbstractLogicModel {
 public:
  CRMCustomerListModel() {
    serve(CRMCustomerEvents::GET_CUSTOMERS_DATA, []() -> Outcome<CustomerCards> {
      if (const auto cards = CustomersProxy::getInstance().selectCustomers()) return *cards;
      return Failure{ResultCode::FAIL_SERVER_DATA, "客户名片加载失败，请重新尝试"};
    });
  }
};

}  // namespace velmora
