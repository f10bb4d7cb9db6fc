#pragma once

namespace velmora {

struct HomeForSale {
  double price = 0;  // yuan per m²
  double area = 0;   // m²

  bool operator==(const HomeForSale&) const = default;
};

// The taxes and fees that a buyer pays on top of the price, in yuan and not rounded.
struct TaxFigures : HomeForSale {
  double deedTax = 0, assessmentTax = 0, notariaFee = 0, otherFee = 0;

  double totalPrice() const { return price * area; }
  double total() const { return deedTax + assessmentTax + notariaFee + otherFee; }
};

TaxFigures taxesOf(const HomeForSale& home);

}  // namespace velmora
