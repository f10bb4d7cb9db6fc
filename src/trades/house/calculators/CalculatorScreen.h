#pragma once

#include "screens/ColumnScreen.h"
#include "screens/detail/DetailRows.h"
#include "ui/component/TextInput.h"

namespace velmora {

// shortestDecimal() returns a text such as "12.5", twoDecimals() one such as "12.50".
QString shortestDecimal(double number);
QString twoDecimals(double number);

// A row into which a number is typed.
class CalculatorInputRow : public DetailRow {
 public:
  CalculatorInputRow(const QString& caption, const QString& prompt, const QString& unit);

  // Returns the typed number; 0 if the text is no positive, finite number.
  double textinputTextTransformToNumber() const;

 private:
  void layoutContents(double width, double height) override;

  const std::shared_ptr<TextInput> input_;
};

// The base of the calculators' forms and results.
class CalculatorScreen : public ColumnScreen {
 protected:
  struct Figure {
    QString caption, value;
  };

  using ColumnScreen::ColumnScreen;

  void addFigures(const std::vector<Figure>& figures);
  void addCalculateButton(std::function<void()> calculate);
  // Adds a text such as the note that the figures are not binding.
  void addNote(const QString& text);
};

}  // namespace velmora
