#pragma once

#include "ui/widgets/DateSpinnerNoBG.h"
#include "ui/widgets/PickerPanel.h"

namespace velmora {

// A sheet on which the merchant picks a day from a range. Each of its buttons sends an event:
// - "确定" (OK) sends "change". The day is in selectedDate, and the listener must close the sheet.
// - "取消" (cancel) sends "cancel", and closes the sheet and all other pop-ups.
class TriDateSpinnerComponent : public PickerPanel {
 public:
  TriDateSpinnerComponent();

  // Offers the days from startD to endd, and selects the one that is nearest to `day`; without a day, the first one.
  void open(QDate startD, QDate endd, QDate day = {});

  QDate selectedDate;
  const std::shared_ptr<DateSpinnerNoBG> dateSpinner1;

 private:
  void onConfirm(EventObject&);
  void onCancel(EventObject&);
};

}  // namespace velmora
