#pragma once

#include "model/Chat.h"
#include "runtime/ListBase.h"
#include "screens/Pressable.h"
#include "ui/badges/RecentListIconCom.h"

namespace velmora {

// A row of the recent messages: who or what, how many are unread, the newest message and its time. A tap sends
// RecentListEvent::RECENT_LIST_ITEM_CLICK with the record.
class NewTimeLst : public Pressable<Component>, public ItemRenderer {
 public:
  static constexpr double HEIGHT = 136;

  NewTimeLst();
  void setData(const std::shared_ptr<Item>& data) override;
  const std::shared_ptr<RecentMessageListVo>& data() const { return data_; }

  const std::shared_ptr<RecentListIconCom> chatImg;
  const std::shared_ptr<Label> titleTextView, disInfoTextView, timeTextView;

 protected:
  void commitProperties() override;
  void measure() override { setMeasuredSize(0, HEIGHT); }
  void layoutContents(double width, double height) override;
  void drawBackground(double, double) override { drawGround(PLAIN, titleTextView->x()); }

 private:
  std::shared_ptr<RecentMessageListVo> data_;
};

}  // namespace velmora
