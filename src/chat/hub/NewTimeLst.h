#pragma once

#include "model/Chat.h"
#include "runtime/ListBase.h"
#include "screens/Pressable.h"
#include "ui/badges/RecentListIconCom.h"

namespace velmora {

// A row of the message list, for a chat partner or a feed such as the visitors. It shows the newest message, its time
// and the unread count. A tap sends RecentListEvent::RECENT_LIST_ITEM_CLICK.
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
