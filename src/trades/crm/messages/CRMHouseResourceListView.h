#pragma once

#include "crm/phone/Reaching.h"

namespace velmora {

// The screen that lists the merchant's posts. A tap on a post starts a text message about it to `users`; the screen
// stays open.
class CRMHouseResourceListView : public CRMScreen {
 public:
  explicit CRMHouseResourceListView(const QStringList& users);
};

}  // namespace velmora
