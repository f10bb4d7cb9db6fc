/*
 * Builds sheets with one or two wheels and returns the picked text. The base class handles both
 * buttons and asks the derived class for its choice(). Wheels only report an index, so each
 * derived class keeps its texts in the same order as the rows of its wheel.
 */
#include "screens/pickers/WheelPickers.h"

#include "screens/pickers/Choice.h"
#include "ui/core/PopUpManager.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

constexpr double ONE_WHEEL_HEIGHT = 430, TWO_WHEELS_HEIGHT = 445;

}  // namespace

WheelPicker::WheelPicker(const QString& title, Chosen chosen) : chosen_(std::move(chosen)) {
  setTitle(title);
  for (const auto& button : {confirm, cancle})
    button->addEventListener(TouchEvent::CLICK, listener(this, &WheelPicker::onButton));
}

std::shared_ptr<SpinnerList> WheelPicker::addWheel(const QStringList& texts) {
  const auto rows = std::make_shared<ListOf<Choice>>();
  for (const QString& text : texts) rows->append(std::make_shared<Choice>(text));
  return spinners->addSpinner([](const Item& row) { return static_cast<const Choice&>(row).text; }, rows);
}

// Closes the sheet first, so that chosen_ can open a pop-up of its own.
void WheelPicker::onButton(EventObject& event) {
  // cleanPool() may drop the last other reference to this sheet, while chosen_ is still to be
  // called.
  const auto held = shared_from_this();
  // Read while the sheet is still open. Cancel gives no value, and neither does a picker without
  // entries, so chosen_ is not called then.
  const auto text = event.currentTarget() == confirm.get() ? choice() : std::nullopt;
  PopUpManager::getInstance().cleanPool();
  if (text) chosen_(*text);
}

SpinnerListSetComponent::SpinnerListSetComponent(const QString& title, const QStringList& dataArray, Chosen chosen)
    : WheelPicker(title, std::move(chosen)), dataArray(dataArray), spinnerList(addWheel(dataArray)) {
  setHeight(ONE_WHEEL_HEIGHT);
}

std::optional<QString> SpinnerListSetComponent::choice() const {
  if (dataArray.isEmpty()) return {};
  return dataArray[spinnerList->selectedIndex()];
}

DoubleSpinnerListComponent::DoubleSpinnerListComponent(const QString& title, const QStringList& leftData, Chosen chosen,
                                                       const QString& present)
    : WheelPicker(title, std::move(chosen)),
      leftData(leftData),
      rightData{"01", "02", "03", "04", "05", "06", "07", "08", "09", "10", "11", "12"},
      leftSpinner(addWheel(leftData)),
      rightSpinner(addWheel(rightData)) {
  // `present` has the form that choice() returns: either the last left entry alone, or a left
  // entry of four characters and a month. With "201905", the left wheel goes to "2019", and the
  // right one to "05", which has index 4.
  const bool isLast = !leftData.isEmpty() && present == leftData.last();
  leftSpinner->setSelectedIndex(int(leftData.indexOf(isLast ? present : present.left(4))));
  // The current month is the starting point, before the month from `present` is applied.
  rightSpinner->setSelectedIndex(TimeShift::today().month() - 1);
  rightSpinner->setSelectedIndex(int(rightData.indexOf(present.mid(4))));
  setHeight(TWO_WHEELS_HEIGHT);
}

std::optional<QString> DoubleSpinnerListComponent::choice() const {
  if (leftData.isEmpty()) return {};
  const int left = leftSpinner->selectedIndex();
  // The last left entry stands alone, whatever the month wheel shows. With {"2019", "2020", "X"},
  // left index 1 and right index 4 give "202005", but left index 2 gives "X".
  if (left == leftData.size() - 1) return leftData[left];
  return leftData[left] + rightData[rightSpinner->selectedIndex()];
}

}  // namespace velmora
