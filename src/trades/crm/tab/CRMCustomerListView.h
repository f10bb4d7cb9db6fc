#pragma once

#include "crm/tab/CRMPage.h"

namespace velmora {

// The page with the customer cards, the last saved at the top. A tap opens a card.
class CRMCustomerListView : public CRMPage {
 public:
  CRMCustomerListView();

 private:
  Rows rowsFor(const CustomerCards& cards) const override;
  void sort(Rows& rows) const override;
  void onRow(const CRMCustomerContactVO& row) override;
};

}  // namespace velmora
