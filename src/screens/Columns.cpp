/*
 * Builds a screen's layout parts and returns the one that the caller fills. Width, gap and padding
 * are set here, so callers just add children.
 */
#include "screens/Columns.h"

#include "runtime/Scroller.h"

namespace velmora {

std::shared_ptr<VGroup> addColumn(Element& parent, double gap, double padding) {
  const auto column = parent.add<VGroup>();
  column->setPercentWidth(100);
  column->setGap(gap);
  column->setPadding(padding, padding);
  return column;
}

std::shared_ptr<VGroup> addScrollingColumn(Element& parent, double gap, double padding) {
  const auto scroller = parent.add<Scroller>();
  scroller->fillParent();
  // The column goes in as the viewport, not through add(). It is returned in place of the
  // scroller, so what callers add to it scrolls.
  const auto column = std::make_shared<VGroup>();
  column->setGap(gap);
  column->setPadding(padding, padding);
  scroller->setViewport(column);
  return column;
}

std::shared_ptr<HGroup> addLine(Element& parent, double gap) {
  const auto line = parent.add<HGroup>();
  line->setPercentWidth(100);
  line->setGap(gap);
  line->setVerticalAlign(BoxLayout::MIDDLE);
  return line;
}

std::shared_ptr<Button> addWideButton(Element& parent, const Style& style, const QString& caption,
                                      std::function<void()> tapped) {
  constexpr double HEIGHT = 88;
  const auto button = parent.add<Button>(style, caption);
  button->fillWidth(HEIGHT);
  button->fixLabelLength = true;
  button->tapGuardMs = Element::DOUBLE_TAP_MS;
  // The listener holds a plain reference: a shared pointer to the button in its own listener would
  // keep it alive for good.
  button->addEventListener(TouchEvent::CLICK, [&button = *button, tapped = std::move(tapped)](EventObject&) {
    if (!button.disable()) tapped();
  });
  return button;
}

}  // namespace velmora
