#pragma once

#include "runtime/ListBase.h"
#include "text/TextBlock.h"
#include "ui/imcomponents/IIMComponent.h"

namespace velmora {

// The list of the older kit of widgets. Call setTextOf() to show rows of text, or set a renderer for rows of another
// kind. No screen uses it yet.
class IMList : public IIMComponent<ListBase> {
 public:
  void setTextOf(std::function<QString(const Item&)> textOf);
  // Font size and height of the rows of text that setTextOf() creates.
  void im_FontSize(int size) { change(style_.sizePx, size); }
  void im_scaleLineHeight(int height) { change(rowHeight_, height); }

 private:
  class Row;
  void change(double& field, int value);
  void makeRows();

  std::function<QString(const Item&)> textOf_;
  TextStyle style_{.color = 0xff40352d, .sizePx = 34, .align = TextStyle::CENTER, .maxLines = 1};
  double rowHeight_ = 88;
};

}  // namespace velmora
