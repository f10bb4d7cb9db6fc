#include "localserver/car/CarMarket.h"
#include "localserver/car/CarTerms.h"

namespace localserver {
namespace {

constexpr int FIRST_YEAR = 2000, LONG_AGO = 1970, ANY_AGE = 100, HIGHEST_PRICE = 100, ANY_PRICE = 999'999;

// Accepts a range of years such as "2008_2014", from 2000 on. For a range without a lower limit, clients send 1970 or
// the year 100 years ago as the first year.
Judge years() {
  return [](const Asked&, const QString& value) {
    const int from = value.section('_', 0, 0).toInt(), to = value.section('_', 1).toInt();
    const int now = World::now().date().year();
    const bool isRange = from <= to && FIRST_YEAR <= to && to <= now &&
                         (from >= FIRST_YEAR || from == LONG_AGO || from == now - ANY_AGE);
    return isRange ? QString() : QString("no years");
  };
}

// Accepts a range of prices such as "3_5", in units of 10,000 yuan. The upper limit is at most 100, or 999999 if there
// is none.
Judge prices() {
  return [](const Asked&, const QString& value) {
    bool isNumber = false;
    const int from = value.section('_', 0, 0).toInt(&isNumber), to = value.section('_', 1).toInt();
    const bool isRange = isNumber && 0 <= from && from <= to && 0 < to && from <= HIGHEST_PRICE &&
                         (to <= HIGHEST_PRICE || to == ANY_PRICE);
    return isRange ? QString() : QString("no prices");
  };
}

template <class Entries>
bool names(const Entries& entries, const QString& value) {
  return std::ranges::any_of(entries, [&](const auto& entry) { return QString::number(entry.value) == value; });
}

// Returns what is wrong with the brand and the series of the cars; empty if nothing is. The series may be missing, or
// both.
QString wrongModel(const Asked& asked) {
  const QString brand = asked.call.value("brand"), series = asked.call.value("chexi");
  for (const auto& one : CarCatalogue::brands())
    if (QString::number(one.value) == brand)
      return series.isEmpty() || names(one.series, series) ? "" : "another brand's series";
  return brand.isEmpty() && series.isEmpty() ? "" : "no brand";
}

Judge offeredCar() {
  return [](const Asked& asked, const QString& value) {
    const auto& offers = asked.world.get<CarMarket>().offers;
    const bool isOffered = std::ranges::count(offers, value.toULongLong(), &CarMarket::Offer::id) > 0;
    return isOffered ? QString() : QString("no car on offer");
  };
}

// The allowed fields and values of the calls by which a dealer looks for cars to buy.
struct MarketTerms {
  explicit MarketTerms(World& world) {
    Terms(world, "/ershouche/getpostlist")
        .by("GET")
        .loggedIn()
        .has("pagesize", is("20"))
        .inPages("pagenum")
        .has("isbiz", oneOf({"0|1", "0", "1"}))
        .has("order", oneOf({"adddate", "postdate", "param10126"}))
        .may("local", either(is(""), carArea()))  // empty for the whole country
        .may("age", years())
        .may("price", prices())
        .may("brand", anything())  // wrongModel() judges brand and series together
        .may("chexi", anything())
        .holds(wrongModel);
    Terms(world, "/ershouche/getpostdetailinfo").by("GET").loggedIn().has("infoid", offeredCar());
    Terms(world, "/ershouche/brand").by("GET").loggedIn();
    Terms(world, "/ershouche/chexi")
        .by("GET")
        .loggedIn()
        .has("txt", anything())  // judged below: both fields must name the same brand
        .has("i", anything())
        .holds([](const Asked& asked) {
          const bool isBrand = std::ranges::any_of(CarCatalogue::brands(), [&](const CarCatalogue::Brand& brand) {
            return brand.name == asked.call.value("txt") && QString::number(brand.id) == asked.call.value("i");
          });
          return isBrand ? QString() : QString("no brand");
        });
    Terms(world, "/misc/citylist").by("GET").loggedIn();
    Terms(world, "/cars/").by("GET");
  }
};

const World::Member<MarketTerms> marketTerms;

}  // namespace
}  // namespace localserver
