/*
 * Turns contacts into cards, has the store add them in one call and answers with a message about
 * the result. If the store fails, its failure is passed on, and neither the broadcast nor the
 * report follows.
 */
#include "crm/import/CRMBatchToCustomerFromMailListModel.h"

#include "crm/Reports.h"
#include "crm/store/CustomersProxy.h"
#include "events/CustomerBookEvents.h"
#include "model/Config.h"
#include "mvc/Framework.h"
#include "runtime/Clock.h"

namespace velmora {

CRMBatchToCustomerFromMailListModel::CRMBatchToCustomerFromMailListModel() {
  serve(CRMCustomerEvents::BATCH_IMPORT_TO_CUSTOMER, &CRMBatchToCustomerFromMailListModel::importContacts);
}

Outcome<QString> CRMBatchToCustomerFromMailListModel::importContacts(const CRMContacts& contacts) {
  // The time is read once, so all cards of a batch share the same editTime.
  const auto now = double(Clock::instance().now());
  std::vector<CRMCustomerCardVO> cards;
  for (const CRMContactVO& contact : contacts)
    cards.emplace_back(CRMCustomerFromType::ContactsImport, contact.name, contact.tel).editTime = now;
  const auto imported = CustomersProxy::getInstance().insterCustomersData(cards);
  if (!imported) return imported.failure();

  broadcast(IMEvent::UPDATE_CRM_CUSTOMERCARD_DATA);
  ReportLog::report(ReportLogData::IMPORT_CRM_CUSTOMERCARD_COUNT, {"count"}, {QString::number(imported->added)});
  QString text;
  // Both sentences can apply: if 5 cards were added and the book is now full, the message has
  // both.
  if (imported->added > 0) text = QString("已成功导入%1条客户名片!").arg(imported->added);
  if (imported->isFull) text += QString("已达到%1条上限!").arg(Config::CUSTOMER_NUMBER_LIMIT);
  return text;
}

}  // namespace velmora
