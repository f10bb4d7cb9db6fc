#pragma once

#include "crm/parts/TickList.h"
#include "crm/phone/Reaching.h"
#include "ui/widgets/BatchOperateGroup.h"

namespace velmora {

// The screen that lists the address book, so that the merchant can tick the contacts that are to become cards.
class CRMBatchToCustomerFromMailListView : public CRMScreen {
 public:
  CRMBatchToCustomerFromMailListView();

 private:
  void showTicks();
  void importTicked();

  const std::shared_ptr<TickList<>> mailList_ = body->add<TickList<>>();
  const std::shared_ptr<BatchOperateGroup> bar_ = body->add<BatchOperateGroup>();
  Timer leaving_;
};

}  // namespace velmora
