/*
 * Shows a text block and lets the user follow its links and copy from it. The setters hand text
 * and style to the block, and ask for a new size and drawing only if something changed. Copying
 * runs through long press, move and release: onLongPress() sets `selecting_`, without which
 * onMove() and onUp() do nothing, and onUp() clears it and opens the sheet. The selection stays
 * visible until the sheet is removed.
 */
#include "chat/view/box/IMRichTextArea.h"

#include "chat/view/box/Faces.h"
#include "platform/PlatformManager.h"
#include "runtime/Stage.h"
#include "ui/widgets/OptionalButtonsComponent.h"

namespace velmora {
namespace {

constexpr QColor SELECTED(255, 175, 36, 130);
constexpr int HOLD_MS = 600;

}  // namespace

IMRichTextArea::IMRichTextArea() {
  block_.setPictures(&Faces::instance());
  addEventListener(TouchEvent::CLICK, listener(this, &IMRichTextArea::onClick));
  addEventListener(TouchEvent::MOVE, listener(this, &IMRichTextArea::onMove));
  addEventListener(TouchEvent::UP, listener(this, &IMRichTextArea::onUp));
  addEventListener(LongPressGesture::LONG_PRESS, listener(this, &IMRichTextArea::onLongPress));
}

void IMRichTextArea::createChildren() {
  longPress_ = std::make_unique<LongPressGesture>(this, HOLD_MS);
}

void IMRichTextArea::setMaxWidth(double width) {
  if (std::exchange(maxWidth_, width) != width) changed();
}

void IMRichTextArea::setFormat(const TextStyle& style) {
  if (style == block_.style()) return;
  block_.setStyle(style);
  changed();
}

void IMRichTextArea::setHtmlText(const QString& html) {
  if (html == block_.source()) return;
  block_.setHtml(html);
  // The range counts positions in the old text, so it must not outlive that text.
  from_ = to_ = 0;
  changed();
}

void IMRichTextArea::changed() {
  invalidateSize();
  repaint();
}

void IMRichTextArea::measure() {
  const QSizeF size = block_.preferredSize(maxWidth_);
  setMeasuredSize(size.width(), size.height());
}

void IMRichTextArea::paint(QPainter& painter) {
  // The selection is painted first, so that the text lies above its colour.
  if (from_ < to_)
    for (const QRectF& line : block_.rectsOf(from_, to_, area())) painter.fillRect(line, SELECTED);
  block_.paint(painter, area());
}

void IMRichTextArea::onClick(TouchEvent& event) {
  const QString href = block_.linkAt(fromStage(event.at()), area());
  if (href.isEmpty()) return;
  event.stopPropagation();
  dispatchEvent(LinkEvent(href));
}

// Copying

void IMRichTextArea::select(int from, int to) {
  from_ = std::min(from, to);
  to_ = std::max(from, to);
  repaint();
}

void IMRichTextArea::onLongPress(GestureEvent& event) {
  selecting_ = true;
  pressedAt_ = event.at;
  anchor_ = block_.cursorAt(fromStage(event.at), area());
  select(0, block_.length());
}

void IMRichTextArea::onMove(TouchEvent& event) {
  // Until the finger is Stage::SLOP away from where it pressed, the whole text stays selected.
  // After that the range runs from the anchor to the finger in either direction: anchor 5 and
  // finger at 2 select 2 to 5.
  if (!selecting_ || QLineF(pressedAt_, event.at()).length() < Stage::SLOP) return;
  const int at = block_.cursorAt(fromStage(event.at()), area());
  if (at != anchor_) select(anchor_, at);
}

void IMRichTextArea::onUp(TouchEvent&) {
  if (!std::exchange(selecting_, false)) return;
  const auto sheet = std::make_shared<OptionalButtonsComponent>();
  // The text is taken now, because the range is emptied when the sheet goes.
  sheet->offer({{1, "复制"}},
               [text = selectedText()](int) { PlatformManager::instance().systemManager().setClipboardData(text); });
  sheet->addEventListener(REMOVED, listener(this, &IMRichTextArea::onSheetGone));
  sheet->show(PopUpManager::POPUP_ALIGN_BOTTOM, PopUpManager::MOTION_SLIDE_FROM_DOWN, true);
}

}  // namespace velmora
