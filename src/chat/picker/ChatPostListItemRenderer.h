#pragma once

#include "chat/picker/ChatPostDataVO.h"
#include "screens/Pressable.h"
#include "screens/RecordRow.h"
#include "ui/component/CheckBox.h"

namespace velmora {

// A row with a post that can be selected. If the selected post is a rental, its row has a cell for the discount.
class ChatPostListItemRenderer : public Pressable<RecordRow<ChatPostDataVO>> {
 public:
  // An event that is sent when the cell for the discount is tapped. It bubbles up to the list.
  static constexpr char CLICK_CONCESSION[] = "CLICK_CONCESSION";

  ChatPostListItemRenderer();
  static QString idOf(const ChatPostDataVO& post) { return post.postID; }
  void setSelected(bool selected) override;

 private:
  void show(const ChatPostDataVO& post) override;
  void drawBackground(double width, double height) override;

  const std::shared_ptr<CheckBox> mark_;
  const std::shared_ptr<Label> title_, date_, category_;
  const std::shared_ptr<Group> cell_;
  const std::shared_ptr<Label> concession_;
};

}  // namespace velmora
