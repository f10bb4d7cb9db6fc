/*
 * Offers year, month and day on three wheels that do not depend on each other, and begins with
 * today's date. A confirmation stores the date in selectedDate before it sends COMPLETE, so that
 * listeners can read it; cancelling leaves selectedDate as it was.
 */
#include "ui/widgets/DateSpinnerComponent.h"

#include "ui/core/PopUpManager.h"
#include "ui/widgets/DatePart.h"
#include "utils/TimeShift.h"

namespace velmora {

// endd is worked out from currentDate, which must therefore stay declared before it.
DateSpinnerComponent::DateSpinnerComponent()
    : currentDate(TimeShift::today()), endd(std::max(2023, currentDate.year() + 1), 12, 31) {
  setTitle("选择日期");
  confirm->addEventListener(TouchEvent::CLICK, listener(this, &DateSpinnerComponent::onConfirm));
  cancle->addEventListener(TouchEvent::CLICK, listener(this, &DateSpinnerComponent::onCancel));
}

void DateSpinnerComponent::createChildren() {
  PickerPanel::createChildren();
  leftSpinner = spinners->addSpinner(DatePart::textOf, DatePart::between(startD.year(), endd.year(), "年"));
  minddleSpinner = spinners->addSpinner(DatePart::textOf, DatePart::between(1, 12, "月"));
  // Always offers 31 days. A day that the month does not have counts as a day of the next month: 31 April is 1 May.
  rightSpinner = spinners->addSpinner(DatePart::textOf, DatePart::between(1, 31, "日"));
  minddleSpinner->setWrapElements(true);
  rightSpinner->setWrapElements(true);
  // Rows count from 0: with 1983 as the first year, 2024 is row 41.
  leftSpinner->setSelectedIndex(currentDate.year() - startD.year());
  minddleSpinner->setSelectedIndex(currentDate.month() - 1);
  rightSpinner->setSelectedIndex(currentDate.day() - 1);
}

void DateSpinnerComponent::onConfirm(EventObject&) {
  // Counts on from the first of the month, since a QDate made from 30 February would be invalid: 1
  // February 2023 plus 29 days is 2 March. December has 31 days, so the result cannot pass endd.
  selectedDate = QDate(DatePart::valueOf(*leftSpinner), DatePart::valueOf(*minddleSpinner), 1)
                     .addDays(DatePart::valueOf(*rightSpinner) - 1);
  dispatchEvent(EventObject(EventObject::COMPLETE));
  PopUpManager::getInstance().cleanPool();
}

void DateSpinnerComponent::onCancel(EventObject&) {
  dispatchEvent(EventObject(CANCEL));
  PopUpManager::getInstance().cleanPool();
}

}  // namespace velmora
