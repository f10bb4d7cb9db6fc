/*
 * Builds the frame that the filter panels share: a header with a way back, a scrolling page and a
 * button to confirm. A derived panel fills the page from its constructor, and its parts appear
 * from top to bottom in the order of those calls. show() first restores the confirmed selection
 * and then opens the panel. The back button just closes it, while the other button closes it and
 * then calls confirm().
 */
#include "car/sourcing/filters/FilterSheet.h"

#include "car/parts/KeptPanel.h"
#include "runtime/Scroller.h"
#include "ui/core/PopUpManager.h"
#include "ui/styles/ButtonStyles.h"
#include "ui/widgets/BackAbleHeaderBar.h"

namespace velmora {
namespace {

constexpr double SHEET_MARGIN = 30, SHEET_GAP = 20, CAPTION_AIR = 12, HOT_HEIGHT = 60, OK_HEIGHT = 88;
constexpr QRgb HOT_LIGHT = 0xCCC5C0, HOT_DARK = 0x66452E;
constexpr Style HOT_TEXT{.color = HOT_DARK, .size = 30}, HOT_SELECTED_TEXT{.color = 0xFFFFFF, .size = 30};

// The style keeps a pointer to `text`, so pass constants that live as long as the program, such as
// HOT_TEXT.
constexpr Style hotStyle(QRgb face, const Style& text) {
  return rounded({.normalBackgroundColor = face, .ellipseSize = 20, .textStyle = &text});
}

constexpr Style ReMenButtonNomalStyle = hotStyle(HOT_LIGHT, HOT_TEXT);
constexpr Style ReMenButtonSelectStyle = hotStyle(HOT_DARK, HOT_SELECTED_TEXT);
constexpr Style CHOICE_STYLE = [] {
  Style style = ReMenButtonNomalStyle;
  style.downBackgroundColor = HOT_DARK;
  style.textDownStyle = &HOT_SELECTED_TEXT;
  return style;
}();

// The number of rows follows from the texts: 12 texts in 4 columns make 3 rows.
template <class Tile>
void fillWithTiles(Group& grid, const QStringList& texts, int columns, const Style& style) {
  auto tiles = std::make_unique<TileLayout>();
  tiles->columnCount = columns;
  tiles->horizontalGap = tiles->verticalGap = SHEET_GAP;
  tiles->justify = true;
  grid.setLayout(std::move(tiles));
  grid.setPercentWidth(100);
  for (const QString& text : texts) grid.add<Tile>(style, text)->setHeight(HOT_HEIGHT);
}

}  // namespace

FilterSheet::FilterSheet(const QString& title) {
  fillParent();
  setBackgroundColor(0xFFFFFF);
  const auto headerBar = add<BackAbleHeaderBar>(title);
  headerBar->addEventListener(BackAbleHeaderBar::BACK, [](EventObject&) { close(); });

  page_->setGap(SHEET_GAP);
  page_->setPadding(SHEET_MARGIN, 0);
  page_->setPaddingTop(SHEET_GAP);
  const auto scroller = add<Scroller>();
  // Keeps 88 + 30 + 20 = 138 free at the bottom, so that the page never scrolls behind the button.
  scroller->fillBetween(headerBar->headBarHeight, OK_HEIGHT + SHEET_MARGIN + SHEET_GAP);
  scroller->setViewport(page_);

  const auto okButton = add<Button>(styles::YellowButton_34, "确定");
  okButton->setSides(SHEET_MARGIN);
  okButton->setBottom(SHEET_MARGIN);
  okButton->setHeight(OK_HEIGHT);
  okButton->addEventListener(TouchEvent::CLICK, [this](EventObject&) {
    close();
    confirm();
  });
}

void FilterSheet::show() {
  // The same panel is opened again and again, and its widgets still hold what was changed before a
  // tap on the back button. This drops such changes.
  recoverOption();
  showKeptPanel(*this, true);
}

void FilterSheet::close() {
  PopUpManager::getInstance().cleanPool();
}

void FilterSheet::addCaption(const QString& caption) {
  page_->add<Group>()->add<Label>(styles::GrayLabel_26, caption)->setTop(CAPTION_AIR);
}

std::shared_ptr<Group> FilterSheet::addHotButtons(const QStringList& texts, int columns, const char* touch,
                                                  const std::function<void(int)>& touched) {
  const auto grid = page_->add<Group>();
  fillWithTiles<Button>(*grid, texts, columns, ReMenButtonNomalStyle);
  // The grid holds nothing but the tiles, so a child's index is also the index of its text. The
  // listeners outlive this call and therefore copy `touched` and `i`.
  for (int i = 0; i < grid->numChildren(); ++i)
    grid->childAt(i)->addEventListener(touch, [touched, i](EventObject&) { touched(i); });
  return grid;
}

// The cast needs a group from addHotButtons(). With -1, no index matches and all buttons get the
// normal style.
void FilterSheet::highlight(Group& hotButtons, int index) {
  for (int i = 0; i < hotButtons.numChildren(); ++i)
    static_cast<Button&>(*hotButtons.childAt(i)).setStyle(i == index ? ReMenButtonSelectStyle : ReMenButtonNomalStyle);
}

std::shared_ptr<RadioButtonGroup> FilterSheet::addChoices(const QStringList& texts) {
  const auto choices = page_->add<RadioButtonGroup>();
  choices->setBackgroundAlpha(0);  // an invisible background, so that the group receives the taps for its buttons
  // As many columns as texts, which keeps all choices in one row.
  fillWithTiles<ToggleButton>(*choices, texts, int(texts.size()), CHOICE_STYLE);
  return choices;
}

void FilterSheet::addWheels(const std::shared_ptr<Element>& wheels) {
  wheels->setPercentWidth(100);
  page_->addElement(wheels);
}

}  // namespace velmora
