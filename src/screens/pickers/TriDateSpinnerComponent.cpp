/*
 * Puts a date spinner into a picker panel and turns its buttons into events. open() sets the range
 * before the sheet is shown.
 */
#include "screens/pickers/TriDateSpinnerComponent.h"

#include "ui/core/PopUpManager.h"

namespace velmora {

TriDateSpinnerComponent::TriDateSpinnerComponent()
    : PickerPanel(std::make_shared<DateSpinnerNoBG>()),
      dateSpinner1(std::static_pointer_cast<DateSpinnerNoBG>(spinners)) {
  setPercentHeight(40);
  confirm->addEventListener(TouchEvent::CLICK, listener(this, &TriDateSpinnerComponent::onConfirm));
  cancle->addEventListener(TouchEvent::CLICK, listener(this, &TriDateSpinnerComponent::onCancel));
}

void TriDateSpinnerComponent::open(QDate startD, QDate endd, QDate day) {
  dateSpinner1->setRange(startD, endd, day);
  show();
}

void TriDateSpinnerComponent::onConfirm(EventObject&) {
  // Must be set before the event is sent, since listeners read it from there.
  selectedDate = dateSpinner1->date();
  dispatchEvent(EventObject(EventObject::CHANGE));
}

void TriDateSpinnerComponent::onCancel(EventObject&) {
  dispatchEvent(EventObject(CANCEL));
  // Comes after the event, so a pop-up that a listener opens on "cancel" is closed as well.
  PopUpManager::getInstance().cleanPool();
}

}  // namespace velmora
