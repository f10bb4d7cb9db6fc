#pragma once

#include "runtime/ListBase.h"
#include "screens/Pressable.h"
#include "ui/component/Label.h"

namespace velmora {

// A stored text. A tap on it adds it to the text in the input field.
struct QuickReply : Item {
  explicit QuickReply(const QString& content) : content(content) {}
  QString content;
};

// The row of a quick reply. After a tap, the list sends a ReplyListEvent with the row's QuickReply.
class ReplyListItemRenderer : public Pressable<Component>, public ItemRenderer {
 public:
  explicit ReplyListItemRenderer(ListBase& list);
  void setData(const std::shared_ptr<Item>& data) override;

 protected:
  void measure() override { setMeasuredSize(0, 70); }
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  std::shared_ptr<QuickReply> data_;
  const std::shared_ptr<Label> label_;
};

}  // namespace velmora
