#pragma once

#include "model/Chat.h"
#include "screens/Screen.h"
#include "shenghuo/appointments/AppointmentViewRender.h"
#include "shenghuo/comments/Comments.h"

namespace velmora {

class EffectGroup;
class IndexChangeEvent;
class NetStateTip;
class PullDropList;

// The first tab of a shop: the appointments that the merchant still has to accept or refuse, and below them the latest
// comment and messages.
class Deskview : public Screen {
 public:
  static constexpr char CONTROLLER[] = "shdeskviewController";

  Deskview();

 private:
  using Rows = ListOf<PullDropListDataItem>;
  using HubRows = std::shared_ptr<ListOf<RecentMessageListVo>>;

  void addList();
  void init();
  void loadOrders();
  void refreshLatestComment();
  void refreshChatData(const HubRows& rows);
  void changeStatus(int status);

  void compose();
  std::vector<Rows::Pointer> messagesByTime() const;

  void onTap(IndexChangeEvent& event);
  void onAccept(AcceptOrderEvent& event);
  void drop(const QString& id);
  void flyAway(const QString& id);

  std::vector<OrderPtr> latestOrders_;  // the oldest first
  QString accepting_;                   // id of the appointment whose accept button was tapped last
  CommentPtr latestComment_;
  HubRows latestChats_;
  const std::shared_ptr<Rows> deskListData_ = std::make_shared<Rows>();

  std::shared_ptr<NetStateTip> netState_;
  std::shared_ptr<PullDropList> mainList_;
  std::shared_ptr<EffectGroup> effectGroup_;
};

}  // namespace velmora
