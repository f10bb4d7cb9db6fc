/*
 * Pairs a number with its text, such as 5 and "5月", so that wheels show textOf() while the code
 * reads valueOf().
 */
#pragma once

#include "runtime/SpinnerList.h"

namespace velmora {

// A year, month or day on a wheel.
struct DatePart : Item {
  DatePart(int value, const QString& unit) : value(value), text(QString::number(value) + unit) {}

  // Includes both ends. Gives an empty list if `last` is below `first`.
  static std::shared_ptr<ItemList> between(int first, int last, const QString& unit) {
    const auto made = std::make_shared<ListOf<DatePart>>();
    for (int value = first; value <= last; ++value) made->append(std::make_shared<DatePart>(value, unit));
    return made;
  }
  static QString textOf(const Item& item) { return static_cast<const DatePart&>(item).text; }
  // The wheel must have a selected item.
  static int valueOf(const SpinnerList& wheel) { return static_cast<const DatePart&>(*wheel.selectedItem()).value; }

  int value;
  QString text;
};

}  // namespace velmora
