#pragma once

#include "screens/Screen.h"
#include "settings/invite/InviteFriendEvent.h"

namespace velmora {

// What the campaign has brought the merchant: the total, who has invited him, and whom he has invited.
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
