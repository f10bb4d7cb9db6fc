#pragma once

#include "house/calculators/CalculatorScreen.h"
#include "house/calculators/Mortgage.h"

namespace velmora {

class MortgageTabItem;
template <class Value>
class MortgageChoiceRow;

// The form for the terms of a home loan, with a tab for each kind of loan. Typed values stay when the tab changes.
class MortgageCalculatorView : public CalculatorScreen {
 public:
  MortgageCalculatorView();

 private:
  void addTabs();
  void select(LoanType type);
  void calculateBtnHandler();

  LoanType loanType_ = LoanType::BUSINESS;
  std::map<LoanType, std::shared_ptr<MortgageTabItem>> tabs_;
  std::shared_ptr<VGroup> loanGroup, partsGroup_;  // the first for a single loan, the second for a combined one
  std::shared_ptr<CalculatorInputRow> loanInput, businessInput, fundInput;
  std::shared_ptr<MortgageChoiceRow<double>> currentYear_, currentRatePercent_;
  std::shared_ptr<MortgageChoiceRow<RepaymentType>> currentType_;
};

class MortgageResultView : public CalculatorScreen {
 public:
  explicit MortgageResultView(const MortgageData& loan);
};

}  // namespace velmora
