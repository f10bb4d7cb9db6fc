/*
 * Lays out notes made of text lines, one of them with a button below. The constructors create the
 * lines once through addLine(), and the order of those calls is the order from top to bottom. Each
 * change of data runs commitProperties(), which has the subclass's fill() put in new words.
 * linesSize() and layoutContents() use the same text width and gaps, so the measured height fits
 * the placed lines.
 */
#include "chat/view/box/MessageBoxNotes.h"

#include "chat/cards/ChatCards.h"
#include "chat/talk/MsgLinkClickEvent.h"
#include "model/Chat.h"

namespace velmora {
namespace {

constexpr double NOTE_SIZE = 34, WISH_SIZE = 32, STATUS_SIZE = 30;
constexpr double NOTE_GAP = 10, ANSWER_HEIGHT = 70;
constexpr int MOST_NOTE_LINES = 10;
constexpr QRgb STATUS_COLOR = 0xE0DBD7;

constexpr Style OPEN_TEXT{.color = 0xD6931E, .size = 35, .fontName = fonts::LIGHT};
constexpr Style ANSWERED_TEXT{.color = 0xE0DBD7, .size = 35, .fontName = fonts::LIGHT};

constexpr Style answerButton(QRgb normal, QRgb down, const Style& text) {
  return rounded({.normalBackgroundColor = normal, .downBackgroundColor = down, .ellipseSize = 20, .textStyle = &text});
}
constexpr Style OPEN_BUTTON = answerButton(0xFFFAF2, 0xE0DACE, OPEN_TEXT);
// Both states have the same colour, so an answered button does not react visibly to a press.
constexpr Style ANSWERED_BUTTON = answerButton(0x807873, 0x807873, ANSWERED_TEXT);

}  // namespace

std::shared_ptr<TextLabel> MessageBoxNote::addLine(double size, int mostLines, QRgb color) {
  const auto line = lines_.emplace_back(add<TextLabel>());
  // The colours are given without alpha, so full opacity is added here. A label limited to one
  // line does not wrap.
  line->setStyle({.fontName = fonts::LIGHT,
                  .color = 0xFF000000 | color,
                  .sizePx = size,
                  .maxLines = mostLines,
                  .wrap = mostLines > 1});
  return line;
}

void MessageBoxNote::commitProperties() {
  MessageBoxBase::commitProperties();
  if (!data()) return;
  fill();
  invalidateLayout();
}

QSizeF MessageBoxNote::linesSize() const {
  // Starts one gap below zero to cancel the gap added for the first line: heights 40 and 80 give
  // -10 + 50 + 90 = 130.
  QSizeF all(0, -NOTE_GAP);
  for (const auto& line : lines_) {
    const QSizeF size = line->textSize(room());
    all = {std::max(all.width(), std::ceil(size.width())), all.height() + NOTE_GAP + std::ceil(size.height())};
  }
  return all;
}

void MessageBoxNote::measure() {
  setMeasuredSize(ownerW, linesSize().height() + 2 * padding);
}

void MessageBoxNote::layoutContents(double, double) {
  double top = padding;
  for (const auto& line : lines_) {
    setElementSize(*line, room(), std::ceil(line->textSize(room()).height()));
    setElementPosition(*line, side(), top);
    top += line->height() + NOTE_GAP;
  }
}

// --- A footprint: the partner's visit to a post

MessageBoxFKZJ::MessageBoxFKZJ() : head_(addLine(NOTE_SIZE, 1)), title_(addLine(NOTE_SIZE, 2)), button_(add<Button>()) {
  button_->tapGuardMs = DOUBLE_TAP_MS;
  button_->addEventListener(TouchEvent::CLICK, [this](EventObject&) {
    // The button stays tappable after the answer, so the state is checked at each tap.
    if (card<UiyFKZJChatVo>().isOpen()) tell(MsgLinkClickEvent(data(), MsgLinkType::BUTT, {}));
  });
}

void MessageBoxFKZJ::fill() {
  // The cast in card() is unchecked: msgBellData must be of exactly this kind of card.
  const auto& visit = card<UiyFKZJChatVo>();
  head_->setText("我访问了您的" + visit.businessType + "信息：");
  title_->setText(visit.title);
  button_->setStyle(visit.isOpen() ? OPEN_BUTTON : ANSWERED_BUTTON);
  button_->setText(visit.isOpen() ? "快速应答" : "已应答");
}

void MessageBoxFKZJ::measure() {
  setMeasuredSize(ownerW, linesSize().height() + NOTE_GAP + ANSWER_HEIGHT + 2 * padding);
}

void MessageBoxFKZJ::layoutContents(double width, double height) {
  MessageBoxNote::layoutContents(width, height);
  setElementSize(*button_, room(), ANSWER_HEIGHT);
  // Counted from the bottom edge, where measure() has reserved the button's height and a gap above
  // it.
  setElementPosition(*button_, side(), height - padding - ANSWER_HEIGHT);
}

// --- The message of a customer whom the site has selected for the merchant

MessageBoxYHTJ::MessageBoxYHTJ() : text_(addLine(NOTE_SIZE, MOST_NOTE_LINES)) {}

void MessageBoxYHTJ::fill() {
  const QString& words = card<UiyYHTJChatVo>().title;
  // A space stands in for empty words, so that the label is never without text.
  text_->setText(words.isEmpty() ? " " : words);
}

void MessageBoxYHTJ::measure() {
  const QSizeF text = linesSize();
  // The lines are placed at side(), so the same margin is added twice. With ownerW 500 and padding
  // 20, text can be 440 wide and the box 440 + 60 = 500.
  setMeasuredSize(text.width() + 2 * side(), text.height() + 2 * padding);
}

// --- A recommended customer

MessageBoxZNTJ::MessageBoxZNTJ() : head_(addLine(NOTE_SIZE, 1)), title_(addLine(WISH_SIZE, 2)) {
  // Added after title_, so it stands third. No member keeps it, because its text does not change.
  addLine(STATUS_SIZE, 1, STATUS_COLOR)->setText("已推荐房源");
}

void MessageBoxZNTJ::fill() {
  const auto& wish = card<UiyZNTJChatVo>();
  head_->setText("我在关注" + wish.houseType + "信息：");
  title_->setText(wish.title);
}

}  // namespace velmora
