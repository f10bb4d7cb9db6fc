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

// The first tab of a shop: the appointments that wait for the merchant, and below them by their times the latest
// comment and the rows of the message hub.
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
  QString accepting_;                   // the one that he has confirmed last
  CommentPtr latestComment_;
  HubRows latestChats_;
  const std::shared_ptr<Rows> deskListData_ = std::make_shared<Rows>();

  std::shared_ptr<NetStateTip> netState_;
  std::shared_ptr<PullDropList> mainList_;
  std::shared_ptr<EffectGroup> effectGroup_;
};

}  // namespace velmora
