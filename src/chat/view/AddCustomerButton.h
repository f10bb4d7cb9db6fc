#pragma once

#include "model/UserInfo.h"
#include "ui/widgets/BackAbleHeaderBar.h"

namespace velmora {

// At the right of a chat's header: it begins a card of the customer book for the partner. A car dealer looks
// for a friend by his user name instead, so the button must not promise to add the partner.
class AddCustomerButton : public Button {
 public:
  AddCustomerButton(const BackAbleHeaderBar& header, const UserInfo& user, std::shared_ptr<Friend> partner);

 private:
  void onTap(EventObject&);

  const std::shared_ptr<Friend> partner_;
  const bool isCarDealer_;
};

}  // namespace velmora
