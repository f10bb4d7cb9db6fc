#pragma once

#include "crm/parts/TickList.h"
#include "crm/phone/Reaching.h"
#include "ui/badges/MessageDigital.h"

namespace velmora {

// The screen on which the merchant ticks the recipients of one message. It stays open below the screens that it opens.
class CRMChooseListView : public CRMScreen {
 public:
  explicit CRMChooseListView(const CRMContacts& candidates);

 private:
  void showCount();

  const std::shared_ptr<TickList<>> list_ = body->add<TickList<>>();
  std::shared_ptr<Button> operateBtn_;
  std::shared_ptr<MessageDigital> showNum_;
};

}  // namespace velmora
