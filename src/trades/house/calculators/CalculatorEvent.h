/*
 * Declares the requests by which the calculator forms hand their input to the models and get the
 * figures back.
 */
#pragma once

#include "house/calculators/Mortgage.h"
#include "house/calculators/Taxes.h"
#include "mvc/Request.h"

namespace velmora::CalculatorEvent {

inline constexpr Request<HomeForSale, TaxFigures> TAX_CALCULATE{"tax_calculate"};
inline constexpr Request<MortgageTerms, MortgageData> MORTGAGE_CALCULATE{"mortgage_calculate"};

}  // namespace velmora::CalculatorEvent
