#pragma once

#include <array>

namespace velmora {

enum class LoanType { BUSINESS = 1, FUND, COMBINATION };
enum class RepaymentType {
  EQUAL_INSTALLMENTS = 1,  // the same payment every month
  EQUAL_PRINCIPAL,         // the same part of the loan every month, and the interest on what is left
};

// A home loan: a commercial one, one from the housing fund, or both together. Amounts are in 万元 (10,000 yuan).
struct MortgageTerms {
  LoanType loanType = LoanType::BUSINESS;
  double businessLoanNumber = 0, fundLoanNumber = 0;  // 0 for a part that the loan lacks
  double ratePercent = 1;                             // factor on the commercial base rate: 0.85 for a 15 % discount
  double years = 20;
  RepaymentType repaymentType = RepaymentType::EQUAL_INSTALLMENTS;

  int months() const { return int(years * 12); }

  bool operator==(const MortgageTerms&) const = default;
};

// The terms of a loan, and what it costs.
struct MortgageData : MortgageTerms {
  double businessRate = 0, fundRate = 0;               // annual rates, as fractions rounded to 0.01 %
  double totalRepaymentNumber = 0, totalInterest = 0;  // in 万元
  double monthRepaymentNumber = 0;                     // yuan due every month, for equal instalments
  std::array<double, 4> monthRepaymentNumberArr = {};  // yuan due in the sampleMonths(), for equal principal

  std::array<int, 4> sampleMonths() const { return {1, 2, months() - 1, months()}; }
};

// Calculates the costs of a loan. Its term must be half a year or longer.
MortgageData mortgageOf(const MortgageTerms& terms);

}  // namespace velmora
