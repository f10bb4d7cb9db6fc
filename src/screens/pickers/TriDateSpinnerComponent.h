#pragma once

#include "ui/widgets/DateSpinnerNoBG.h"
#include "ui/widgets/PickerPanel.h"

namespace velmora {

// The sheet that picks a day of a range. "确定" puts it into selectedDate and sends "change", and the sheet's host
// closes it; "取消" sends "cancel" and closes every pop-up. One sheet may be opened again and again.
class TriDateSpinnerComponent : public PickerPanel {
 public:
  TriDateSpinnerComponent();

  // Offers the days from startD to endd, and stands on the one that is nearest to the day given.
  void open(QDate startD, QDate endd, QDate day = {});

  QDate selectedDate;
  const std::shared_ptr<DateSpinnerNoBG> dateSpinner1;

 private:
  void onConfirm(EventObject&);
  void onCancel(EventObject&);
};

}  // namespace velmora
