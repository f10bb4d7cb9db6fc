#pragma once

#include "screens/Screen.h"
#include "settings/invite/InviteFriendEvent.h"

namespace velmora {

// Shows what the merchant has earned in the campaign: the total, who has invited them, and whom they have invited.
class InviteMoneyListView : public Screen {
 public:
  InviteMoneyListView();

 private:
  void setTotalMoney(std::optional<quint32> yuan);
  void append(const RewardLines& lines);
  void loadInvited();

  const std::shared_ptr<ListOf<RewardLine>> listData = std::make_shared<ListOf<RewardLine>>();
  std::shared_ptr<Label> totalLabel, msgGroup;
};

}  // namespace velmora
