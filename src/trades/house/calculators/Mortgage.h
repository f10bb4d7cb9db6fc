#pragma once

#include <array>

namespace velmora {

enum class LoanType { BUSINESS = 1, FUND, COMBINATION };
enum class RepaymentType {
  EQUAL_INSTALLMENTS = 1,  // the same payment every month
  EQUAL_PRINCIPAL,         // the same part of the loan every month, and the interest on what is left
};

// A home loan: a commercial one, one from the housing fund, or both together. Amounts are in 万元.
struct MortgageTerms {
  LoanType loanType = LoanType::BUSINESS;
  double businessLoanNumber = 0, fundLoanNumber = 0;  // 0 for the part that is not taken
  double ratePercent = 1;                             // the factor on the commercial base rate
  double years = 20;
  RepaymentType repaymentType = RepaymentType::EQUAL_INSTALLMENTS;

  int months() const { return int(years * 12); }

  bool operator==(const MortgageTerms&) const = default;
};

// The same with what it costs.
struct MortgageData : MortgageTerms {
  double businessRate = 0, fundRate = 0;               // a year, as fractions rounded to 0.01 %
  double totalRepaymentNumber = 0, totalInterest = 0;  // 万元
  double monthRepaymentNumber = 0;                     // yuan, with equal instalments
  std::array<double, 4> monthRepaymentNumberArr = {};  // yuan in the sampleMonths(), with equal principal

  std::array<int, 4> sampleMonths() const { return {1, 2, months() - 1, months()}; }
};

// The term is half a year or longer.
MortgageData mortgageOf(const MortgageTerms& terms);

}  // namespace velmora
