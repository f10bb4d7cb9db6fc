#include "house/calculators/Mortgage.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace velmora {
namespace {

constexpr double YUAN_A_WAN = 10'000;

struct BaseRates {
  double upToYears, business, fund;
};
constexpr BaseRates BASE_RATES[] = {{0.5, 0.056, 0.04},
                                    {1, 0.06, 0.04},
                                    {3, 0.0615, 0.04},
                                    {5, 0.064, 0.04},
                                    {std::numeric_limits<double>::infinity(), 0.0655, 0.045}};

// Rounds a rate to 0.01 %, halves up. Without HAIR, a half would be rounded down if the floating-point calculation has
// made it slightly smaller.
double roundedRate(double rate) {
  constexpr double STEPS = 10'000, HAIR = 1e-6;
  return std::round(rate * STEPS + HAIR) / STEPS;
}

// Adds the costs of one part of the loan to the data.
void repay(MortgageData& data, double amount, double annualRate) {
  const double rate = annualRate / 12, months = data.months(), yuan = amount * YUAN_A_WAN;
  double interest = 0;
  if (data.repaymentType == RepaymentType::EQUAL_INSTALLMENTS) {
    const double growth = std::pow(1 + rate, months), payment = yuan * rate * growth / (growth - 1);
    data.monthRepaymentNumber += payment;
    interest = payment * months / YUAN_A_WAN - amount;
  } else {
    const double principal = yuan / months;
    auto payment = data.monthRepaymentNumberArr.begin();
    for (const int month : data.sampleMonths()) *payment++ += principal + (yuan - principal * (month - 1)) * rate;
    interest = amount * rate * (months + 1) / 2;
  }
  data.totalInterest += interest;
  data.totalRepaymentNumber += amount + interest;
}

}  // namespace

MortgageData mortgageOf(const MortgageTerms& terms) {
  const BaseRates& base = *std::ranges::lower_bound(BASE_RATES, terms.years, {}, &BaseRates::upToYears);
  MortgageData data{terms};
  data.businessRate = roundedRate(base.business * terms.ratePercent);
  data.fundRate = base.fund;
  repay(data, terms.businessLoanNumber, data.businessRate);
  repay(data, terms.fundLoanNumber, data.fundRate);
  return data;
}

}  // namespace velmora
