/*
 * Runs the screen with a broker's listings: one panel for each tab, with shared tools above them
 * and a button in the header. Selecting a tab or a promotion loads its panel and applies the
 * search text, and update() then derives the state of the controls. Changes made on other screens
 * arrive as events and are written into every panel that has the listing. Quotas are kept in
 * WorkBenchData and the balance in this view, and each is requested again after events that may
 * change it.
 */
#include "house/listings/VipHouseListView.h"

#include "events/BusinessPayEvent.h"
#include "events/OwnPostsEvents.h"
#include "events/PostingEvents.h"
#include "events/RechargeEvent.h"
#include "house/ListingEvents.h"
#include "house/listings/PromotionTypeSelector.h"
#include "model/DictionaryKey.h"
#include "model/RepliesAndGuides.h"
#include "screens/GuidePicture.h"
#include "screens/MenuButton.h"
#include "screens/batch/PushDays.h"
#include "sql/proxy/MarkProxy.h"
#include "ui/styles/ButtonStyles.h"
#include "utils/ReportLog.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

// These are positions in panels_. The promotions come last and are reached with back(). TAB_MARKED
// is valid only if the family has a marked list; without one, position 2 holds the promotions.
constexpr size_t TAB_STOCK = 0, TAB_PUSH = 1, TAB_MARKED = 2;
constexpr double LISTS_TOP = TabStrip::HEIGHT + ListingTools::HEIGHT;
constexpr double TIP_BUTTON_BELOW_MIDDLE = 90;
constexpr QSizeF TIP_BUTTON_SIZE{240, 80};
constexpr Style IDLE_FILTER_TEXT{.color = 0xCCCCCC, .size = 34, .fontName = fonts::LIGHT};
constexpr Style IDLE_FILTER{.normalBackgroundAlpha = 0, .textStyle = &IDLE_FILTER_TEXT};

void postAHouse() {
  Framework::getInstance().broadcast(IMEvent::ENTER_PUBLICATIONTYPE_VIEW, true,
                                     QString(DictionaryKey::POST_TYPE_HOUSE));
}

}  // namespace

VipHouseListView::VipHouseListView(std::shared_ptr<VipBrokerData> channelData, bool hasMark, int openTabIndex,
                                   const ListingFamily& family)
    : Screen("我发布的信息"),
      family_(family),
      channelData_(std::move(channelData)),
      house_(*HouseKind::of(*channelData_)) {
  // addPanel() adds each panel to this group, so the group must exist before the loop.
  lists_ = body->add<Group>();
  QStringList captions;
  for (const ListingKind* kind : {&HouseVipProductType::HOUSELIST_STOCK, &HouseVipProductType::HOUSELIST_PUSH,
                                  family.marked, &HousePromotionType::ALL}) {
    // A family without a marked list gets no tab for it, and the captions and panels stay in step
    // because both are skipped.
    if (!kind) continue;
    captions.append(kind->caption);
    panels_.push_back(addPanel(*kind));
    // The tab stays visible without the service, but its panel shows the reason instead of
    // listings.
    if (kind->mark && !hasMark) panels_.back()->lock(kind->notOpened);
  }
  tabBar_ = body->add<TabStrip>(captions);
  tabBar_->onTap = [this](int index) { tabChangeHandler(index); };
  addTools();
  addLayers();
  addHeaderButtons();
  // The guide is shown until its mark has been stored, which happens in the callback of the
  // picture.
  if (MarkProxy::getInstance().selectMarkByKey(ProductManager::HOUSECAR_LIST).empty())
    add<GuidePicture>("resource3_0/guide/guideList.png",
                      [] { MarkProxy::getInstance().updataMark(ProductManager::HOUSECAR_LIST, true); });

  hear(IMEvent::POST_STATUS_CHANGE_SUCCESS,
       [this](const Listing& listing, const QString& change) { postStatusChangeSuccess(listing, change); });
  hear(OwnPostsEvent::POSTS_CHANGED, [this] {
    for (const auto& panel : panels_) panel->refreshAtTop();
    askQuotas();
  });
  // Redraw the opened listings when the merchant comes back: a detail screen may have changed their records.
  addEventListener(TOGGLE_CURRENT_VIEW, [this](EventObject&) {
    for (const auto& panel : panels_)
      for (const QString& tid : handedOut_) panel->redraw(tid);
  });
  // Call it when the merchant may have bought or ended a promotion. Loads the promoted listings and the balance again.
  const auto onPromotion = [this](auto&&...) {
    panels_.back()->refresh();
    askBalance();
  };
  hear(BusinessPayEvent::TOP_COMMIT, onPromotion);
  hear(IMEvent::REFRESH_ESTATE_DETAIL_VIEW, onPromotion);
  hear(IMEvent::RECHARGE_RESULT_CALLBACK, [this](auto&&) { askBalance(); });
  // Requests start only now, because their answers lead to update(), which uses the tools, the
  // layers and the header button.
  askQuotas();
  askBalance();
  // An index outside the tabs opens the first one: with three tabs, both -1 and 3 give 0.
  tabChangeHandler(openTabIndex > 0 && openTabIndex < captions.size() ? openTabIndex : int(TAB_STOCK));
}

