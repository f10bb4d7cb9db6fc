#pragma once

#include "screens/Pressable.h"
#include "screens/RecordRow.h"
#include "shenghuo/posts/ManagementInfoModel.h"

namespace velmora {

// A button of a post's row was tapped. It bubbles.
struct ManagementControlEvent : EventObject {
  ManagementControlEvent(const char* type, ShopPostPtr post) : EventObject(type, true), eventData(std::move(post)) {}
  const ShopPostPtr eventData;
};

// One of the shop's posts, and below it a dark bar of buttons while the record says so. A tap on one of them is a tap
// on the row as well.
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
  std::shared_ptr<Group> bar_;  // made when it is first needed: most rows never show theirs
};

}  // namespace velmora
