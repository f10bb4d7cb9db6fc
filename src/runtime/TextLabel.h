#pragma once

#include "runtime/Element.h"
#include "runtime/TouchEvent.h"
#include "text/TextBlock.h"

namespace velmora {

// A text on the screen, plain or in the safe HTML subset. It wraps at the width that it is given.
class TextLabel : public Element {
 public:
  // A link was tapped; the event carries its href.
  static constexpr char LINK[] = "link";

  void setText(const QString& text);
  void setHtml(const QString& html);
  void setStyle(const TextStyle& style);
  const TextStyle& style() const { return block_.style(); }
  const TextBlock& block() const { return block_; }

  // The size of the text when it may be this wide.
  QSizeF textSize(double width = TextBlock::UNBOUNDED) const { return block_.preferredSize(width); }

 protected:
  void measure() override;
  void updateDisplayList(double width, double height) override;
  void paint(QPainter& painter) override;
  QRectF paintArea() const override;
  bool paintsAt(const QPointF&) const override { return true; }

 private:
  void changed();
  void onClick(TouchEvent& event);

  TextBlock block_;
  double limit_ = TextBlock::UNBOUNDED;  // the width that the last layout gave
};

class LinkEvent : public EventObject {
 public:
  explicit LinkEvent(const QString& href) : EventObject(TextLabel::LINK, true), href(href) {}
  QString href;
};

}  // namespace velmora
