#pragma once

#include "ui/component/Group.h"
#include "ui/component/Label.h"

namespace velmora {

// Gives labels that share a line their usual font size, or a slightly smaller one if their texts do not fit into
// `room`.
void fitInto(double room, int usualSize, const std::vector<std::shared_ptr<Label>>& labels);

// A line of text that ends with something important, such as a price or a day. If there is too little room, the font
// gets smaller. If that is not enough, the text before the end is cut.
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
