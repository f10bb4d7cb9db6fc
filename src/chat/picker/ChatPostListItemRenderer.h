#pragma once

#include "chat/picker/ChatPostDataVO.h"
#include "screens/Pressable.h"
#include "screens/RecordRow.h"
#include "ui/component/CheckBox.h"

namespace velmora {

// A post that can be picked. The picked one, if it is a rental, has a cell for its discount.
class ChatPostListItemRenderer : public Pressable<RecordRow<ChatPostDataVO>> {
 public:
  // That cell was tapped. It bubbles.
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
