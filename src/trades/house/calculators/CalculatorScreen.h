#pragma once

#include "screens/Screen.h"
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

// What the calculators' forms and results are: blocks of white rows, one below the other.
class CalculatorScreen : public Screen {
 protected:
  struct Figure {
    QString caption, value;
  };

  explicit CalculatorScreen(const QString& title);

  std::shared_ptr<VGroup> addBlock();
  // A block of its own, with room at its sides.
  std::shared_ptr<HGroup> addInset();
  void addFigures(const std::vector<Figure>& figures);
  void addCalculateButton(std::function<void()> calculate);
  // That the figures bind nobody.
  void addNote(const QString& text);

 private:
  const std::shared_ptr<VGroup> column_ = std::make_shared<VGroup>();
};

}  // namespace velmora