// Building the screen

std::shared_ptr<ListingPanel> VipHouseListView::addPanel(const ListingKind& kind) {
  const auto panel = lists_->add<ListingPanel>(ListingSource{channelData_, &kind});
  panel->onOpen = [this](const Listing& listing) { vipHouseListItemClickHandler(listing); };
  panel->onChange = [this] { update(); };
  panel->onSearchLeft = [this] { tools_->forgetSearch(); };
  panel->onOperate = [this, &kind] {
    // A refresh starts at once, while a push first needs the number of days.
    if (!kind.batch->makes(MemberPostChange::PUSH)) return runBatch();
    choosePushDays(bound([this](int days) { runBatch(days); }));
  };
  return panel;
}

void VipHouseListView::addTools() {
  tools_ = body->add<ListingTools>();
  tools_->setTop(TabStrip::HEIGHT);
  tools_->canSearch = [this] { return current().hasRows(); };
  tools_->onSearch = [this](const QString& text) { searchInputChangeHandler(text); };
  tools_->onFocus = [this](bool focused) {
    isSearchFocus_ = focused;
    // Focus in the search field ends batch mode. Losing the focus does not bring it back, because
    // isBatchStatus_ is false by then; the call still updates the cover.
    setBatchStatus(isBatchStatus_ && !focused);
  };
  tools_->batchBtn->addEventListener(TouchEvent::CLICK, [this](EventObject&) {
    // Batch mode can start only if there are rows, but it can always be left, even if the last row
    // has gone meanwhile.
    if (isBatchStatus_ || current().hasRows()) setBatchStatus(!isBatchStatus_);
  });
}

// Adds what is below the tools: the lists, a cover that darkens them while the merchant types a search, and a button to
// post the first listing.
void VipHouseListView::addLayers() {
  body->addElement(tools_->searchMengCeng);
  for (const auto& layer : {lists_, tools_->searchMengCeng}) layer->fillBetween(LISTS_TOP, 0);
  // Taking the focus away leads to onFocus above, which clears isSearchFocus_ and so hides the
  // cover.
  tools_->searchMengCeng->addEventListener(TouchEvent::CLICK, [this](EventObject&) { stage()->setFocus(nullptr); });

  // The button belongs to the first panel, so it disappears with it when another tab is selected.
  tipBnt_ = panels_[TAB_STOCK]->add<Button>(styles::YellowButton_34, "发布房源");
  tipBnt_->setSize(TIP_BUTTON_SIZE.width(), TIP_BUTTON_SIZE.height());
  tipBnt_->setHorizontalCenter(0);
  tipBnt_->setVerticalCenter(TIP_BUTTON_BELOW_MIDDLE);
  tipBnt_->addEventListener(TouchEvent::CLICK, [](EventObject&) { postAHouse(); });
}

void VipHouseListView::addHeaderButtons() {
  headerBar->add<MenuButton>(*headerBar);
  rightTopBtn_ = addAction({}, [this] { onRightTopBtnClick(); });
  rightTopBtn_->setRight(MenuButton::WIDTH);
}

// Requests how many pushes or refreshes, or how much money, is left, and shows it. After a failure, the old number
// stays on the screen.
template <class Asked, class Amount, class Left>
void VipHouseListView::fetch(const ReadRequest<Asked, Amount>& request, const Asked& data, Left& left) {
  // The answer is written through a reference to left, so left must outlive the request. The
  // callers pass members of WorkBenchData or of this view.
  ask(request, data, Cover::NONE, [this, &left](const Amount& amount) {
    left = amount;
    update();
  }).orElse([](const Failure&) {});
}

void VipHouseListView::askQuotas() {
  // house_ holds pointers to the members for this kind of house, so the same code stores the
  // quotas of each kind in its own place.
  WorkBenchData& desk = WorkBenchData::getInstance();
  fetch(VipHouseListViewEvent::GET_VIP_PUSHREMAIN_EVENT, channelData_->vid, desk.*house_.pushesLeft);
  fetch(VipHouseListViewEvent::GET_VIP_REFRESHREMAIN_EVENT, channelData_->vid, desk.*house_.refreshesLeft);
}

