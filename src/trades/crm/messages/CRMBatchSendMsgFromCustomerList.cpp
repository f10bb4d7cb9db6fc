/*
 * Lets the merchant tick customers and hands the numbers of the ticked ones to writeTo(). The
 * cards of the customer book are wrapped as candidates: the contact carries name and number, and
 * customerData gives the row access to the need and the follow-ups.
 */
#include "crm/messages/CRMBatchSendMsgFromCustomerList.h"

#include "crm/parts/TickList.h"
#include "ui/imcomponents/IMBitmapImage.h"
#include "ui/styles/LabelStyles.h"
#include "ui/widgets/BatchOperateGroup.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

constexpr double BATCH_ROW_HEIGHT = 164, BATCH_ICON_STEP = 70;

// A row with the customer's name, need and oldest follow-up, which usually says how the card was created.
class CRMBatchSendMsgFromCustomerListRenderer : public CRMCandidateRow {
 public:
  CRMBatchSendMsgFromCustomerListRenderer() : CRMCandidateRow(BATCH_ROW_HEIGHT) {
    // The text ends before both icons, which sit at MARGIN and one step of 70 further in.
    lines->setRight(MARGIN + 2 * BATCH_ICON_STEP);
    addBetween<IMBitmapImage>({}, MARGIN + BATCH_ICON_STEP)->setSource("resource/crm/sendMsgIcon.png");
    addBetween<IMBitmapImage>({}, MARGIN)->setSource("resource/crm/callIcon.png");
  }

 private:
  void show(const CRMCandidateVO& candidate) override {
    CRMCandidateRow::show(candidate);
    // This relies on customerData being set, which candidatesOf() does for each candidate.
    const CRMCustomerCardVO& card = *candidate.customerData;
    need_->setText(card.needText());
    // The line is shown or hidden before the early return, so a row without follow-ups does not
    // keep an old one. The return also protects last(), which needs a list that is not empty.
    diaryLine_->setShown(!card.cDiaries.isEmpty());
    if (card.cDiaries.isEmpty()) return;
    const CRMCustomerDiarieVO& diary = card.cDiaries.last();
    diaryIcon_->setSource(diary.diaryMiniIcoUrl());
    diary_->setText(diary.diaryContent + ' ' + TimeShift::ShowTime(diary.diaryTime.toMSecsSinceEpoch()));
  }

  // Members are initialized in the order of their declaration, so diaryLine_ must stay above the
  // icon and the label that are added to it. `lines` comes from the base class and exists by then.
  const std::shared_ptr<Label> need_ = lines->add<CRMLine>()->addRest(styles::YellowLabel_26_title);
  const std::shared_ptr<CRMLine> diaryLine_ = lines->add<CRMLine>();
  const std::shared_ptr<IMBitmapImage> diaryIcon_ = diaryLine_->add<IMBitmapImage>();
  const std::shared_ptr<Label> diary_ = diaryLine_->addRest(styles::GrayLabel_26);
};

std::vector<std::shared_ptr<CRMCandidateVO>> candidatesOf(const CustomerCards& cards) {
  std::vector<std::shared_ptr<CRMCandidateVO>> candidates;
  for (const CardPtr& card : cards) {
    // The reference is to the candidate itself and not to the pointer in the vector, so it stays
    // valid when the vector grows.
    CRMCandidateVO& candidate = *candidates.emplace_back(std::make_shared<CRMCandidateVO>());
    candidate.contact = {card->name(), card->cTel};
    candidate.customerData = card;
  }
  return candidates;
}

}  // namespace

CRMBatchSendMsgFromCustomerList::CRMBatchSendMsgFromCustomerList() : Reaching("批量发短信") {
  // The handlers capture plain pointers, since `body` holds both elements. With a shared pointer
  // to the bar, its own button would keep it alive in a cycle.
  auto* const list = body->add<TickList<CRMBatchSendMsgFromCustomerListRenderer>>().get();
  auto* const bar = body->add<BatchOperateGroup>().get();
  list->setBottom(bar->explicitHeight());
  bar->setBottom(0);
  bar->isSelected(true);
  bar->operateBtn->setText("确认发送");
  bar->operateBtn->addEventListener(TouchEvent::CLICK, [this, list](EventObject&) { writeTo(list->tickedNumbers()); });
  bar->allSelectBtn->addEventListener(TouchEvent::CLICK, [list, bar](EventObject&) {
    // The flag is flipped first, because tickAll() takes the new state: the change from false to
    // true ticks all rows.
    bar->isSelectAllStatus = !bar->isSelectAllStatus;
    list->tickAll(bar->isSelectAllStatus);
  });
  ask(CRMCustomerEvents::GET_CUSTOMERS_DATA, {}, Cover::LOADING,
      [list](const CustomerCards& cards) { list->show(candidatesOf(cards), "还没有客户名片"); });
}

}  // namespace velmora
