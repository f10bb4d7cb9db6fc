#pragma once

#include "model/UserInfo.h"
#include "ui/widgets/BackAbleHeaderBar.h"

namespace velmora {

// The button in a chat's header that opens a form to add the partner to the customer book, the merchant's own list of
// customers. For a car dealer, it opens the search for friends instead. It then has another caption, since it does not
// add the partner.
class AddCustomerButton : public Button {
 public:
  AddCustomerButton(const BackAbleHeaderBar& header, const UserInfo& user, std::shared_ptr<Friend> partner);

 private:
  void onTap(EventObject&);

  const std::shared_ptr<Friend> partner_;
  const bool isCarDealer_;
};

}  // namespace velmora
