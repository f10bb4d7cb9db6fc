#pragma once

#include <QtCore/QDate>

#include "ui/widgets/PickerPanel.h"

namespace velmora {

// Picks a date with three wheels. It sends "complete" with the date in selectedDate, or "cancel", and closes every
// pop-up after either.
class DateSpinnerComponent : public PickerPanel {
 public:
  DateSpinnerComponent();

  QDate selectedDate;  // null until one is confirmed

  const QDate currentDate;
  const QDate startD{1983, 1, 1};
  const QDate endd;  // next year is always among the choices

  std::shared_ptr<SpinnerList> leftSpinner, minddleSpinner, rightSpinner;

 protected:
  void createChildren() override;

 private:
  void onConfirm(EventObject&);
  void onCancel(EventObject&);
};

}  // namespace velmora
