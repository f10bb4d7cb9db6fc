#pragma once

#include "ui/component/Group.h"
#include "ui/component/Label.h"

namespace velmora {

// Writes labels that share a line in their usual size or, where their texts do not fit the room, a little smaller.
void fitInto(double room, int usualSize, const std::vector<std::shared_ptr<Label>>& labels);

// A line of text whose end is to be read whole, such as a price or a day. Without room for all of it, it is written
// smaller, and then what stands before the end is cut.
class TailedLabel : public HGroup {
 public:
  explicit TailedLabel(const Style& style);

  void setText(const QString& text, const QString& tail = {});

 protected:
  void layoutContents(double width, double height) override;

 private:
  const int size_;
  const std::shared_ptr<Label> text_, tail_;
};

}  // namespace velmora
