#include "house/calculators/Taxes.h"

#include <span>

namespace velmora {
namespace {

// One band of a tax or fee, which applies from the price or the area `from` on. The result is `fixed`, plus `each` for
// every 万元 or m² above `from`. It is an amount or, for the deed tax, a share of the price.
struct TaxBand {
  double from, fixed, each;
};

// Deed tax as a share of the price, in bands by the home's area in m².
constexpr TaxBand DEED_RATES[] = {{0, 0.01, 0}, {90, 0.015, 0}, {140, 0.03, 0}};
// Bands by the area in m². The amounts are in yuan.
constexpr TaxBand OTHER_FEES[] = {{0, 340, 2.5}};
// In the next two tables, the bands begin at prices in 万元. The amounts are in yuan.
constexpr TaxBand ASSESSMENT_FEES[] = {{0, 300, 0}, {50, 500, 0}, {100, 1000, 10}};
constexpr TaxBand NOTARIAL_FEES[] = {{0, 200, 0},       {20.0 / 3, 200, 30}, {50, 1500, 25},   {500, 12750, 20},
                                     {1000, 22750, 15}, {2000, 37750, 10},   {5000, 67750, 5}, {10000, 92750, 1}};

double dueBy(std::span<const TaxBand> bands, double amount) {
  double due = 0;
  for (const TaxBand& band : bands)
    if (amount > 0 && amount >= band.from) due = band.fixed + band.each * (amount - band.from);
  return due;
}

}  // namespace

TaxFigures taxesOf(const HomeForSale& home) {
  TaxFigures taxes{home};
  const double priceInWan = taxes.totalPrice() / 10'000;
  taxes.deedTax = taxes.totalPrice() * dueBy(DEED_RATES, home.area);
  taxes.assessmentTax = dueBy(ASSESSMENT_FEES, priceInWan);
  taxes.notariaFee = dueBy(NOTARIAL_FEES, priceInWan);
  taxes.otherFee = dueBy(OTHER_FEES, home.area);
  return taxes;
}

}  // namespace velmora
