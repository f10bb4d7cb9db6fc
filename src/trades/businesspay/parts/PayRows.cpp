/*
 * Builds the rows and small parts of the payment screens. A PayRow puts its caption and everything
 * added to `line` side by side, and the caption takes the width that the rest leaves.
 * PostTopOptionItemComponent adds a value to this line, while the functions in `pay` add inset
 * columns and notes or show a sheet of choices.
 */
#include "businesspay/parts/PayRows.h"

#include "ui/widgets/OptionalButtonsComponent.h"

namespace velmora {
namespace {

constexpr double PAY_ROW_HEIGHT = 80, LONGEST_VALUE = 480;
constexpr QRgb PAY_ROW_LINE = 0xE5E1DE;
constexpr Style PAY_ROW_VALUE{.color = 0x99928D,
                              .size = 28,
                              .fontName = fonts::LIGHT,
                              .wordWrap = true,
                              .textfieldautosize = "right",
                              .maxLines = 2};

}  // namespace

PayRow::PayRow(const QString& title) : title_(line->add<Label>(styles::BlackLabel_30, title)) {
  fillWidth(PAY_ROW_HEIGHT);
  line->setSides(pay::MARGIN);
  line->setVerticalCenter(0);
  line->setVerticalAlign(BoxLayout::MIDDLE);
  line->setGap(pay::GAP);
  title_->setPercentWidth(100);
}

double PayRow::roomFor(double width) const {
  // With a width of 720 and a caption of 200, this gives 720 - 60 - 200 = 460. A caption that is
  // too long gives 0, never a negative width.
  return std::max(0.0, width - 2 * pay::MARGIN - title_->preferredWidth());
}

void PayRow::drawBackground(double width, double height) {
  graphics().drawGround(width, height, pay::PAPER);
  graphics().beginFill(PAY_ROW_LINE);
  // The separator lies within the row's last unit of height and runs from the left margin to the
  // right edge: at a width of 720, it starts at 30 and is 690 long.
  graphics().drawRect(pay::MARGIN, height - 1, width - pay::MARGIN, 1);
}

PostTopOptionItemComponent::PostTopOptionItemComponent(const QString& title, std::function<void()> tapped)
    : PayRow(title), content_(line->add<Label>(PAY_ROW_VALUE)) {
  // Limits a long value, so that it wraps and leaves room for the caption.
  content_->setMaxSize(LONGEST_VALUE, PAY_ROW_HEIGHT);
  if (!tapped) return;
  line->add<BitmapImage>("resource3_0/icon/rightArrow.png");
  addEventListener(TouchEvent::CLICK, [tapped = std::move(tapped)](EventObject&) { tapped(); });
}

namespace pay {

// The column holds the new inset, so the returned reference is valid only as long as the inset
// stays in it.
VGroup& addInset(VGroup& column) {
  VGroup& inset = *addColumn(column, SECTION_GAP);
  inset.setPadding(MARGIN, SECTION_GAP);
  return inset;
}

std::shared_ptr<Label> addNote(VGroup& column, const QString& text, const Style& style) {
  const auto note = addInset(column).add<Label>(style, text);
  note->setPercentWidth(100);
  return note;
}

void offer(const QStringList& captions, std::function<void(int)> chosen, const Style* style) {
  std::vector<std::pair<int, QString>> choices;
  // The size before the insertion serves as the index: the first caption gets 0, the second 1.
  for (const QString& caption : captions) choices.emplace_back(int(choices.size()), caption);
  const auto sheet = std::make_shared<OptionalButtonsComponent>();
  sheet->offer(choices, std::move(chosen));
  // The buttons exist only after offer(), so they are styled here, before the sheet is shown. The
  // cast relies on child i being the button for caption i.
  for (int i = 0; style && i < captions.size(); ++i)
    static_cast<Button&>(*sheet->systemOptional->childAt(i)).setStyle(*style);
  sheet->show();
}

}  // namespace pay
}  // namespace velmora
