/*
 * Loads the address book into a tick list and sends the ticked contacts off to be imported. The
 * bar at the bottom follows the ticks through showTicks(). After a successful import the screen
 * covers itself and closes a few seconds later.
 */
#include "crm/import/CRMBatchToCustomerFromMailListView.h"

#include "crm/import/CRMBatchToCustomerFromMailListModel.h"
#include "screens/BusyCover.h"

namespace velmora {
namespace {

constexpr qint64 RESULT_SHOWN_MS = 3000;

}  // namespace

CRMBatchToCustomerFromMailListView::CRMBatchToCustomerFromMailListView() : CRMScreen("导入通讯录") {
  mailList_->setBottom(bar_->explicitHeight());
  mailList_->onTicks = [this] { showTicks(); };
  bar_->setBottom(0);
  bar_->operateBtn->setText("导入");
  bar_->operateDisabledBtn->setText("导入");
  bar_->allSelectBtn->addEventListener(TouchEvent::CLICK,
                                       [this](EventObject&) { mailList_->tickAll(!bar_->isSelectAllStatus); });
  bar_->operateBtn->addEventListener(TouchEvent::CLICK, [this](EventObject&) { importTicked(); });
  // The disabled look is a button of its own, which still takes taps in order to explain what is
  // missing.
  bar_->operateDisabledBtn->addEventListener(TouchEvent::CLICK, [](EventObject&) { showWarning("请选择用户!"); });
  ask(CRMCustomerEvents::GET_CONTACTS_DATA, {}, Cover::LOADING, [this](const CRMContacts& contacts) {
    mailList_->offer(contacts, "通讯录中没有联系人");
  }).orSay("通讯录加载失败，请重新尝试");
}

void CRMBatchToCustomerFromMailListView::showTicks() {
  const qsizetype count = mailList_->ticked().size();
  bar_->isSelected(count > 0);
  // Without the check for 0, an empty list would count as fully ticked, as 0 equals 0.
  bar_->isSelectAllStatus = count > 0 && count == std::ssize(mailList_->records());
}

void CRMBatchToCustomerFromMailListView::importTicked() {
  ask(CRMCustomerEvents::BATCH_IMPORT_TO_CUSTOMER, mailList_->ticked(), Cover::BUSY, [this](const QString& result) {
    if (!result.isEmpty()) showSuccess(result);
    // The cover blocks a second import during the 3000 ms in which the result is shown.
    body->add<BusyCover>();
    leaving_.start(RESULT_SHOWN_MS, [this] { leave(); });
  }).orSay("导入失败！");
}

}  // namespace velmora
