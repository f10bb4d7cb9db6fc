/*
 * Draws one person's row: name and last call, for customers a second line from their card, and the
 * action buttons. The constructor builds all parts once, and show() then fills them or hides them
 * for the given data. Because a row can be given other data later, each part that depends on the
 * person is set again or hidden each time.
 */
#include "crm/tab/CRMCustomerListRenderer.h"

#include "screens/Columns.h"
#include "ui/styles/LabelStyles.h"
#include "utils/SmsManager.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

constexpr double CUSTOMER_ROW_HEIGHT = 164, BUTTONS_MARGIN = 10, CUSTOMER_LINE_GAP = 16;

// Gives an empty text for an invalid time. Entries after today's midnight go to DistanceTimeNow,
// older ones get a plain date: one from yesterday at 23:59 shows its date even if it is only
// minutes old.
QString followUpTime(const CRMCustomerDiarieVO& diary) {
  if (!diary.diaryTime.isValid()) return {};
  const QDateTime midnight = TimeShift::today().startOfDay();
  const qint64 time = diary.diaryTime.toMSecsSinceEpoch();
  return diary.diaryTime > midnight ? DistanceTimeNow::getTimeString(time)
                                    : TimeShift::getTimeByFormat("YYYY-MM-DD", time);
}

}  // namespace

CRMCustomerListRenderer::CRMCustomerListRenderer(const UserActions& actions) {
  const auto all = addBetween<HGroup>(MARGIN, BUTTONS_MARGIN);
  all->setVerticalAlign(BoxLayout::MIDDLE);
  const auto lines = addColumn(*all, CUSTOMER_LINE_GAP);

  const auto nameLine = lines->add<CRMLine>();
  outgoing_ = nameLine->add<BitmapImage>("resource3_0/crm/callOut.png");
  name_ = nameLine->addRest(styles::BlackLabel_34_title);
  callTime_ = nameLine->add<Label>(styles::GrayLabel_26);

  cardLine_ = lines->add<CRMLine>();
  need_ = cardLine_->add<CRMBadge>();
  followUp_ = cardLine_->addRest(styles::GrayLabel_26);
  followUpTime_ = cardLine_->add<Label>(styles::GrayLabel_26);

  // The record is looked up at the tap, not here, so a button acts on the person whom the row
  // shows at that moment.
  for (const UserAction& action : actions)
    buttons_.emplace_back(all->add<CRMIconButton>(action.icon, [this, run = action.run] { run(record<Record>()); }),
                          action);
}

void CRMCustomerListRenderer::show(const CRMCustomerContactVO& row) {
  const bool isCustomer = row.customerCards != nullptr;
  name_->setText(row.name());
  showCall(row.contact.lastCall);
  cardLine_->setShown(isCustomer);
  if (isCustomer) showCard(*row.customerCards);
  // If `forCustomers` is nullopt, value_or() yields `isCustomer` itself, so the comparison holds
  // for everybody. With `true` and a person without a card it is true == false, and the button is
  // hidden.
  for (const auto& [button, action] : buttons_)
    button->setShown(action.forCustomers.value_or(isCustomer) == isCustomer &&
                     (!action.reaches || SmsManager::canCall(row.contact.tel)));
}

void CRMCustomerListRenderer::showCall(const std::optional<CRMCallRecordVO>& call) {
  const bool hasTime = call && call->callStartTime.isValid();
  name_->setStyle(call && call->callType == CRMCallType::Missed ? styles::RedLabel_34_title
                                                                : styles::BlackLabel_34_title);
  outgoing_->setShown(call && call->callType == CRMCallType::Outgoing);
  callTime_->setShown(hasTime);
  if (hasTime) callTime_->setText(DistanceTimeNow::getTimeString(call->callStartTime.toMSecsSinceEpoch()));
}

void CRMCustomerListRenderer::showCard(const CRMCustomerCardVO& card) {
  need_->setText(card.needText());
  // The newest entry is expected at index 0. Without entries, value() returns a default one
  // instead of failing.
  const CRMCustomerDiarieVO latest = card.cDiaries.value(0);
  followUp_->setText(latest.diaryContent);
  followUpTime_->setText(followUpTime(latest));
}

// The base class measures first; only the height is then replaced, to make room for the second
// line of a customer.
void CRMCustomerListRenderer::measure() {
  CRMRow::measure();
  if (data() && record<Record>().customerCards) setMeasuredSize(measuredWidth(), CUSTOMER_ROW_HEIGHT);
}

}  // namespace velmora
