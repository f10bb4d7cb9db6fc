#include "ui/widgets/DateSpinnerComponent.h"

#include "ui/core/PopUpManager.h"

namespace velmora {
namespace {

struct DatePart : Item {
  DatePart(int value, const QString& unit) : value(value), text(QString::number(value) + unit) {}
  int value;
  QString text;
};

std::shared_ptr<ItemList> parts(int first, int last, const QString& unit) {
  const auto made = std::make_shared<ListOf<DatePart>>();
  for (int value = first; value <= last; ++value) made->append(std::make_shared<DatePart>(value, unit));
  return made;
}

int valueOf(const SpinnerList& wheel) {
  return std::static_pointer_cast<DatePart>(wheel.selectedItem())->value;
}

}  // namespace

DateSpinnerComponent::DateSpinnerComponent()
    : currentDate(QDateTime::fromMSecsSinceEpoch(Clock::instance().now()).date()),
      endd(std::max(2023, currentDate.year() + 1), 12, 31) {
  confirm->addEventListener(TouchEvent::CLICK, listener(this, &DateSpinnerComponent::onConfirm));
  cancle->addEventListener(TouchEvent::CLICK, listener(this, &DateSpinnerComponent::onCancel));
}

void DateSpinnerComponent::createChildren() {
  PickerPanel::createChildren();
  const auto text = [](const Item& item) { return static_cast<const DatePart&>(item).text; };
  leftSpinner = spinners->addSpinner(text, parts(startD.year(), endd.year(), "年"));
  minddleSpinner = spinners->addSpinner(text, parts(1, 12, "月"));
  // Always 31: a day that the month does not have is one of the next month.
  rightSpinner = spinners->addSpinner(text, parts(1, 31, "日"));
  minddleSpinner->setWrapElements(true);
  rightSpinner->setWrapElements(true);
  leftSpinner->setSelectedIndex(currentDate.year() - startD.year());
  minddleSpinner->setSelectedIndex(currentDate.month() - 1);
  rightSpinner->setSelectedIndex(currentDate.day() - 1);
}

void DateSpinnerComponent::onConfirm(EventObject&) {
  selectedDate = QDate(valueOf(*leftSpinner), valueOf(*minddleSpinner), 1).addDays(valueOf(*rightSpinner) - 1);
  dispatchEvent(EventObject(EventObject::COMPLETE));
  PopUpManager::getInstance().cleanPool();
}

void DateSpinnerComponent::onCancel(EventObject&) {
  dispatchEvent(EventObject(CANCEL));
  PopUpManager::getInstance().cleanPool();
}

}  // namespace velmora
