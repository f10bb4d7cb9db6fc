/*
 * Draws a post of the urgent board as a card and turns taps into events that carry the post. When
 * the data changes, commitProperties fills the text and picture, lets the derived class fill the
 * line and menu through show, and requests a new layout. The height follows from the wrapped text,
 * so measure and layoutContents both use textHeight and must agree on the spacing. Rows that are
 * prompts hold no post, so each step leaves them to the base class or draws nothing.
 */
#include "car/board/QuickBusinessCard.h"

#include "utils/Thumbnail.h"

namespace velmora {
namespace {

constexpr double CARD_MARGIN = 25, CARD_TOP = 26, CARD_BOTTOM = 24, CARD_LINE_HEIGHT = 48, CARD_SPACING = 15;
constexpr QSizeF CARD_PICTURE{145, 110};
constexpr double CARD_TEXT_SIZE = 32;
constexpr int MOST_CARD_LINES = 30;  // enough for the longest allowed post, unless it has many line breaks
constexpr QRgb CARD_GROUND = 0xFFFFFF, CARD_BORDER = 0xE5E1DE, CARD_GAP_GROUND = 0xF5F2F0, CARD_INK = 0x40352D;

}  // namespace

QuickBusinessCard::QuickBusinessCard(LinePlace place, double gap) : gap(gap), place_(place) {
  line->setVerticalAlign(BoxLayout::MIDDLE);
  setTextColor(CARD_INK);
  picture_->addEventListener(TouchEvent::CLICK, [this](EventObject&) { tell(QuickItemEvent::ITEM_PIC_CLICK); });
}

// The lambda keeps the pointer, not a copy of the text, so pass a constant such as those of
// QuickItemEvent.
std::shared_ptr<Button> QuickBusinessCard::addEntry(const QString& label, const QString& icon, const char* eventType) {
  return menu->addEntry(label, icon, [this, eventType] { tell(eventType); });
}

void QuickBusinessCard::setTextColor(QRgb color) {
  // Sets the whole style, since the colour is part of it. The colours here have no alpha, so it is
  // added: 0x40352D becomes 0xFF40352D, which is opaque.
  text_->setStyle({.fontName = fonts::LIGHT,
                   .color = 0xff000000 | color,
                   .sizePx = CARD_TEXT_SIZE,
                   .maxLines = MOST_CARD_LINES,
                   .wrap = true});
}

void QuickBusinessCard::tell(const char* eventType) {
  // The cast is unchecked; excluding prompts first ensures that only a post's data is treated as a
  // Record.
  if (data() && !isPrompt()) dispatchEvent(QuickItemEvent(eventType, std::static_pointer_cast<Record>(data())));
}

void QuickBusinessCard::commitProperties() {
  PullDropListRenderer::commitProperties();
  if (!data() || isPrompt()) return;
  const Record& post = record<Record>();
  text_->setText(post.content);
  // Comes before the layout, because textLeft and textHeight read the picture's visibility to
  // decide whether to reserve room for it.
  picture_->setVisible(!post.pic.isEmpty());
  picture_->setSource(pictureAt(post.showPic()));
  show(post);
  invalidateLayout();
}

double QuickBusinessCard::textLeft() const {
  // Gives 25 without a picture and 25 + 145 + 15 = 185 with one.
  return CARD_MARGIN + (picture_->visible() ? CARD_PICTURE.width() + CARD_SPACING : 0);
}

double QuickBusinessCard::textHeight(double width) const {
  // Rounds up so that the last line is not cut off, and keeps the wrapping width at 1 or more
  // while the card has no real width yet.
  const double text = std::ceil(text_->textSize(std::max(1.0, width - textLeft() - CARD_MARGIN)).height());
  return picture_->visible() ? std::max(text, CARD_PICTURE.height()) : text;
}

void QuickBusinessCard::measure() {
  PullDropListRenderer::measure();
  // Remembered so that layoutContents can tell whether this height still fits.
  measuredAt_ = width();
  if (isPrompt()) return;
  // The sum is the same for both line places, as they only swap the order. A short text beside a
  // picture gives 26 + 48 + 15 + 110 + 24 + 90 = 313, plus the gap.
  setMeasuredSize(width(), CARD_TOP + CARD_LINE_HEIGHT + CARD_SPACING + textHeight(width()) + CARD_BOTTOM +
                               QuickBusinessItemMenu::HEIGHT + gap);
}

void QuickBusinessCard::layoutContents(double width, double height) {
  PullDropListRenderer::layoutContents(width, height);
  if (isPrompt()) return;
  // Another width can wrap the text into more or fewer lines, so the height must be measured
  // again. Equal widths end the cycle.
  if (width != measuredAt_) invalidateSize();
  const auto place = [this](Element& part, const QRectF& area) {
    setElementSize(part, area.width(), area.height());
    setElementPosition(part, area.x(), area.y());
  };
  const double high = textHeight(width);
  const double textTop = CARD_TOP + (place_ == ABOVE_TEXT ? CARD_LINE_HEIGHT + CARD_SPACING : 0);
  const double lineTop = CARD_TOP + (place_ == ABOVE_TEXT ? 0 : high + CARD_SPACING);
  place(*line, {CARD_MARGIN, lineTop, width - 2 * CARD_MARGIN, CARD_LINE_HEIGHT});
  place(*picture_, {{CARD_MARGIN, textTop}, CARD_PICTURE});
  place(*text_, {textLeft(), textTop, width - textLeft() - CARD_MARGIN, high});
  // Placed from the bottom edge, above the gap, whereas the other parts are placed from the top.
  place(*menu, {0, height - gap - QuickBusinessItemMenu::HEIGHT, width, QuickBusinessItemMenu::HEIGHT});
}

void QuickBusinessCard::drawBackground(double width, double height) {
  graphics().clear();
  if (isPrompt()) return;
  const auto band = [&](QRgb color, double top, double high) {
    graphics().beginFill(color);
    graphics().drawRect(0, top, width, high);
  };
  band(CARD_GROUND, 0, height - gap);
  band(CARD_GAP_GROUND, height - gap, gap);
  // The borders come last, or the ground would cover them. With a height of 333 and a gap of 20,
  // they lie at 0 and 312.
  band(CARD_BORDER, 0, 1);
  band(CARD_BORDER, height - gap - 1, 1);
}

}  // namespace velmora
