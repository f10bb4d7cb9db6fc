#pragma once

#include <QtCore/QDate>

#include "ui/imcomponents/SpinnerListContainerSkin.h"

namespace velmora {

// Wheels for year, month and day that offer the days of a range and no others.
class DateSpinnerNoBG : public SpinnerListContainerSkin {
 public:
  DateSpinnerNoBG();

  // Sets the range and selects `day`, or else the day of the range that is nearest to it.
  void setRange(QDate first, QDate last, QDate day);
  QDate date() const { return date_; }

  const std::shared_ptr<SpinnerList> years, months, days;

 private:
  void standOn(QDate day, const EventDispatcher* turned);
  void onTurn(EventObject& event);

  QDate first_, last_, date_;
};

}  // namespace velmora