void VipHouseListView::askBalance() {
  fetch(VipHouseListViewEvent::GET_VIP_PROMOTION_BALANCE_EVENT, Nothing(), promotionBalance_);
}

// Showing the list of the selected tab or promotion

void VipHouseListView::tabChangeHandler(int index) {
  tabSelectIndex_ = size_t(index);
  tabBar_->setSelectIndex(index);
  for (const auto& panel : panels_) panel->setVisible(panel == panels_[tabSelectIndex_]);
  const bool isSearchable = !isOnPromotions() || family_.searchesPromotions;
  tools_->showSearchBtn->setVisible(isSearchable);
  // Closing the search keeps a field from staying open over a list that cannot be searched.
  if (!isSearchable && tools_->isOpen()) tools_->close();
  setTitle(isOnPromotions() ? HousePromotionType::ALL : *current().source.kind);
  // Selecting the promotions tab goes back to all promotions, even if the merchant had filtered by
  // one kind before.
  isOnPromotions() ? changeCurrentPromotion(HousePromotionType::ALL) : showCurrent();
}

// Creates a new panel for each kind of promotion, so that a late answer cannot get into the list of another kind.
void VipHouseListView::changeCurrentPromotion(const ListingKind& kind) {
  ReportLog::report(kind.report);
  // The same kind keeps its panel and rows. Otherwise the new panel takes its place in panels_
  // before the old one is destroyed, so panels_ never holds a destroyed panel.
  if (current().source.kind != &kind) std::exchange(panels_.back(), addPanel(kind))->destroy();
  if (!current().hasRows()) setTitle(kind);
  showCurrent();
}

void VipHouseListView::showCurrent() {
  current().load();
  // The tabs share one search field, so its text is passed on even when it is empty: that ends an
  // older search in this panel. Rows that arrive later are searched by the panel itself.
  current().search(tools_->searchInput->text());
  update();
}

void VipHouseListView::setTitle(const ListingKind& kind) {
  // Without a name for the category, the title of the screen stays as it is.
  if (!channelData_->showName.isEmpty()) headerBar->setTitle(channelData_->showName + '-' + kind.caption);
}

// Derives the controls from the current state alone, so it can be called after any change and more
// than once.
void VipHouseListView::update() {
  const ListingKind& kind = *current().source.kind;
  const WorkBenchData& desk = WorkBenchData::getInstance();
  tools_->show(kind, isBatchStatus_,
               {(desk.*house_.pushesLeft).value(), (desk.*house_.refreshesLeft).value(), promotionBalance_});
  // The cover gives way as soon as there are results, which would otherwise lie in the dark.
  tools_->searchMengCeng->setVisible(isSearchFocus_ && !current().showsResults());
  // isEmpty() is true only for a list that loaded without listings, so the button does not show
  // while the list is loading or after a failure.
  tipBnt_->setVisible(panels_[TAB_STOCK]->isEmpty());
  // Only an empty list of all promotions disables the filter. If one kind is empty, the merchant
  // must still be able to choose another.
  const bool nothingToFilter = &kind == &HousePromotionType::ALL && current().isEmpty();
  rightTopBtn_->setText(isOnPromotions() ? "筛选" : "发布");
  rightTopBtn_->setStyle(nothingToFilter ? IDLE_FILTER : styles::YellowButton_34_icon);
  rightTopBtn_->setDisable(nothingToFilter);
}

// Reacting to taps, input and changes of listings

void VipHouseListView::onRightTopBtnClick() {
  if (!isOnPromotions()) return postAHouse();
  ReportLog::report(HouseReportLogData::HOUSE_PROMOTION_FILTER_CLICK);
  startShowPromotionTypeSelection(*current().source.kind, headerBar->headBarHeight,
                                  bound([this](const ListingKind& kind) { changeCurrentPromotion(kind); }));
}

void VipHouseListView::searchInputChangeHandler(const QString& text) {
  current().search(text);
  update();
}

void VipHouseListView::setBatchStatus(bool on) {
  isBatchStatus_ = on;
  // All panels switch together, so that a change of tab stays in the same mode. A panel without a
  // batch bar keeps its ticks hidden.
  for (const auto& panel : panels_) panel->setBatchMode(on);
  update();
}

