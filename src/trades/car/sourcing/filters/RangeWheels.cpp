/*
 * Shows a range on two wheels and keeps its end from falling below its start. Each wheel's
 * listener calls follow(), which moves the other wheel if needed and then tells the owner through
 * onTurn. The values are read from the selected rows, so there is no second copy to keep in step.
 */
#include "car/sourcing/filters/RangeWheels.h"

namespace velmora {

RangeWheels::RangeWheels(const Steps& starts, const Steps& ends, int lead)
    : startList(addWheel(starts)), endList(addWheel(ends)) {
  startList->addEventListener(SpinnerList::CHANGE, [this, lead](EventObject&) { follow(*startList, *endList, -lead); });
  endList->addEventListener(SpinnerList::CHANGE, [this, lead](EventObject&) { follow(*endList, *startList, lead); });
}

std::shared_ptr<SpinnerList> RangeWheels::addWheel(const Steps& steps) {
  const auto rows = std::make_shared<ListOf<Step>>();
  rows->setItems(steps);
  return addSpinner([](const Item& step) { return static_cast<const Step&>(step).text; }, rows);
}

int RangeWheels::valueOf(const SpinnerList& wheel) {
  return static_cast<const Step&>(*wheel.selectedItem()).value;
}

void RangeWheels::setValues(int start, int end) {
  for (const auto& [wheel, value] : {std::pair(startList, start), std::pair(endList, end)}) {
    const auto& steps = static_cast<const ListOf<Step>&>(*wheel->items());
    const auto found = steps.find([wanted = value](const Step& step) { return step.value == wanted; });
    wheel->setSelectedIndex(steps.indexOf(found.get()));
  }
}

// With a lead of 1, a start wheel turned to row 10 takes the end wheel to row 9.
void RangeWheels::follow(const SpinnerList& turned, SpinnerList& other, int rowsOn) {
  if (end() < start()) other.setSelectedIndex(turned.selectedIndex() + rowsOn);
  if (onTurn) onTurn();
}

}  // namespace velmora
