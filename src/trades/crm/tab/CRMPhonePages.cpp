/*
 * Joins the people from the phone with the stored cards. load() reads the phone's data if they are
 * outdated, and match() then loads the cards, from which rowsFor() builds the rows. The two
 * derived pages differ in their source and in what makes it outdated: a return to the app for the
 * call log, a timer for the address book.
 */
#include "crm/tab/CRMPhonePages.h"

#include "runtime/PhoneNumber.h"
#include "runtime/Stage.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

constexpr qint64 ADDRESS_BOOK_FRESH_MS = 20'000;

}  // namespace

CRMPhonePage::CRMPhonePage(const Book& book)
    : CRMPage({{.icon = "resource3_0/crm/addCoutomerYellow.png",
                .run =
                    [from = book.cardsFrom](const auto& row) {
                      showCard(CRMCustomerCardVO(from, row.contact.name, row.contact.tel),
                               CustomerInfoShowType::ADD_NEW);
                    },
                .forCustomers = false},
               {.icon = "resource3_0/crm/customerInfo.png",
                .run = [](const auto& row) { showCard(*row.customerCards, CustomerInfoShowType::SHOW_DETAIL); },
                .forCustomers = true}},
              book.empty),
      book_(book) {}

void CRMPhonePage::load() {
  // While the call log or the address book is being read, do nothing: match() loads the cards afterwards.
  if (isReading_) return;
  // If the contacts are still fresh, only the cards may need loading.
  if (!std::exchange(isNeedAgainGetContact, false)) return CRMPage::load();
  isReading_ = true;
  ask(book_.request, {}, Cover::BUSY, [this](const CRMContacts& contacts) {
    crmContactData_ = contacts;
    match();
  }).orElse([this](const Failure&) {
    // Marks the contacts as outdated, so the next load() tries again. Until then match() uses
    // those of the last successful reading, if there was one.
    isNeedAgainGetContact = true;
    if (ViewNavigator::instance().isInFront(*this)) showWarning(book_.failed);
    match();
  });
}

void CRMPhonePage::match() {
  isReading_ = false;
  // The rows must be built anew from the new contacts, even if no card has changed, and only a
  // request for the cards does this.
  isNeedAgainGetCoustomerCard = true;
  CRMPage::load();
}

CRMPage::Rows CRMPhonePage::rowsFor(const CustomerCards& cards) const {
  QHash<QString, CardPtr> byNumber;
  // If several cards have the same dialled number, the last one in the list wins.
  for (const CardPtr& card : cards) byNumber[asDialled(card->cTel)] = card;
  Rows rows;
  for (const CRMContactVO& contact : crmContactData_) {
    CRMCustomerContactVO& row = *rows.emplace_back(std::make_shared<CRMCustomerContactVO>());
    row.contact = contact;
    // The number is looked up as it is, so it has to be in dialled form already. Without a match
    // the pointer is null, and the person counts as no customer.
    row.customerCards = byNumber.value(contact.tel);
  }
  return rows;
}

CRMCallHistoryView::CRMCallHistoryView()
    : CRMPhonePage({CRMCustomerEvents::GET_CALLRECORDS_DATA, CRMCustomerFromType::CallHistoryImport,
                    CRMCallTelFromType::CallHistoryLstCall, "暂无通话记录", "通话记录加载失败，请重新尝试"}) {}

void CRMCallHistoryView::addedToStage() {
  CRMPhonePage::addedToStage();
  stage()->addEventListener(Stage::ACTIVATE, listener(this, &CRMCallHistoryView::onActivate));
}

CRMContactView::CRMContactView()
    : CRMPhonePage({CRMCustomerEvents::GET_CONTACTS_DATA, CRMCustomerFromType::ContactsImport,
                    CRMCallTelFromType::ContactsLstCall, "通讯录中没有联系人", "通讯录加载失败，请重新尝试"}) {}

void CRMContactView::load() {
  // Has to run before the base load(), which clears the flag. If reading begins at 0 s, a visit at
  // 15 s uses the kept contacts and one at 25 s reads them again.
  if (isNeedAgainGetContact) ageing_.start(ADDRESS_BOOK_FRESH_MS, [this] { isNeedAgainGetContact = true; });
  CRMPhonePage::load();
}

}  // namespace velmora
