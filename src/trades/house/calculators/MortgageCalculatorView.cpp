/*
 * Shows the form for a home loan and, after the calculation, its result. The tabs set the kind of
 * loan, which decides what input rows are visible and which of them are read. A tap on the button
 * collects the rows into MortgageTerms and sends them as a request; the answer, which holds the
 * terms and the costs, opens the result screen. Choice rows hold no value of their own: the label
 * on show is their state, and the value is looked up from it.
 */
#include "house/calculators/MortgageCalculatorView.h"

#include "house/calculators/CalculatorEvent.h"
#include "screens/pickers/ListPicker.h"
#include "ui/alerts/AlertView.h"
#include "ui/component/ViewNavigator.h"
#include "ui/tabs/IMTabItem.h"

namespace velmora {
namespace {

constexpr int LONGEST_TERM = 30;  // years
constexpr double LOAN_TAB_HEIGHT = 68, LOAN_TAB_RADIUS = 10;
constexpr QRgb LOAN_TAB_LIGHT = 0xFFFFFF, LOAN_TAB_DARK = 0x99928D;

// Half a year gives "0.5年（6期）", 20 years give "20年（240期）".
QString termLabel(double years) {
  return shortestDecimal(years) + "年（" + shortestDecimal(years * 12) + "期）";
}

QString repaymentLabel(RepaymentType type) {
  return type == RepaymentType::EQUAL_INSTALLMENTS ? "等额本息" : "等额本金";
}

}  // namespace

// One tab of the switch between the kinds of loan. The first and the last tab have round outer corners.
class MortgageTabItem : public IMTabItem {
 public:
  explicit MortgageTabItem(const QString& text) {
    fillWidth(LOAN_TAB_HEIGHT);
    iconText = text;
    iconTextSize = 26;
    iconTextColorNormal = LOAN_TAB_DARK;
    iconTextColorSelected = LOAN_TAB_LIGHT;
  }

 private:
  void drawBackground(double width, double height) override {
    // The place in the strip decides which corners are round, so a tab needs no setting for it.
    // The first tab rounds its left corners, the last its right ones, and a middle tab none.
    const int index = parent()->childIndex(this);
    const double left = index == 0 ? LOAN_TAB_RADIUS : 0;
    const double right = index == parent()->numChildren() - 1 ? LOAN_TAB_RADIUS : 0;
    graphics().clear();
    graphics().beginFill(selected() ? LOAN_TAB_DARK : LOAN_TAB_LIGHT);
    graphics().drawRoundRectComplex(0, 0, width, height, left, right, left, right);
  }
};

// A row that shows the chosen option. A tap opens a picker with all options.
template <class Value>
class MortgageChoiceRow : public DetailEntryRow {
 public:
  struct Option {
    QString label;
    Value value;
  };
  using Options = std::vector<Option>;

  // `chosen` must equal the value of one of the options, since the result of find() is used
  // without a check for the end. For doubles this means exact equality.
  MortgageChoiceRow(const QString& text, Options options, Value chosen)
      : DetailEntryRow(text, [this] { pick(); }), options_(std::move(options)) {
    state->setText(std::ranges::find(options_, chosen, &Option::value)->label);
  }

  // Looks up the value by the label on show. Labels must therefore be unique within a row: with
  // two equal ones, the first option's value would be returned for both.
  Value value() const { return std::ranges::find(options_, state->text(), &Option::label)->value; }

 private:
  void pick() {
    Choices choices;
    for (const Option& option : options_) choices.push_back(std::make_shared<Choice>(option.label, option.label));
    const auto picker = std::make_shared<ListPicker>(
        caption->text(), bound([this](const std::shared_ptr<Choice>& choice) { state->setText(choice->text); }));
    picker->list->setChoices(choices, state->text());
    ViewNavigator::instance().pushView(picker);
  }

