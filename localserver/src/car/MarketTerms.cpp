#include "localserver/car/CarMarket.h"
#include "localserver/car/CarTerms.h"

namespace localserver {
namespace {

constexpr int FIRST_YEAR = 2000, LONG_AGO = 1970, ANY_AGE = 100, HIGHEST_PRICE = 100, ANY_PRICE = 999'999;

// "2008_2014". Before 2000 there are no single years.
Judge years() {
  return [](const Asked&, const QString& value) {
    const int from = value.section('_', 0, 0).toInt(), to = value.section('_', 1).toInt();
    const int now = World::now().date().year();
    const bool isRange = from <= to && FIRST_YEAR <= to && to <= now &&
                         (from >= FIRST_YEAR || from == LONG_AGO || from == now - ANY_AGE);
    return isRange ? QString() : QString("no years");
  };
}

// "3_5", in 10,000 yuan. Beyond a million there is only one end.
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

// By their values; a series of that brand, or none.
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

// The cars to buy.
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
        .may("brand", anything())  // the two are judged together
        .may("chexi", anything())
        .holds(wrongModel);
    Terms(world, "/ershouche/getpostdetailinfo").by("GET").loggedIn().has("infoid", offeredCar());
    Terms(world, "/ershouche/brand").by("GET").loggedIn();
    Terms(world, "/ershouche/chexi")
        .by("GET")
        .loggedIn()
        .has("txt", anything())  // the two name one brand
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
