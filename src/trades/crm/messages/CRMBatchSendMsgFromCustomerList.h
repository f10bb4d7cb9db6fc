#pragma once

#include "crm/phone/Reaching.h"

namespace velmora {

// The screen that lists all cards, so that the merchant can tick the recipients of one message. Nothing opens it yet.
class CRMBatchSendMsgFromCustomerList : public Reaching<Screen> {
 public:
  CRMBatchSendMsgFromCustomerList();
};

}  // namespace velmora
