#pragma once

#include "house/calculators/CalculatorScreen.h"
#include "house/calculators/Taxes.h"

namespace velmora {

// Asks for a home's unit price and area. What is missing counts as 0, without a word.
class TaxCalculatorView : public CalculatorScreen {
 public:
  TaxCalculatorView();
};

class TaxResultView : public CalculatorScreen {
 public:
  explicit TaxResultView(const TaxFigures& taxes);
};

}  // namespace velmora
