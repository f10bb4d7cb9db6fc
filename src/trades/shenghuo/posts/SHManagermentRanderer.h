#pragma once

#include "screens/Pressable.h"
#include "screens/RecordRow.h"
#include "shenghuo/posts/ManagementInfoModel.h"

namespace velmora {

// Sent when a button in a post's row is tapped. The event bubbles.
struct ManagementControlEvent : EventObject {
  ManagementControlEvent(const char* type, ShopPostPtr post) : EventObject(type, true), eventData(std::move(post)) {}
  const ShopPostPtr eventData;
};

// A row with one of the shop's posts. If `isShowMenu` is set in the post, a bar with buttons is below it. A tap on a
// button also counts as a tap on the row.
class SHManagermentRanderer : public Pressable<RecordRow<InfoManagerVO>> {
 public:
  static constexpr char ITEM_REFRESH[] = "shmanagermentranderer_itme_refresh";
  static constexpr char ITEM_DELETE[] = "shmanagermentranderer_item_delete";
  static constexpr char ITEM_CLICK[] = "shmanagermentranderer_item_click";
  static constexpr char ITEM_SHARE[] = "shmanagermentranderer_item_share";

  SHManagermentRanderer();
  static QString idOf(const InfoManagerVO& post) { return post.id; }

 protected:
  void measure() override;
  void drawBackground(double width, double height) override;

 private:
  void show(const InfoManagerVO& post) override;
  void addBar();

  std::shared_ptr<Label> title_, visits_, time_;
  std::shared_ptr<Group> bar_;  // the bar of buttons; null until it is first needed, since most rows never show one
};

}  // namespace velmora
