/*
 * Builds the part that the offer screens have in common: a refresh bar, a paged list of listings,
 * and a bar with a text field and a send button. Picking a row enables sending, and a tap on the
 * button hands the listing and the text to the derived screen's send(). A chosen discount is
 * stored in the listing itself, so it travels along with it. The list and the send bar exist only
 * after offer() has run, so a derived screen that skips offer() must not call hasWords().
 */
#include "chat/leads/answer/ListingOfferScreen.h"

#include "chat/picker/ConcessionPanel.h"
#include "ui/alerts/AlertView.h"
#include "ui/styles/ButtonStyles.h"

namespace velmora {
namespace {

constexpr Style WORDS_INPUT{
    .fontFamily = fonts::LIGHT, .fontSize = 30, .fontColor = 0x40352D, .backgroundColor = 0xFFFFFF};
constexpr QRgb OFFER_GROUND = 0xF5F2F0, SEND_BAR_GROUND = 0x40352D;
constexpr double REFRESH_BAR_HEIGHT = 76, REFRESH_RIGHT = 24;
constexpr double SEND_BAR_HEIGHT = 100, SEND_BAR_EDGE = 16, SEND_WIDTH = 120;
constexpr double WORDS_HEIGHT = 68, WORDS_PADDING = 16;
constexpr int LISTINGS_A_PAGE = 35;

}  // namespace

ListingOfferScreen::ListingOfferScreen(const QString& title) : Screen(title), column(body->add<VGroup>()) {
  setBackgroundColor(OFFER_GROUND);
  column->fillBetween(0, 0);
  column->setGap(0);
  // Opening and closing share one handler, which reads the keyboard's current rectangle instead of
  // looking at the event type.
  for (const char* type : {Stage::SOFT_KEYBOARD_ACTIVATE, Stage::SOFT_KEYBOARD_DEACTIVATE})
    addEventListener(type, listener(this, &ListingOfferScreen::onKeyboard));
}

// The order of the calls is the order on the screen, from top to bottom, because each part is
// appended to `column`.
void ListingOfferScreen::offer(const ListingWish& wish, bool withDiscount) {
  addRefreshBar();
  houseList_ = column->add<PagedList<IntegrityHouseListRenderer, ListingWish>>(
      ChatListEvent::GET_POST_LIST, Paging{.pageSize = LISTINGS_A_PAGE,
                                           .loading = "正在更新房源信息...",
                                           .empty = "暂时没有找到您的房源信息",
                                           .failed = "更新房源信息失败",
                                           .refresh = Paging::SHOWN_ROWS,
                                           .end = Paging::EMPTY_PAGE});
  houseList_->list->setItemRenderer<IntegrityHouseListRenderer>(withDiscount);
  houseList_->setFilter(wish);
  houseList_->list->addEventListener(ListBase::SELECT, [=, this](EventObject&) { onPick(withDiscount); });
  // The event comes from a row and bubbles up, so a single listener on the list covers all rows.
  houseList_->addEventListener(IntegrityHouseListRenderer::CLICK_CONCESSION,
                               listener(this, &ListingOfferScreen::chooseDiscount));
  addSendBar();
}

void ListingOfferScreen::addRefreshBar() {
  const auto refreshBar = column->add<Group>();
  refreshBar->fillWidth(REFRESH_BAR_HEIGHT);
  const auto caption = refreshBar->add<Label>(styles::GrayLabel_26, "选择一套房源推荐给Ta");
  caption->setMiddleLeft(EDGE);
  const auto refreshBtn = refreshBar->add<Button>(styles::BlackButton_35_icon, "刷新");
  refreshBtn->setRight(REFRESH_RIGHT);
  refreshBtn->setPercentHeight(100);
  refreshBtn->addEventListener(TouchEvent::CLICK, [this](EventObject&) { houseList_->refresh(); });
}

void ListingOfferScreen::addSendBar() {
  sendBar_ = column->add<HGroup>();
  sendBar_->fillWidth(SEND_BAR_HEIGHT);
  sendBar_->setPaddingLeft(SEND_BAR_EDGE);
  sendBar_->setVerticalAlign(BoxLayout::MIDDLE);
  sendBar_->setBackgroundColor(SEND_BAR_GROUND);
  msgInput_ = sendBar_->add<TextInput>(WORDS_INPUT, "对客户说点什么（选填）");
  msgInput_->fillWidth(WORDS_HEIGHT);
  msgInput_->setPaddingLeft(WORDS_PADDING);
  // The button starts in its disabled style and without a tap listener. onPick() supplies both the
  // normal style and the listener.
  sendBtn_ = sendBar_->add<Button>(styles::BlackButtonDis_35_hiddenBg, "发送");
  sendBtn_->setAlign("left");
  sendBtn_->setWidth(SEND_WIDTH);
  sendBtn_->setPercentHeight(100);
}

// Returns null if nothing is selected, or if the selected row is a prompt, such as a loading
// message, and not a listing. Callers must check for this.
ListingOfferScreen::Listing ListingOfferScreen::getSelectedItme() const {
  const auto listing = std::static_pointer_cast<ZNTJHouseListData>(houseList_->list->list->selectedItem());
  return listing && listing->promptState == PullDropListDataItem::DATA ? listing : nullptr;
}

void ListingOfferScreen::onPick(bool withDiscount) {
  const Listing listing = getSelectedItme();
  if (!listing) return;
  sendBtn_->setStyle(styles::BlackButton_35_icon);
  sendBtn_->addEventListener(TouchEvent::CLICK, listener(this, &ListingOfferScreen::clickSendHandler));
  // Keep the keyboard closed if the broker can grant a discount: they choose the discount first, and type the text
  // afterwards.
  if (!withDiscount || !listing->isRenting) msgInput_->setFocus();
}

void ListingOfferScreen::chooseDiscount(EventObject&) {
  const Listing listing = getSelectedItme();
  if (!listing) return;
  // The callback keeps the listing's id and not the object, since the list may be refreshed while
  // the panel is open. choose() then applies the discount to the row that has this id.
  const auto panel = ConcessionPanel::open(*this, listing->concession, bound([this, id = listing->id](int tenths) {
    houseList_->choose(id, [tenths](ZNTJHouseListData& one) { one.concession = tenths; });
  }));
  sendBar_->setVisible(false);
  // When the panel closes, show the send bar again, unless it was taken out of the layout: then the recommendation has
  // expired meanwhile.
  panel->addEventListener(REMOVED, bound([this](EventObject&) { sendBar_->setVisible(sendBar_->includeInLayout()); }));
}

void ListingOfferScreen::clickSendHandler(EventObject&) {
  // Looks the selection up again at the time of the tap, because it may have gone since the button
  // was enabled.
  const Listing listing = getSelectedItme();
  if (!listing) return AlertView::say("请选择要推荐的房源");
  send(listing, msgInput_->text());
}

void ListingOfferScreen::onKeyboard(EventObject&) {
  const QRectF& keyboard = stage()->softKeyboardRect();
  // Lifts the column by the height that the keyboard covers: with a stage 1000 high and the
  // keyboard's top at 600, the bottom is set to 400. An empty rectangle means that the keyboard is
  // closed, and max() prevents a negative distance if its top lies below the stage.
  column->setBottom(keyboard.isEmpty() ? 0 : std::max(0.0, stage()->height() - keyboard.top()));
}

}  // namespace velmora
