#pragma once

#include "runtime/ListBase.h"
#include "screens/Pressable.h"
#include "ui/component/Label.h"

namespace velmora {

// One of the merchant's quick replies.
struct QuickReply : Item {
  explicit QuickReply(const QString& content) : content(content) {}
  QString content;
};

// Its row. A tap is told by the list, as a ReplyListEvent with the record.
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
