/*
 * Shrinks labels that are too wide together, and lays out a line in which the tail gets its width
 * first and the text what remains.
 */
#include "ui/widgets/TailedLabel.h"

namespace velmora {

void fitInto(double room, int usualSize, const std::vector<std::shared_ptr<Label>>& labels) {
  constexpr double SMALLER = 0.87;
  double wanted = 0;
  for (const auto& label : labels) {
    if (!label->style()) return;  // a label that is not shown yet may have no style, and so no font to measure
    TextBlock usual;
    // Measures at the usual size, not the present one, so that a label can grow back when there is
    // room again.
    usual.setStyle({.fontName = label->style()->fontName, .sizePx = double(usualSize), .bold = label->style()->bold});
    usual.setText(label->text());
    wanted += usual.preferredSize().width();
  }
  // The smaller size is rounded down: 30 gives 26.1 and becomes 26.
  const int size = wanted > room ? int(usualSize * SMALLER) : usualSize;
  for (const auto& label : labels) {
    Style style = *label->style();
    if (std::exchange(style.size, size) != size) label->setStyle(style);
  }
}

TailedLabel::TailedLabel(const Style& style) : size_(*style.size), text_(add<Label>(style)), tail_(add<Label>(style)) {
  setGap(0);
}

void TailedLabel::setText(const QString& text, const QString& tail) {
  text_->setText(text);
  tail_->setText(tail);
  invalidateDisplayList();
}

void TailedLabel::layoutContents(double width, double height) {
  if (!tail_->text().isEmpty()) fitInto(width, size_, {text_, tail_});
  const double tail = std::min(getElementPreferredWidth(*tail_), width);
  // With a width of 200, a tail of 60 leaves 140, so a text of 180 is cut to 140.
  const double text = std::min(getElementPreferredWidth(*text_), width - tail);
  setElementSize(*text_, text, height);
  setElementSize(*tail_, tail, height);
  setElementPosition(*tail_, text, 0);
}

}  // namespace velmora
