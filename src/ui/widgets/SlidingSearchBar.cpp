/*
 * Lays the toolbar and the search field side by side as two faces of full width, and shows one at
 * a time by moving both. Opening and closing set a target for slide_, whose steps change slid_,
 * and the next layout places the faces from it. User edits and forgetSearch() both go through
 * search(), which compares the text with sought_ so that a repeated text is not reported again.
 * Focus events show and hide the cover.
 */
#include "ui/widgets/SlidingSearchBar.h"

#include "ui/styles/views/ButtonStyles.h"

namespace velmora {
namespace {

constexpr double FACE_MARGIN = 20, FACE_PART_HEIGHT = 60, FACE_BUTTON_WIDTH = 110, FACE_SECONDS = 0.5;
constexpr QRgb FACE_GROUND = 0xEBE7E4, FACE_LINE = 0xD9D3CF;

}  // namespace

SlidingSearchBar::SlidingSearchBar()
    : toolGroup(std::make_shared<HGroup>()),
      showSearchBtn(std::make_shared<Button>(views::SearchBtnStyle, "搜索")),
      cancelSearchBtn(std::make_shared<Button>(views::SearchBtnStyle, "取消")),
      searchInput(std::make_shared<NewSearchTextInput>()),
      searchMengCeng(std::make_shared<Group>()) {
  fillWidth(HEIGHT);
  setClipped(true);
  searchMengCeng->setBackgroundColor(0x000000);
  searchMengCeng->setBackgroundAlpha(0.4);
  searchMengCeng->setVisible(false);
  showSearchBtn->addEventListener(TouchEvent::CLICK, listener(this, &SlidingSearchBar::searchBtnClickHandler));
  cancelSearchBtn->addEventListener(TouchEvent::DOWN, listener(this, &SlidingSearchBar::exitSearchBtnClickHandler));
  searchInput->addEventListener(SearchInputEvent::CHANGE, listener(this, &SlidingSearchBar::onEdit));
}

void SlidingSearchBar::createChildren() {
  Group::createChildren();
  toolGroup->setGap(FACE_MARGIN);
  toolGroup->setVerticalAlign(BoxLayout::JUSTIFY);
  const auto fill = [](HGroup& face, const std::shared_ptr<Element>& wide, const std::shared_ptr<Button>& button) {
    wide->fillWidth(FACE_PART_HEIGHT);
    button->setAlign("left");
    button->setSize(FACE_BUTTON_WIDTH, FACE_PART_HEIGHT);
    face.addElement(wide);
    face.addElement(button);
  };
  fill(*(toolFace_ = addFace()), toolGroup, showSearchBtn);
  fill(*(searchGroup_ = addFace()), searchInput, cancelSearchBtn);
  for (const char* type : {Stage::FOCUS_IN, Stage::FOCUS_OUT})
    searchInput->textInput->addEventListener(type, listener(this, &SlidingSearchBar::onFocusChange));
}

std::shared_ptr<HGroup> SlidingSearchBar::addFace() {
  const auto face = add<HGroup>();
  face->fillParent();
  face->setPadding(FACE_MARGIN, 0);
  face->setGap(FACE_MARGIN);
  face->setVerticalAlign(BoxLayout::MIDDLE);
  return face;
}

void SlidingSearchBar::layoutContents(double width, double) {
  // Both faces share one rounded edge, so no gap opens between them. With a width of 600 and slid_
  // at 0.25, edge is 450: the tools start at -150 and the search field at 450.
  const double edge = std::round((1 - slid_) * width);
  setElementPosition(*toolFace_, edge - width, 0);
  setElementPosition(*searchGroup_, edge, 0);
}

void SlidingSearchBar::drawBackground(double width, double height) {
  graphics().drawGround(width, height, FACE_GROUND);
  graphics().beginFill(FACE_LINE);
  graphics().drawRect(0, height - 1, width, 1);
}

void SlidingSearchBar::open() {
  // If canSearch is not set, opening is allowed.
  if (!stage() || (canSearch && !canSearch())) return;
  slide(true, FACE_SECONDS);
  searchInput->textInput->setFocus();
}

void SlidingSearchBar::close() {
  // In search-only mode the target stays 1, so closing just clears the text and the focus.
  slide(searchOnly_, FACE_SECONDS);
  forgetSearch();
}

void SlidingSearchBar::setSearchOnly(bool only) {
  searchOnly_ = only;
  cancelSearchBtn->setShown(!only);
  slide(only, 0);
  forgetSearch();
}

void SlidingSearchBar::slide(bool open, double seconds) {
  open_ = open;
  // Starts from the present position, so a reversal halfway does not jump.
  slide_.run(slid_, open, {seconds}, [this](double slid) {
    slid_ = slid;
    invalidateDisplayList();
  });
}

void SlidingSearchBar::forgetSearch() {
  // Takes the focus away only if it is within this bar; a field elsewhere keeps it.
  if (stage() && contains(stage()->focus())) stage()->setFocus(nullptr);
  searchInput->textInput->setText({});
  // Reports the emptied text; if nothing was sought, search() stays silent.
  search({});
}

void SlidingSearchBar::onEdit(EventObject& event) {
  event.stopPropagation();
  search(searchInput->text());
}

// Calls onSearch() if the text has changed, even if only by a blank.
void SlidingSearchBar::search(const QString& text) {
  // The new text is stored before the call, so onSearch() may call back into the bar without a
  // repeat for the same text.
  if (std::exchange(sought_, text) != text && onSearch) onSearch(text);
}

void SlidingSearchBar::onFocusChange(EventObject& event) {
  const bool focused = event.type() == QLatin1String(Stage::FOCUS_IN);
  searchMengCeng->setVisible(focused);
  if (onFocus) onFocus(focused);
}

}  // namespace velmora
