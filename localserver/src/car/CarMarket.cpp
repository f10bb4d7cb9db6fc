/*
 * Fills a market of 480 made-up used cars at the start and answers the web requests that list and
 * describe them. The constructor first adds the sellers to People and draws the offers from one
 * seeded generator, then registers the handlers, which leave `offers` unchanged. A list request
 * copies the offers, drops those that do not fit, sorts the rest and cuts out a page; a detail
 * request looks up one offer by its id. Each offer is also a post of its seller under the same id,
 * on which the detail page relies for its phone link.
 */
#include "localserver/car/CarMarket.h"

#include <QtCore/QJsonArray>
#include <QtCore/QRandomGenerator>

#include "localserver/car/CarPictures.h"
#include "localserver/car/Provinces.h"
#include "localserver/line/Paging.h"
#include "user/Profile.pb.h"

namespace localserver {
namespace {

using Offer = CarMarket::Offer;

// CAR_CATEGORY is the category of the sellers' posts and also the seed in stock(), so another
// value gives other cars.
constexpr int OFFERS = 480, NEW_OFFERS = 3, HOUR = 3600, CAR_CATEGORY = 29;
// A name that contains 车 makes its seller a business in stock(). Each name needs an id at the same
// index in ids::SELLERS.
constexpr const char* SELLERS[] = {"顺达名车汇", "邹先生",   "裴女士", "老俞精品二手车",
                                   "聂师傅",     "宏图车行", "岑先生", "阮女士",
                                   "城南好车馆", "童先生",   "祁先生", "路路通汽车服务中心"};
constexpr const char* OWNERS_WORDS[] = {"一手车，平时上下班代步，车况很好，随时可以看车。",
                                        "全程在店里保养，记录可查。右后门有一处补漆，其余原漆；四条轮胎去年刚换，内饰干"
                                        "净无异味。因为家里添了二胎想换七座车才出手，诚心要的价格可以小刀，中介勿扰。",
                                        "手续齐全，无事故无泡水，支持第三方检测，可按揭，包过户。", ""};

double inTenths(double value) {
  return std::max(0.1, std::round(value * 10) / 10);
}

// The list must not be empty. The result refers into the list, and offerOf() keeps pointers to
// such elements, so the catalogue has to outlive the offers.
template <class List>
const auto& anyOf(const List& list, QRandomGenerator& chance) {
  return list[chance.bounded(int(std::size(list)))];
}

// Creates a random offer. The first three are less than a day old, and unchanged since their publication; the last ones
// are months old.
Offer offerOf(int number, QRandomGenerator& chance) {
  const QDateTime now = World::now().toUTC();
  const int thisYear = World::now().date().year();  // in local time, like the years of the models
  Offer offer{};
  offer.id = ids::OFFERED_CARS[quint64(number)];
  offer.city = anyOf(anyOf(Province::all(), chance).cities, chance).id;
  offer.brand = &anyOf(CarCatalogue::brands(), chance);
  offer.series = &anyOf(offer.brand->series, chance);
  offer.model = &anyOf(offer.series->models, chance);
  offer.colour = anyOf(offer.model->colours, chance);
  // Registration falls in the model's year or the next one, but the next one is allowed only if it
  // is already over. In 2025, a model of 2023 gets a month up to December 2024, a model of 2024
  // one in 2024.
  offer.registered =
      QDate(offer.model->year, 1, 1).addMonths(chance.bounded(offer.model->year + 1 < thisYear ? 24 : 12));
  const int age = thisYear - offer.registered.year();
  // 7,000 to 17,000 km a year: a car of 3 years gets 2.1 to 5.1. One registered this year has age
  // 0 and gets the minimum of 0.1.
  offer.mileage = inTenths(age * (0.7 + chance.bounded(1.0)));
  // Every eleventh offer has no photo, the others have two to four. With more than SCENES, a car
  // would show the same picture twice.
  offer.photos = number % 11 == 5 ? 0 : chance.bounded(2, CarPictures::SCENES + 1);

  const bool isNew = number < NEW_OFFERS;
  // The ages grow with the number, which keeps `offers` newest first: 5 minutes for offer 0, about
  // 4 and 8 hours for the next two, 111 hours for offer 3 and about 104 days for the last.
  const int seconds = isNew ? 300 + number * 4 * HOUR : (4 * 24 + number * 5) * HOUR;
  // A car loses 13% of its value each year, and the seller asks 85% to 95% of the rest. A guide
  // price of 20 at age 3 leaves 13.17, so the price is 11.2 to 12.5.
  double price = inTenths(offer.model->guidePrice * std::pow(0.87, age) * (0.85 + chance.bounded(0.1)));
  offer.prices += CarMarket::Price{now.addSecs(-seconds), price};
  // Every third older offer has one or two price cuts of 4%, but at least 0.1: 10 becomes 9.6, and
  // 2 becomes 1.9. Since `ago` shrinks with each cut, the prices stay in order of time.
  for (int left = !isNew && number % 3 == 0 ? chance.bounded(1, 3) : 0, ago = seconds; left > 0; --left) {
    ago = chance.bounded(ago / 4, ago * 3 / 4);
    price = inTenths(price - std::max(0.1, price * 0.04));
    offer.prices += CarMarket::Price{now.addSecs(-ago), price};
  }
  // `ago` shrinks here too, so the last refresh is the latest, as touched() expects.
  for (int left = isNew ? 0 : chance.bounded(3), ago = seconds; left > 0; --left) {
    ago = chance.bounded(ago / 2, ago);
    offer.refreshes += now.addSecs(-ago);
  }
  return offer;
}

// Whether the value is in a range such as "3_5". An empty range is no condition: every value fits.
bool isWithin(double value, const QString& range) {
  // Both ends belong to the range: a price of 5 fits "3_5" as well as "5_8".
  return range.isEmpty() || (range.section('_', 0, 0).toInt() <= value && value <= range.section('_', 1).toInt());
}

// An empty list is no condition. Whole entries are compared as text, so 1 is not found in "12,13".
bool isAmong(int value, const QString& list, char separator = ',') {
  return list.isEmpty() || list.split(separator).contains(QString::number(value));
}

// All conditions must hold. "age" is a range of registration years, not of ages, and "price" is
// compared with the current price, not the first one.
bool fits(const Offer& offer, const HttpRequest& request) {
  return isAmong(offer.city, request.value("local")) && isAmong(offer.isBiz, request.value("isbiz"), '|') &&
         isAmong(offer.brand->value, request.value("brand")) && isAmong(offer.series->value, request.value("chexi")) &&
         isWithin(offer.registered.year(), request.value("age")) &&
         isWithin(offer.prices.last().amount, request.value("price"));
}

// Returns the time by which the list is sorted: that of the last refresh, the last price change or the publication.
QDateTime timeOf(const Offer& offer, const QString& order) {
  if (order == "postdate") return offer.touched();
  return (order == "param10126" ? offer.prices.last() : offer.prices.first()).since;
}

QString emissionOf(const Offer& offer) {
  return offer.model->year >= 2020 ? "国VI" : offer.model->year >= 2016 ? "国V" : "国IV";
}

// "postdate" carries the time that belongs to the requested order, so for the same offer it can
// differ from list to list.
QJsonObject rowOf(const Offer& offer, const QString& order) {
  QJsonObject row{{"infoid", qint64(offer.id)},
                  {"userid", qint64(offer.seller->uid)},
                  {"title", offer.title()},
                  {"pic", offer.photos > 0 ? offer.photo(0) : ""},
                  {"MinPrice", QString::number(offer.prices.last().amount)},
                  {"rundistance", QString::number(offer.mileage)},
                  {"shangpainianyue", QString::number(offer.registered.year())},
                  {"paifangbiaozhun", emissionOf(offer)},
                  {"postdate", timeOf(offer, order).toMSecsSinceEpoch()},
                  {"isBiz", offer.isBiz}};
  if (offer.prices.size() > 1) row["zxjgxgsj"] = offer.prices.last().since.toMSecsSinceEpoch();
  return row;
}

template <class Entries>
QJsonArray choicesOf(const Entries& entries) {
  QJsonArray choices;
  for (const auto& entry : entries) choices += QJsonObject{{"I", entry.id}, {"text", entry.name}, {"V", entry.value}};
  return choices;
}

// Both the id and the name must match a brand. Otherwise the result is null, which the
// constructor's handler turns into a refusal.
QJsonValue seriesOf(const HttpRequest& request) {
  for (const auto& brand : CarCatalogue::brands())
    if (brand.id == request.value("i").toInt() && brand.name == request.value("txt")) return choicesOf(brand.series);
  return {};
}

const World::Member<CarMarket> carMarket;

}  // namespace

// The id selects the first scene, and path() wraps around after the last: with id % 4 == 3, photo
// 1 shows scene 0.
QString CarMarket::Offer::photo(int index) const {
  return CarPictures::path(series->body, colour, int(id % CarPictures::SCENES) + index);
}

CarMarket::CarMarket(World& world) : posts_(world.get<Posts>()) {
  // The cars have to exist before the first request can ask for them.
  stock(world.get<People>());
  WebServices& web = world.get<WebServices>();
  const auto serve = [&](const QString& path, std::function<QJsonValue(const HttpRequest&)> find) {
    // `find` is copied into the handler because the parameter is gone when serve() returns. An
    // empty list is not null, so it counts as an answer.
    web.http.on(path, web.loggedIn([find](const HttpRequest& request) {
      const QJsonValue found = find(request);
      return found.isNull() ? refused("信息不存在或已删除") : answered(found);
    }));
  };
  serve("/ershouche/getpostlist", [this](const HttpRequest& request) { return page(request); });
  serve("/ershouche/getpostdetailinfo", [this](const HttpRequest& request) { return detail(request); });
  serve("/ershouche/brand", [](const HttpRequest&) { return choicesOf(CarCatalogue::brands()); });
  serve("/ershouche/chexi", seriesOf);
}

// Adds all sellers before the first offer, since each offer looks up its seller in People and
// keeps a pointer to him. That Person must therefore stay where it is.
void CarMarket::stock(People& people) {
  using namespace velmora::proto::user;
  for (quint64 i = 0; i < std::size(SELLERS); ++i) {
    Person seller;
    seller.uid = ids::SELLERS[i];
    seller.profile = {{USER_FILED_USER_NAME, QString("chezhu%1").arg(i + 1)}, {USER_FIELD_NICK_NAME, SELLERS[i]}};
    people.add(seller);
  }
  QRandomGenerator chance(CAR_CATEGORY);  // a fixed seed, so that the cars are always the same
  for (int number = 0; number < OFFERS; ++number) {
    // offerOf() and the choice of the seller draw from the same generator: an additional draw, or
    // another order, changes the cars that follow.
    Offer& offer = offers.emplaceBack(offerOf(number, chance));
    Person& seller = *people.find(ids::SELLERS[chance.bounded(quint32(std::size(SELLERS)))]);
    offer.seller = &seller;
    offer.isBiz = seller.profile[USER_FIELD_NICK_NAME].contains("车");
    const QString text = QString("%1%2 %3 %4年 %5万公里 %6万元")
                             .arg(offer.brand->name, offer.series->name, offer.colour)
                             .arg(offer.registered.year())
                             .arg(offer.mileage)
                             .arg(offer.prices.last().amount);
    seller.posts.append({offer.id, CAR_CATEGORY, text});
    // Uses the post just appended, so this has to come after the line above.
    if (offer.photos > 0) posts_.standing(seller.posts.last()).picture = offer.photo(0);
  }
}

QJsonValue CarMarket::page(const HttpRequest& request) const {
  const QString order = request.value("order");
  // A copy, because filtering and sorting must not touch the market's own list.
  QList<Offer> found = offers;
  found.removeIf([&](const Offer& offer) { return !fits(offer, request); });
  // Sorts in descending order. By price change, offers whose price has changed come before all
  // others, however old the change is. Offers with equal times keep their order in `offers`.
  std::ranges::stable_sort(found, std::greater(), [&](const Offer& offer) {
    return std::pair(order == "param10126" && offer.prices.size() > 1, timeOf(offer, order).toSecsSinceEpoch());
  });
  QJsonArray rows;
  for (const Offer& offer : pageOf(found, request.value("pagenum").toUInt(), request.value("pagesize").toUInt()))
    rows += rowOf(offer, order);
  // The total counts all offers that fit, not just the rows of this page.
  return QJsonObject{{"countTotal", found.size()}, {"postArray", rows}};
}

QJsonValue CarMarket::detail(const HttpRequest& request) const {
  const auto offer = std::ranges::find(offers, request.value("infoid").toULongLong(), &Offer::id);
  if (offer == offers.end()) return {};
  const auto written = [](const QDateTime& time) { return time.toLocalTime().toString("yyyy-MM-dd HH:mm:ss"); };
  // Counts from the publication, with the month of registration as the distance: a car registered
  // in March and published in May 2025 gets August 2025 for due(3) and February 2026 for due(9).
  const auto due = [&](int months) {
    return offer->prices.first().since.date().addMonths(months).toString("yyyy年M月");
  };
  QJsonArray photos, prices, refreshes;
  for (int i = 0; i < offer->photos; ++i) photos += offer->photo(i);
  for (const Price& price : offer->prices) prices += QJsonObject{{"d", written(price.since)}, {"p", price.amount}};
  for (const QDateTime& time : offer->refreshes) refreshes += QJsonObject{{"d", written(time)}};
  const int month = offer->registered.month();
  return QJsonObject{{"pic", photos},
                     {"brand", offer->brand->name},
                     {"cxi", offer->series->name},
                     {"cxing", offer->model->name},
                     {"price", offer->prices.last().amount},
                     {"gPrice", offer->model->guidePrice},
                     {"spsj", offer->registered.toString("yyyy年M月")},
                     {"xslc", offer->mileage},
                     {"pfbz", emissionOf(*offer)},
                     {"addDate", written(offer->prices.first().since)},
                     {"pl", offer->model->displacement},
                     {"bsx", offer->model->gearbox},
                     {"ys", offer->colour},
                     {"njdq", due(month + 6)},
                     {"qxdq", due(month)},
                     {"syxdq", offer->id % 3 ? due(month) : ""},
                     {"zdsg", "无"},
                     {"by", offer->id % 4 ? "定期保养，记录齐全" : ""},
                     {"czzs", OWNERS_WORDS[offer->id % std::size(OWNERS_WORDS)]},
                     {"lxr", offer->seller->profile.value(velmora::proto::user::USER_FIELD_NICK_NAME)},
                     {"isBiz", offer->isBiz},
                     {"phone", offer->phone()},
                     {"phoneUrl", posts_.link(*Posts::find(*offer->seller, offer->id))},
                     {"tjjl", prices},
                     {"refresh", refreshes}};
}

}  // namespace localserver
