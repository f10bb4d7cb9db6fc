#pragma once

#include "runtime/Gestures.h"
#include "runtime/TextLabel.h"

namespace velmora {

// A text with links and emoticons. A tap on a link sends a LinkEvent. A long press selects the whole text, and moving
// the same finger selects a part of it. When the finger is lifted, a sheet offers to copy the selection.
class IMRichTextArea : public Element {
 public:
  IMRichTextArea();

  void setMaxWidth(double width);
  void setFormat(const TextStyle& style);
  // Accepts the few tags that TextBlock names; others are shown as text.
  void setHtmlText(const QString& html);
  const TextBlock& block() const { return block_; }
  QString selectedText() const { return block_.plainText(from_, to_); }

 protected:
  void createChildren() override;
  void measure() override;
  void paint(QPainter& painter) override;
  bool paintsAt(const QPointF&) const override { return true; }

 private:
  QRectF area() const { return {0, 0, maxWidth_, height()}; }
  void changed();
  void select(int from, int to);
  void onClick(TouchEvent& event);
  void onLongPress(GestureEvent& event);
  void onMove(TouchEvent& event);
  void onUp(TouchEvent& event);
  void onSheetGone(EventObject&) { select(0, 0); }

  TextBlock block_;
  double maxWidth_ = TextBlock::UNBOUNDED;
  int from_ = 0, to_ = 0;  // the selected range
  bool selecting_ = false;
  int anchor_ = 0;
  QPointF pressedAt_;
  std::unique_ptr<LongPressGesture> longPress_;
};

}  // namespace velmora
