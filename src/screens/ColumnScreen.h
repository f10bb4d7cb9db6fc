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
  // A block whose rows are parted by hair lines.
  std::shared_ptr<VGroup> addSection();
  std::shared_ptr<Button> addButton(const Style& style, const QString& caption, std::function<void()> tapped);
  // As wide as the column, less its margins.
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
