#pragma once

#include "screens/Columns.h"
#include "screens/PressableStripe.h"
#include "screens/Screen.h"

namespace velmora {

// A screen that is one scrolling column on grey ground: blocks of white rows, and texts and buttons between them.
class ColumnScreen : public Screen {
 protected:
  explicit ColumnScreen(const QString& title, Place place = STACK);

  std::shared_ptr<VGroup> addBlock();
  // Adds a block whose rows are separated by thin lines. The lines are the block's grey background, so each row needs a
  // background of its own.
  std::shared_ptr<VGroup> addSection();
  std::shared_ptr<Button> addButton(const Style& style, const QString& caption, std::function<void()> tapped);
  // Adds a widget that is as wide as the column, less a margin on both sides.
  template <class Widget, class... Given>
  std::shared_ptr<Widget> addInset(const Given&... given) {
    const auto holder = column->add<Group>();
    holder->setPercentWidth(100);
    const auto widget = holder->add<Widget>(given...);
    widget->setSides(PressableStripe::MARGIN);
    return widget;
  }

  const std::shared_ptr<VGroup> column;
};

}  // namespace velmora
