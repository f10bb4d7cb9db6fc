#pragma once

#include "ui/widgets/PickerPanel.h"

namespace velmora {

// The base of the sheets on which the merchant picks a text with wheels. Both buttons close the sheet and all other
// pop-ups. "确定" (OK) then passes the text to `chosen`.
//
//   const auto chosen = bound([this](const QString& text) { … });
//   std::make_shared<SpinnerListSetComponent>("朝向", QStringList{"东", "南"}, chosen)->show();
class WheelPicker : public PickerPanel {
 public:
  using Chosen = std::function<void(const QString& text)>;

 protected:
  WheelPicker(const QString& title, Chosen chosen);

  std::shared_ptr<SpinnerList> addWheel(const QStringList& texts);
  // Returns the selected text; nullopt if there is nothing to choose from.
  virtual std::optional<QString> choice() const = 0;

 private:
  void onButton(EventObject& event);

  const Chosen chosen_;
};

// A sheet with one wheel, which picks one of the given texts.
class SpinnerListSetComponent : public WheelPicker {
 public:
  SpinnerListSetComponent(const QString& title, const QStringList& dataArray, Chosen chosen);

  const QStringList dataArray;
  const std::shared_ptr<SpinnerList> spinnerList;

 protected:
  std::optional<QString> choice() const override;
};

// A sheet with two wheels, for a year and a month. It returns a text such as "202403". The last entry of `leftData` is
// no year, but a text such as "未检" (not inspected), which is returned without a month. If `present` is empty, the
// right wheel starts at the current month.
class DoubleSpinnerListComponent : public WheelPicker {
 public:
  DoubleSpinnerListComponent(const QString& title, const QStringList& leftData, Chosen chosen,
                             const QString& present = {});

  const QStringList leftData, rightData;
  const std::shared_ptr<SpinnerList> leftSpinner, rightSpinner;

 protected:
  std::optional<QString> choice() const override;
};

}  // namespace velmora
