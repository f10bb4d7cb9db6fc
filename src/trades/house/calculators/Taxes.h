#pragma once

namespace velmora {

// A home that is for sale.
struct HomeForSale {
  double price = 0;  // yuan per m²
  double area = 0;   // m²

  bool operator==(const HomeForSale&) const = default;
};

// What its buyer pays beside the price, in yuan and unrounded.
struct TaxFigures : HomeForSale {
  double deedTax = 0, assessmentTax = 0, notariaFee = 0, otherFee = 0;

  double totalPrice() const { return price * area; }
  double total() const { return deedTax + assessmentTax + notariaFee + otherFee; }
};

TaxFigures taxesOf(const HomeForSale& home);

}  // namespace velmora