  const Options options_;
};

MortgageCalculatorView::MortgageCalculatorView() : CalculatorScreen("房贷计算器") {
  addTabs();
  loanGroup = addBlock();
  loanInput = loanGroup->add<CalculatorInputRow>("贷款金额", "请输入金额", "万元");
  partsGroup_ = addBlock();
  businessInput = partsGroup_->add<CalculatorInputRow>("商贷金额", "请输入金额", "万元");
  fundInput = partsGroup_->add<CalculatorInputRow>("公积金金额", "请输入金额", "万元");

  using NumberRow = MortgageChoiceRow<double>;
  using TypeRow = MortgageChoiceRow<RepaymentType>;
  // The terms are half a year and then every whole year from 1 to 30, 31 options in all. The half
  // year is also the shortest term that mortgageOf() accepts.
  NumberRow::Options terms{{termLabel(0.5), 0.5}};
  for (double years = 1; years <= LONGEST_TERM; ++years) terms.push_back({termLabel(years), years});
  const NumberRow::Options factors{
      {"基准利率", 1}, {"优惠利率（85折）", 0.85}, {"优惠利率（9折）", 0.9}, {"上浮利率（1.1倍）", 1.1}};
  TypeRow::Options types;
  for (const RepaymentType type : {RepaymentType::EQUAL_INSTALLMENTS, RepaymentType::EQUAL_PRINCIPAL})
    types.push_back({repaymentLabel(type), type});
  // A default-constructed MortgageTerms supplies the preselected options: 20 years, factor 1 and
  // equal instalments. If a default changes there, it must still occur in the lists above.
  const MortgageTerms usual;
  const auto choices = addBlock();
  currentYear_ = choices->add<NumberRow>("贷款年限", terms, usual.years);
  currentRatePercent_ = choices->add<NumberRow>("商贷利率", factors, usual.ratePercent);
  currentType_ = choices->add<TypeRow>("还款方式", types, usual.repaymentType);

  addCalculateButton([this] { calculateBtnHandler(); });
  // This comes last because select() uses the tabs, both input groups and the rate row, which must
  // exist by then.
  select(LoanType::BUSINESS);
}

void MortgageCalculatorView::addTabs() {
  const auto strip = addInset<HGroup>();
  strip->setGap(2);
  // The first element spells out std::pair so that the type of the list can be deduced; the others
  // follow it.
  for (const auto& [type, text] : {std::pair(LoanType::BUSINESS, "商业贷款"),
                                   {LoanType::FUND, "公积金贷款"},
                                   {LoanType::COMBINATION, "组合贷款"}}) {
    const auto tab = tabs_[type] = strip->add<MortgageTabItem>(text);
    // `chosen` is a copy, because `type` refers to an element of the list, which is gone when the
    // tab is tapped.
    tab->addEventListener(TouchEvent::CLICK, [this, chosen = type](EventObject&) { select(chosen); });
  }
}

void MortgageCalculatorView::select(LoanType type) {
  loanType_ = type;
  for (const auto& [kind, tab] : tabs_) tab->setSelected(kind == type);
  loanGroup->setShown(type != LoanType::COMBINATION);
  partsGroup_->setShown(type == LoanType::COMBINATION);
  // The factor applies only to the commercial rate, so a loan from the housing fund alone has no
  // use for this row.
  currentRatePercent_->setShown(type != LoanType::FUND);
}

// Reads only the input rows that belong to the chosen kind of loan. Amounts left in hidden rows
// are ignored, and the matching part of the terms stays 0.
void MortgageCalculatorView::calculateBtnHandler() {
  const auto read = [](const CalculatorInputRow& input, double& amount, const QString& missing) {
    amount = input.textinputTextTransformToNumber();
    if (amount > 0) return true;
    AlertView::say(missing, "知道了");
    return false;
  };
  MortgageTerms terms{.loanType = loanType_,
                      .ratePercent = currentRatePercent_->value(),
                      .years = currentYear_->value(),
                      .repaymentType = currentType_->value()};
  // The references let read() write straight into the terms. For a combined loan, && stops at the
  // first missing amount, so a single message appears even if both are missing.
  double &business = terms.businessLoanNumber, &fund = terms.fundLoanNumber;
  const bool isComplete =
      terms.loanType == LoanType::COMBINATION
          ? read(*businessInput, business, "请输入商业贷款金额") && read(*fundInput, fund, "请输入公积金贷款金额")
          : read(*loanInput, terms.loanType == LoanType::FUND ? fund : business, "请输入贷款金额");
  if (!isComplete) return;
  ask(CalculatorEvent::MORTGAGE_CALCULATE, terms, Cover::NONE,
      [](const MortgageData& loan) { ViewNavigator::instance().pushView(std::make_shared<MortgageResultView>(loan)); });
}

MortgageResultView::MortgageResultView(const MortgageData& loan) : CalculatorScreen("房贷计算结果") {
  std::vector<Figure> parts, payments;
  const auto addPart = [&](const QString& kind, double amount, double rate) {
    parts.push_back({kind + "金额", shortestDecimal(amount) + "万"});
    parts.push_back({kind + "年利率", twoDecimals(rate * 100) + "%"});
  };
  // A combined loan passes both conditions and shows two parts; a single loan passes just one. The
  // rates are fractions, so 0.0655 is shown as "6.55%".
  if (loan.loanType != LoanType::FUND) addPart("商业贷款", loan.businessLoanNumber, loan.businessRate);
  if (loan.loanType != LoanType::BUSINESS) addPart("公积金贷款", loan.fundLoanNumber, loan.fundRate);
  addFigures(parts);
  addFigures({{"还款方式", repaymentLabel(loan.repaymentType)},
              {"还款总额", twoDecimals(loan.totalRepaymentNumber) + "万"},
              {"支付利息", twoDecimals(loan.totalInterest) + "万"}});
  // Only the figures for the chosen way of repayment are filled in by the calculation; those for
  // the other way stay 0. For equal principal, payments.size() is the index of the month, as it is
  // read before the new entry is added. With 240 months, indexes 0 to 3 stand for months 1, 2, 239
  // and 240.
  if (loan.repaymentType == RepaymentType::EQUAL_INSTALLMENTS)
    payments.push_back({"每月还款", twoDecimals(loan.monthRepaymentNumber) + "元"});
  else
    for (const int month : loan.sampleMonths())
      payments.push_back(
          {QString("第%1月还款").arg(month), twoDecimals(loan.monthRepaymentNumberArr[payments.size()]) + "元"});
  addFigures(payments);
  addNote("以上结果仅供参考，请以银行的实际计算为准");
}

}  // namespace velmora
