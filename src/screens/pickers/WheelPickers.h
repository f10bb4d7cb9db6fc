#pragma once

#include "ui/widgets/PickerPanel.h"

namespace velmora {

// Base of the sheets whose wheels pick a text. Either button closes every pop-up; after "确定" the text is told.
//
//   std::make_shared<SpinnerListSetComponent>("朝向", QStringList{"东", "南"}, bound([this](const QString& text) { …
//   }))
//       ->show();
class WheelPicker : public PickerPanel {
 public:
  using Chosen = std::function<void(const QString& text)>;

 protected:
  WheelPicker(const QString& title, Chosen chosen);

  std::shared_ptr<SpinnerList> addWheel(const QStringList& texts);
  // None when there is nothing to choose from.
  virtual std::optional<QString> choice() const = 0;

 private:
  void onButton(EventObject& event);

  const Chosen chosen_;
};

// One of some texts.
class SpinnerListSetComponent : public WheelPicker {
 public:
  SpinnerListSetComponent(const QString& title, const QStringList& dataArray, Chosen chosen);

  const QStringList dataArray;
  const std::shared_ptr<SpinnerList> spinnerList;

 protected:
  std::optional<QString> choice() const override;
};

// A year and a month, as "202403". The last entry on the left, such as "未检", stands for itself. Without a present
// month it opens on this one.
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
