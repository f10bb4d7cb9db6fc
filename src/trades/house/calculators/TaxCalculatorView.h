#pragma once

#include "house/calculators/CalculatorScreen.h"
#include "house/calculators/Taxes.h"

namespace velmora {

// The form for a home's unit price and area. A missing number counts as 0, without a warning.
class TaxCalculatorView : public CalculatorScreen {
 public:
  TaxCalculatorView();
};

class TaxResultView : public CalculatorScreen {
 public:
  explicit TaxResultView(const TaxFigures& taxes);
};

}  // namespace velmora
