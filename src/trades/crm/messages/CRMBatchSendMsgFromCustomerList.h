#pragma once

#include "crm/phone/Reaching.h"

namespace velmora {

// All cards, to tick the recipients of one message among them. Nothing opens it yet.
class CRMBatchSendMsgFromCustomerList : public Reaching<Screen> {
 public:
  CRMBatchSendMsgFromCustomerList();
};

}  // namespace velmora
