#pragma once

#include "crm/store/CustomersProxy.h"
#include "mvc/BeanBase.h"

namespace velmora {

// Hands the cards to the screens that list them, online or not.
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
