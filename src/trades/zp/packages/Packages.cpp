/*
 * Reads the server's list of packages on sale and the recruiter's balance, and leaves out rows
 * that lack a usable value.
 */
#include "zp/packages/Packages.h"

namespace velmora {

std::optional<PackageOffer> PackageOffer::parse(const Json& result) {
  PackageOffer offer{{}, result["balanceremain"].yuan().value_or(Money())};
  for (const Json& row : result["paylist"].items()) {
    const std::optional<Money> money = row["money"].yuan();
    const std::optional<qint64> initnum = row["initnum"].wholeNumber();
    // An unreadable price is an empty optional, which compares less than any Money, so this drops
    // it too.
    if (money >= Money() && initnum && row["num"].toInt() > 0)
      offer.paylist.append({*money, row["num"].toInt(), *initnum});
  }
  if (offer.paylist.isEmpty()) return std::nullopt;
  return offer;
}

}  // namespace velmora
