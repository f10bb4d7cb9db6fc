/*
 * Gives a text label the setters of the older kit. Those for the style go through change(), which
 * edits a copy of the current style and hands it back to setStyle(). The two paddings are kept
 * here and take effect in measure() and paint().
 */
#pragma once

#include "runtime/TextLabel.h"
#include "ui/imcomponents/IIMComponent.h"

namespace velmora {

// The text label of the older kit of widgets (ui/imcomponents). The newer kit (ui/component) has Label instead.
class IMLabel : public IIMComponent<TextLabel> {
 public:
  explicit IMLabel(const QString& text = {}) { setText(text); }

  void im_FontSize(int size) { change(&TextStyle::sizePx, size); }
  void setColor(QRgb color) { change(&TextStyle::color, 0xff000000 | color); }
  void setTextAlign(TextStyle::Align align) { change(&TextStyle::align, align); }
  void setWordWrap(bool wrap) { change(&TextStyle::wrap, wrap); }
  void im_scalePaddingTop(int padding) { pad(paddingTop_, padding); }
  void im_scalePaddingBottom(int padding) { pad(paddingBottom_, padding); }

 protected:
  void measure() override {
    // The text has to be measured first, as the paddings are added to that result: a text 30 high
    // with paddings of 4 and 6 measures 40.
    TextLabel::measure();
    setMeasuredSize(measuredWidth(), measuredHeight() + paddingTop_ + paddingBottom_);
  }
  void paint(QPainter& painter) override {
    painter.translate(0, paddingTop_);
    TextLabel::paint(painter);
    // Takes the shift back, so that the painter is returned as it came.
    painter.translate(0, -paddingTop_);
  }

 private:
  // Value and Given are separate types, so that im_FontSize() can pass an int for a field of type
  // double.
  template <class Value, class Given>
  void change(Value TextStyle::*field, Given value) {
    TextStyle changed = style();
    changed.*field = value;
    setStyle(changed);
  }
  void pad(double& padding, int value) {
    padding = value;
    invalidateSize();
  }

  double paddingTop_ = 0, paddingBottom_ = 0;
};

}  // namespace velmora
