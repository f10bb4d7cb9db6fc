/*
 * Keeps three date wheels and date_ in step with a range. Both setRange() and a turn of a wheel
 * end in standOn(), which moves the wanted day into the range and then offers only the years,
 * months and days that the range allows there. setRange() must come first, as the wheels are made
 * without items.
 */
#include "ui/widgets/DateSpinnerNoBG.h"

#include "ui/widgets/DatePart.h"

namespace velmora {

DateSpinnerNoBG::DateSpinnerNoBG()
    : years(addSpinner(DatePart::textOf, nullptr)),
      months(addSpinner(DatePart::textOf, nullptr)),
      days(addSpinner(DatePart::textOf, nullptr)) {
  for (const auto& wheel : {years, months, days})
    wheel->addEventListener(SpinnerList::CHANGE, listener(this, &DateSpinnerNoBG::onTurn));
}

void DateSpinnerNoBG::setRange(QDate first, QDate last, QDate day) {
  first_ = first;
  // If the ends are reversed, the range shrinks to the day `first`. std::clamp in standOn() needs
  // first_ <= last_.
  last_ = std::max(first, last);
  standOn(day, nullptr);
}

void DateSpinnerNoBG::onTurn(EventObject& event) {
  const QDate month(DatePart::valueOf(*years), DatePart::valueOf(*months), 1);
  // Turning from 31 January to April gives 30 April, not a day in May.
  standOn(month.addDays(std::min(DatePart::valueOf(*days), month.daysInMonth()) - 1), event.target());
}

// Selects the nearest day in the range and refills the wheels, except the one that the user has turned: it still moves.
void DateSpinnerNoBG::standOn(QDate day, const EventDispatcher* turned) {
  date_ = std::clamp(day, first_, last_);
  const auto fill = [&](SpinnerList& wheel, QDate from, QDate to, int (*part)(QDate), const char* unit) {
    if (&wheel == turned) return;
    // If the range starts on 10 March, the day wheel for that March begins at 10, and the 12th is
    // at index 2.
    const int first = part(std::max(from, first_));
    wheel.setItems(DatePart::between(first, part(std::min(to, last_)), unit));
    wheel.setSelectedIndex(part(date_) - first);
  };
  const QDate year(date_.year(), 1, 1), month(date_.year(), date_.month(), 1);
  fill(
      *years, first_, last_, [](QDate date) { return date.year(); }, "年");
  fill(
      *months, year, year.addYears(1).addDays(-1), [](QDate date) { return date.month(); }, "月");
  fill(
      *days, month, month.addMonths(1).addDays(-1), [](QDate date) { return date.day(); }, "日");
}

}  // namespace velmora
