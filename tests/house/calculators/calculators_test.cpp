/*
 * Tests the tax and mortgage calculators on two levels. The plain tests call the calculating
 * functions with tables of input and expected figures. The tests on the screen fill in the forms,
 * start the calculation and look for the formatted texts in the result. Amounts of loans are in
 * units of 10,000 yuan, while monthly payments are in yuan.
 */
#include "driver/Story.h"
#include "house/calculators/CalculatorScreen.h"
#include "house/calculators/Mortgage.h"
#include "house/calculators/Taxes.h"
#include "ui/component/TextInput.h"

namespace velmora {
namespace {

using testing::DoubleNear;
using testing::IsSupersetOf;
using testing::Pointwise;

// The deed tax goes by the area: 1% of the value in the rows up to 80 m², 1.5% at 90 and 100, and
// 3% from 140 on. The other fees are 340 + 2.5 for each m², whatever the price, so 50 m² cost 465;
// without an area they are 0.
TEST(Taxes, FollowTheirBands) {
  const struct {
    HomeForSale home;
    std::vector<double> deedAssessmentNotaryOther;
  } cases[] = {{{5000, 10}, {500, 300, 200, 365}},
               {{5000, 80}, {4000, 300, 1200, 540}},
               {{10000, 50}, {5000, 500, 1500, 465}},
               {{10000, 90}, {13500, 500, 2500, 565}},
               {{20000, 100}, {30000, 2000, 5250, 590}},
               {{50000, 140}, {210000, 7000, 16750, 690}},
               {{75000, 200}, {450000, 15000, 30250, 840}},
               {{100000, 300}, {900000, 30000, 47750, 1090}},
               {{100000, 600}, {1800000, 60000, 72750, 1840}},
               {{150000, 1000}, {4500000, 150000, 97750, 2840}},
               {{0, 100}, {0, 0, 0, 590}},
               {{10000, 0}, {0, 0, 0, 0}}};
  for (const auto& [home, expected] : cases) {
    const TaxFigures taxes = taxesOf(home);
    EXPECT_THAT(std::vector({taxes.deedTax, taxes.assessmentTax, taxes.notariaFee, taxes.otherFee}),
                Pointwise(DoubleNear(1e-6), expected))
        << home.price << " x " << home.area;
  }
}

// The factor changes the business rate alone, and the result is rounded to hundredths of a
// percent: 6.15 x 1.1 = 6.765 becomes 6.77 for three years. The fund rate is 4 up to five years
// and 4.5 in the longer rows.
TEST(Mortgages, RatesGoByTheTermAndHalvesGoUp) {
  const struct {
    double years, factor, business, fund;
  } cases[] = {{0.5, 0.85, 4.76, 4}, {1, 1, 6, 4},        {2, 0.9, 5.54, 4},   {3, 1.1, 6.77, 4},
               {5, 1, 6.4, 4},       {6, 0.9, 5.90, 4.5}, {10, 1.1, 7.21, 4.5}};
  for (const auto& one : cases) {
    const MortgageData loan = mortgageOf({.ratePercent = one.factor, .years = one.years});
    EXPECT_NEAR(loan.businessRate * 100, one.business, 1e-9) << one.years;
    EXPECT_NEAR(loan.fundRate * 100, one.fund, 1e-9) << one.years;
  }
}

TEST(Mortgages, ACombinationIsTheSumOfItsParts) {
  // A business loan of 60,000 yuan and a fund loan of 40,000, over 360 months. The rates are
  // 5.57%, from 6.55 x 0.85, and 4.5%.
  MortgageTerms terms{LoanType::COMBINATION, 6, 4, 0.85, 30};
  EXPECT_NEAR(mortgageOf(terms).monthRepaymentNumber, 545.9873, 1e-4);
  EXPECT_NEAR(mortgageOf(terms).totalRepaymentNumber, 19.6555, 1e-4);
  terms.repaymentType = RepaymentType::EQUAL_PRINCIPAL;
  // The first two and the last two months. The first is 100,000 / 360 = 277.78 of principal plus
  // 278.50 and 150.00 of interest, 706.28 together.
  EXPECT_THAT(mortgageOf(terms).monthRepaymentNumberArr,
              Pointwise(DoubleNear(1e-4), {706.2778, 705.0875, 280.1583, 278.9681}));
  EXPECT_NEAR(mortgageOf(terms).totalInterest, 7.7344, 1e-4);
}

class Calculators : public Story {
 protected:
  void open(const Merchant& merchant, const char* tool) {
    logIn(merchant);
    scrollTo("常用工具");
    tap("常用工具");
    tap(tool);
  }
  // Starts the calculation, returns all texts of the result, and goes back to the form.
  QStringList result() {
    tap("开始计算");
    see("计算结果");
    const QStringList said = scrollToEnd();
    back();
    return said;
  }
  // Returns what the app objects to and closes the message, so that the form can be used again.
  QString refusal() {
    tap("开始计算");
    const QString said = alert();
    tap("知道了");
    return said;
  }
};

TEST(Amounts, HalfAFenGoesUp) {
  // As a binary number, 1.005 is slightly less than written and would go down by plain rounding;
  // it has to go up all the same.
  for (const auto& [amount, text] : {std::pair(365.025, "365.03"), {1.005, "1.01"}, {1.0049, "1.00"}, {0, "0.00"}})
    EXPECT_EQ(twoDecimals(amount), text);
}

TEST_F(Calculators, TheTaxesOfAHomeAndOfWhatIsNoNumber) {
  open(demo::BROKER, "税费");
  type("请输入单价", "10000.0");
  type("请输入面积", "50");
  // The value is 10000 x 50 = 500000, and the taxes are 5000 + 500 + 1500 + 465 = 7465.
  EXPECT_THAT(result(), IsSupersetOf({"10000元/m²", "50m²", "500000.00", "5000.00", "465.00", "7465.00"}));

  // An area that is negative, endless or no number counts as 0 and still leads to a result, not to
  // a refusal.
  for (const char* area : {"-50", "inf", "nan", "1.2.3", ""}) {
    get<TextInput>(a<TextInput>().nth(1)).setText(area);
    EXPECT_THAT(result(), IsSupersetOf({"10000元/m²", "0m²", "0.00"})) << area;
  }
  EXPECT_EQ(reported("tax_result_view_show").size(), 6);
}

TEST_F(Calculators, AMortgageInBothWaysOfRepaying) {
  open(demo::OTHER, "房贷");
  EXPECT_EQ(refusal(), "请输入贷款金额");
  type("请输入金额", "100");
  // The form starts with 240 months: 240 x 7485.20 yuan is about 1,796,400, of which 796,400 is
  // interest.
  EXPECT_THAT(result(), IsSupersetOf({"100万", "6.55%", "7485.20元", "179.64万", "79.64万"}));

  tap("等额本息");
  tap("等额本金");
  tap("20年（240期）");
  see("20年（240期）");
  back();
  // Each month repays 1,000,000 / 240 = 4166.67. The interest of the first month is 5458.33, which
  // makes 9625.00, and it falls by 22.74 a month.
  EXPECT_THAT(result(), IsSupersetOf({"9625.00元", "9602.26元", "4212.15元", "第240月还款", "4189.41元"}));

  QString chosen = "基准利率";
  for (const auto& [factor, rate] :
       {std::pair("优惠利率（85折）", "5.57%"), {"优惠利率（9折）", "5.90%"}, {"上浮利率（1.1倍）", "7.21%"}}) {
    tap(chosen);
    // The old choice is the label that opens the list, so the variable has to follow each new
    // choice for the next round to find it.
    tap(chosen = factor);
    EXPECT_THAT(result(), testing::Contains(rate));
  }
  tap("公积金贷款");
  EXPECT_THAT(result(), IsSupersetOf({"公积金贷款金额", "100万", "4.50%"}));
  EXPECT_EQ(reported("mortgage_result_view_show").size(), 6);
}

TEST_F(Calculators, ACombinationNeedsBothAmounts) {
  open(demo::BROKER, "房贷");
  tap("组合贷款");
  EXPECT_EQ(refusal(), "请输入商业贷款金额");
  type("商贷金额", "12.50");
  EXPECT_EQ(refusal(), "请输入公积金贷款金额");
  type("公积金金额", "4");
  tap("贷款年限");
  scrollTo("0.5年（6期）");
  tap("0.5年（6期）");
  EXPECT_THAT(result(), IsSupersetOf({"12.5万", "5.60%", "4万", "4.00%"}));
}

}  // namespace
}  // namespace velmora
