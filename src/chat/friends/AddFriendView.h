#pragma once

#include "model/Friend.h"
#include "screens/Screen.h"
#include "ui/component/List.h"
#include "ui/widgets/NewSearchTextInput.h"

namespace velmora {

// The screen on which the merchant searches for a user by account name. Calls `chosen` with the user whom the merchant
// has tapped and confirmed.
class AddFriendView : public Screen {
 public:
  using Chosen = std::function<void(const std::shared_ptr<Friend>&)>;

  explicit AddFriendView(Chosen chosen);
  void leave() override;

 private:
  void onCreated(EventObject&);
  void search(EventObject&);
  void confirm(IndexChangeEvent& tap);

  const Chosen chosen_;
  const std::shared_ptr<ListOf<Friend>> searchResultListData_ = std::make_shared<ListOf<Friend>>();
  std::shared_ptr<NewSearchTextInput> searchInput_;
};

}  // namespace velmora
