#pragma once

#include "screens/ColumnScreen.h"
#include "screens/detail/DetailRows.h"
#include "ui/component/TextInput.h"

namespace velmora {

// "12.5", and "12.50".
QString shortestDecimal(double number);
QString twoDecimals(double number);

// A row into which a number is typed.
class CalculatorInputRow : public DetailRow {
 public:
  CalculatorInputRow(const QString& caption, const QString& prompt, const QString& unit);

  // What is no positive, finite number counts as 0.
  double textinputTextTransformToNumber() const;

 private:
  void layoutContents(double width, double height) override;

  const std::shared_ptr<TextInput> input_;
};

// What the calculators' forms and results have in common.
class CalculatorScreen : public ColumnScreen {
 protected:
  struct Figure {
    QString caption, value;
  };

  using ColumnScreen::ColumnScreen;

  void addFigures(const std::vector<Figure>& figures);
  void addCalculateButton(std::function<void()> calculate);
  // That the figures bind nobody.
  void addNote(const QString& text);
};

}  // namespace velmora
