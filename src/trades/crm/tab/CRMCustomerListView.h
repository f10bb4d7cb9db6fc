#pragma once

#include "crm/tab/CRMPage.h"

namespace velmora {

// The cards, the one saved last at the top. A tap opens one.
class CRMCustomerListView : public CRMPage {
 public:
  CRMCustomerListView();

 private:
  Rows rowsFor(const CustomerCards& cards) const override;
  void sort(Rows& rows) const override;
  void onRow(const CRMCustomerContactVO& row) override;
};

}  // namespace velmora
