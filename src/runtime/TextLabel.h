#pragma once

#include "runtime/Element.h"
#include "runtime/TouchEvent.h"
#include "text/TextBlock.h"

namespace velmora {

// Shows a text, plain or in the HTML subset of TextBlock. It wraps at the label's width if the style says so.
class TextLabel : public Element {
 public:
  // Sent when a link was tapped (LinkEvent with its href).
  static constexpr char LINK[] = "link";

  void setText(const QString& text);
  void setHtml(const QString& html);
  void setStyle(const TextStyle& style);
  const TextStyle& style() const { return block_.style(); }
  const TextBlock& block() const { return block_; }

  // Returns the size of the text when it is at most `width` wide.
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
  double limit_ = TextBlock::UNBOUNDED;  // the last layout's width; UNBOUNDED after a change of text or style
};

class LinkEvent : public EventObject {
 public:
  explicit LinkEvent(const QString& href) : EventObject(TextLabel::LINK, true), href(href) {}
  QString href;
};

}  // namespace velmora
