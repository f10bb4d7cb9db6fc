#pragma once

#include "crm/phone/Reaching.h"

namespace velmora {

// The merchant's posts, of which a tap puts one into the message to these numbers. It stays open afterwards.
class CRMHouseResourceListView : public CRMScreen {
 public:
  explicit CRMHouseResourceListView(const QStringList& users);
};

}  // namespace velmora
