#pragma once

#include <QtCore/QDate>

#include "ui/widgets/PickerPanel.h"

namespace velmora {

// A picker for a date, with three wheels. It sends "complete", with the date in selectedDate, or "cancel", and then
// closes every pop-up.
class DateSpinnerComponent : public PickerPanel {
 public:
  DateSpinnerComponent();

  QDate selectedDate;  // null until one is confirmed

  const QDate currentDate;
  const QDate startD{1983, 1, 1};
  const QDate endd;  // the last date on offer: 31 December of next year, or of 2023 if that is later

  std::shared_ptr<SpinnerList> leftSpinner, minddleSpinner, rightSpinner;

 protected:
  void createChildren() override;

 private:
  void onConfirm(EventObject&);
  void onCancel(EventObject&);
};

}  // namespace velmora
