/*
 * Lists the stored cards, one row for each, with buttons to text and to call. Every row built here
 * has a card, which sort() and onRow() rely on when they use it without a check.
 */
#include "crm/tab/CRMCustomerListView.h"

#include "mvc/Framework.h"

namespace velmora {

CRMCustomerListView::CRMCustomerListView()
    : CRMPage({{.icon = "resource3_0/crm/sendMsgImage.png",
                .run = [this](const auto& row) { writeTo({row.contact.tel}); },
                .reaches = true},
               {.icon = "resource3_0/crm/callImage.png",
                .run = [this](const auto& row) { call(row.contact.tel, CRMCallTelFromType::CustomerCardLstCall); },
                .reaches = true}},
              "还没有客户名片\n可以添加客户，或从通讯录导入") {
  addTool("导入", [] { Framework::getInstance().broadcast(CRMCustomerEvents::SHOW_BATCH_FROM_MAIL_LIST); });
}

CRMPage::Rows CRMCustomerListView::rowsFor(const CustomerCards& cards) const {
  Rows rows;
  for (const CardPtr& card : cards) {
    CRMCustomerContactVO& row = *rows.emplace_back(std::make_shared<CRMCustomerContactVO>());
    row.contact = {card->name(), card->cTel};
    row.customerCards = card;
  }
  return rows;
}

void CRMCustomerListView::sort(Rows& rows) const {
  // Puts the latest edit first. Cards with equal times stay in the order of `cards`, because the
  // sort is stable.
  std::ranges::stable_sort(rows, std::greater(), [](const auto& row) { return row->customerCards->editTime; });
}

void CRMCustomerListView::onRow(const CRMCustomerContactVO& row) {
  showCard(*row.customerCards, CustomerInfoShowType::SHOW_DETAIL);
}

}  // namespace velmora
