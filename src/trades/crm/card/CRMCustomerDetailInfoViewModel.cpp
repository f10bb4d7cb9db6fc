/*
 * Answers the requests to insert, change and delete a single card by calling the customer store
 * and passing its outcome back. Successful inserts and updates are also reported to the log. Each
 * write runs through one wrapper, which answers first and then broadcasts that the cards have
 * changed.
 */
#include "crm/card/CRMCustomerDetailInfoViewModel.h"

#include "crm/Reports.h"
#include "crm/store/CustomersProxy.h"
#include "events/CustomerBookEvents.h"
#include "mvc/Framework.h"

namespace velmora {
namespace {

Outcome<CardPtr> insertCard(const CRMCustomerCardVO& card) {
  const auto stored = CustomersProxy::getInstance().insterCustomerData(card);
  // A failure without a text gets a general one here, while its code is kept.
  if (!stored) return stored.failure().text.isEmpty() ? Failure{stored.failure().code, "保存失败！"} : stored.failure();
  // value(0) gives a default follow-up if the card has none, so an empty list needs no check.
  ReportLog::report(
      ReportLogData::ADD_CRM_CUSTOMERCARD, {"from", "need", "diary"},
      {QString::number(card.cFrom), QString::number(card.cNeed), QString::number(card.cDiaries.value(0).diaryIco)});
  return stored;
}

// The card is looked up by its old number, since `data` may carry a new one.
Outcome<CardPtr> updateCard(const CRMCardChange& change) {
  const auto stored = CustomersProxy::getInstance().updateCustomerData(change.oldTel, change.data);
  if (stored) ReportLog::report(ReportLogData::CRM_CUSTOMERCARD_EDIT_OVER_BTN_CLICK);
  return stored;
}

Outcome<Nothing> deleteCard(const QString& tel) {
  if (CustomersProxy::getInstance().deleteCustomerData(tel)) return Nothing{};
  return Failure{ResultCode::FAIL_SERVER_DATA};
}

}  // namespace

// The broadcast does not depend on the outcome: it follows a failed write too.
template <class Asked, class Answered>
void CRMCustomerDetailInfoViewModel::serveWrite(const Request<Asked, Answered>& request,
                                                Outcome<Answered> (*write)(const Asked&)) {
  serve(request, [this, write](const Asked& asked, const Answer<Answered>& answer) {
    answer(write(asked));
    broadcast(IMEvent::UPDATE_CRM_CUSTOMERCARD_DATA);
  });
}

CRMCustomerDetailInfoViewModel::CRMCustomerDetailInfoViewModel() {
  serveWrite(CRMCustomerEvents::INSERT_NEW_CUSTOMER_INTO_SQL, insertCard);
  serveWrite(CRMCustomerEvents::UPDATE_CUSTOMER_INFO_SQL, updateCard);
  serveWrite(CRMCustomerEvents::DEL_CUSTOMER_INFO_FROM_SQL, deleteCard);
}

}  // namespace velmora