void VipHouseListView::runBatch(int days) {
  const ListingSource& source = current().source;
  const auto& batch = source.kind->batch;
  if (!batch) return;
  // The wording for a push depends on the family of lists, and for other changes on the batch.
  const char* const done = batch->makes(MemberPostChange::PUSH) ? family_.pushed : batch->done;
  const ListingOrder order{source, current().ticked(), days, done};
  // With nothing ticked, no request is made and batch mode stays on.
  if (order.listings.empty()) return;
  // Remember the ids before the request, so that results are still accepted for a listing whose
  // row has left the panels by then.
  for (const Listing& listing : order.listings) handedOut_.insert(listing->tid);
  ask(VipHouseListViewEvent::POSTLIST_BATCH_EVENT, order, Cover::BUSY, [this] { setBatchStatus(false); });
}

// Ends a search input and remembers the id, since the detail screen gets the record itself and may
// change it. The remembered rows are drawn again when this screen comes back.
void VipHouseListView::vipHouseListItemClickHandler(const Listing& listing) {
  stage()->setFocus(nullptr);
  handedOut_.insert(listing->tid);
  Framework::getInstance().broadcast(IMEvent::SHOW_ESTATE_DETAIL_VIEW, listing, channelData_);
}

// Applies a change of one listing to all panels. Each branch first edits the records and then
// moves the row between the tabs, so that a row added to a tab already has its new state.
void VipHouseListView::postStatusChangeSuccess(const Listing& listing, const QString& change) {
  using namespace PostLstStatusType;
  const QString tid = listing->tid;
  // Ignores a listing that is in no panel and was never handed out by this screen.
  if (!handedOut_.contains(tid) && std::ranges::none_of(panels_, [&](const auto& panel) { return panel->has(tid); }))
    return;
  // The panels may hold other records for the same id, so the given record and each panel's own
  // are edited. They may also be the same record, which is then edited more than once: an edit
  // must set values and never add to them.
  const auto everywhere = [&](const std::function<void(HousePostLstData&)>& edit) {
    edit(*listing);
    for (const auto& panel : panels_) panel->change(tid, edit);
  };
  const auto listAs = [&](bool isIn, size_t tab) { isIn ? panels_[tab]->prepend(listing) : panels_[tab]->remove(tid); };
  // The flag changes in every list, but a row moves only if the marked tab is for this very mark.
  // A tax-free change in a family that marks real houses just sets the flag.
  const auto markAs = [&](bool isOn, const ListingKind& kind, bool PostLstData::*flag) {
    everywhere([=](HousePostLstData& row) { row.*flag = isOn; });
    if (family_.marked == &kind) listAs(isOn, TAB_MARKED);
  };
  // Updates a refreshed listing and removes its tick. If a batch is interrupted, the remaining listings are still
  // ticked, so that the broker can start another batch for them.
  const auto refreshedIn = [&](size_t tab) {
    // The kind of this tab must name a member for its refresh count, which is then copied from the
    // given listing to all records.
    const auto count = panels_[tab]->source.kind->refreshes;
    // The format is the same as for loaded rows, so a refreshed row looks like one that the server
    // has sent.
    const QString today = TimeShift::getTimeByFormat("MM-DD", Clock::instance().now());
    everywhere([&](HousePostLstData& row) {
      row.*count = ((*listing).*count).value();
      row.time = today;
    });
    panels_[tab]->tick(tid, false);
  };

  if (change == VIPPOST_PUSH || change == VIPPOST_CANCELPUSH) {
    const bool isPushed = change == VIPPOST_PUSH;
    // Request the remaining quota instead of subtracting 1: the known quota may already include this push.
    askQuotas();
    everywhere([=](HousePostLstData& row) { row.status = isPushed ? row.PUSHED : row.NOT_PUSHED; });
    // A cancelled push removes the row from this tab only; in the other lists it stays with its
    // new status.
    listAs(isPushed, TAB_PUSH);
  } else if (change == VIPPOST_REFRESH) {
    askQuotas();
    refreshedIn(TAB_PUSH);
  } else if (change == VIPPOST_MARKREFRESH && family_.marked) {
    refreshedIn(TAB_MARKED);
  } else if (change == VIPPOST_REALHOUSE || change == VIPPOST_CANCELREALHOUSE) {
    markAs(change == VIPPOST_REALHOUSE, HouseVipProductType::HOUSELIST_REALHOUSE, &PostLstData::isSincerity);
  } else if (change == VIPPOST_TAXFREE || change == VIPPOST_CANCELTAXFREE) {
    markAs(change == VIPPOST_TAXFREE, HouseVipProductType::HOUSELIST_TAXFREE, &PostLstData::isFreeOfDuty);
  } else if (change == VIPPOST_DELETE) {
    // A deleted listing leaves every tab, including the promotions.
    for (const auto& panel : panels_) panel->remove(tid);
  }
  update();
}

}  // namespace velmora
