/*
 * Loads the customer cards, lets the derived page turn them into rows, and shows the rows that
 * match the search. dataInitHandler() closes the search and calls load(), which asks for the cards
 * only if they are marked as outdated. The answer replaces `rows_`, and showRows() derives the
 * visible list from it, as it also does after each search.
 */
#include "crm/tab/CRMPage.h"

#include "crm/Reports.h"
#include "events/CustomerBookEvents.h"
#include "ui/styles/views/ButtonStyles.h"

namespace velmora {

CRMPage::CRMPage(const CRMCustomerListRenderer::UserActions& actions, const QString& noticeOfNone)
    : noticeOfNone_(noticeOfNone),
      list_(body->add<CRMList<CRMCustomerListRenderer>>(actions)),
      searchBar_(body->add<SlidingSearchBar>()) {
  fillParent();
  list_->setTop(SlidingSearchBar::HEIGHT);
  list_->onTap = [this](const auto& row) { onRow(*row); };

  const auto& searchMengCeng = searchBar_->searchMengCeng;
  searchMengCeng->fillParent();
  // The cover is moved from the search bar into the list, so that it lies over the rows and leaves
  // the bar free.
  list_->addElement(searchMengCeng);
  searchBar_->searchInput->setPrompt("搜索姓名");
  searchBar_->canSearch = [this] { return !rows_.empty(); };
  searchBar_->onSearch = [this](const QString& text) { search(text); };
  searchBar_->onFocus = [this](bool focused) {
    if (focused) ReportLog::report(ReportLogData::SEARCH_CRM_BTN_CLICK);
    searchBar_->searchMengCeng->setVisible(focused && sought_.isEmpty());
  };
  addTool("添加客户",
          [] { showCard(CRMCustomerCardVO(CRMCustomerFromType::ManualAdd), CustomerInfoShowType::ADD_NEW); });
  addTool("群发短信", [this] { chooseRecipients(); });

  hear(IMEvent::UPDATE_CRM_CUSTOMERCARD_DATA, [this] { needUpdateCustomerCardData(); });
}

void CRMPage::dataInitHandler() {
  searchBar_->close();
  load();
}

void CRMPage::needUpdateCustomerCardData() {
  isNeedAgainGetCoustomerCard = true;
  dataInitHandler();
}

void CRMPage::load() {
  // The mark is cleared when the request starts, not when the answer arrives, so opening the page
  // again in between sends no second request.
  if (!std::exchange(isNeedAgainGetCoustomerCard, false)) return;
  ask(CRMCustomerEvents::GET_CUSTOMERS_DATA, {}, Cover::LOADING, [this](const CustomerCards& cards) {
    rows_ = rowsFor(cards);
    showRows();
  });
}

void CRMPage::search(const QString& text) {
  sought_ = text;
  searchBar_->searchMengCeng->setVisible(false);  // the dark cover would block taps on the results
  showRows();
  list_->scrollToTop();
}

void CRMPage::showRows() {
  Rows shown;
  // An empty search text is contained in each name, so it keeps all rows. Upper and lower case are
  // distinguished.
  std::ranges::copy_if(rows_, std::back_inserter(shown),
                       [this](const auto& row) { return row->name().contains(sought_); });
  // Sorts only the copy; `rows_` keeps the order of rowsFor(), which search results then show.
  if (sought_.isEmpty()) sort(shown);
  list_->show(shown, sought_.isEmpty() ? noticeOfNone_ : "没有找到客户");
}

void CRMPage::addTool(const QString& caption, std::function<void()> tapped) {
  const auto button = searchBar_->toolGroup->add<Button>(views::SearchBtnStyle, caption);
  button->setPercentWidth(100);
  button->addEventListener(TouchEvent::CLICK, [tapped = std::move(tapped)](EventObject&) { tapped(); });
}

void CRMPage::showCard(const CRMCustomerCardVO& card, const QString& showType) {
  // The receiver gets its own copy, so that changes made there do not alter the card in this list.
  Framework::getInstance().broadcast(IMEvent::SHOW_CUSTOMER_DETAIL_VIEW, std::make_shared<CRMCustomerCardVO>(card),
                                     showType);
}

void CRMPage::chooseRecipients() {
  CRMContacts contacts;
  // Takes all rows of the page, even those that the current search hides.
  for (const auto& row : rows_) contacts += row->contact;
  if (!contacts.isEmpty()) Framework::getInstance().broadcast(CRMCustomerEvents::SHOW_CHOOSE_LIST_VIEW, contacts);
}

}  // namespace velmora
