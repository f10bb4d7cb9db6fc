/*
 * Keeps the details of the cars on sale beside the dealers' posts, which hold only a line of text.
 * describe() writes both, so that they agree; fillShowroom() and add() first put an empty post
 * into the dealer's list and then call it. carOf() returns the stored details, or makes some up
 * from the text of a post that never went through describe().
 */
#include "localserver/car/CarStock.h"

#include <QtCore/QDateTime>
#include <QtCore/QRegularExpression>

#include "localserver/posts/ClickPromotions.h"

namespace localserver {
namespace {

constexpr int SHOWROOM_CARS = 72, SHOWROOM_CITY = 3, NEXT_CITY = 4, OLD_POSTS_MODEL = 2;
constexpr quint32 FREE_POSTS_AT_FIRST = 3;
constexpr qint64 REFRESHED_LATER_SECONDS = 3600;

// Uses no chance: the number alone selects the car, and only its age, price and distance depend on
// the current year. At age 3, a guide price of 20 gives "13.2万元".
CarOnSale showroomCar(int number) {
  static const QStringList boasts{"一手车", "全程4S店保养 支持第三方检测 可分期", "车况精品", "准新车 包过户",
                                  "无事故"};
  // References, because the result keeps pointers to the catalogue's entries; pointers to local
  // copies would dangle.
  const auto& brand = CarCatalogue::brands()[number * 7 % CarCatalogue::brands().size()];
  const auto& series = brand.series[number % brand.series.size()];
  const auto& model = series.models[number % series.models.size()];
  const int age = World::now().date().year() - model.year;
  return {.title = QString("%1 %2 %3-%4").arg(brand.name, series.name, model.name, boasts[number % boasts.size()]),
          .price = QString::number(model.guidePrice * std::pow(0.87, age), 'f', 1) + "万元",
          .colour = model.colours[number % model.colours.size()],
          .distance = QString::number(age * (0.9 + 0.1 * (number % 7)), 'f', 1) + "万公里",
          .registered = QString("%1年").arg(model.year),
          .brand = &brand,
          .series = &series,
          .model = &model};
}

}  // namespace

CarStock::CarStock(World& world) : posts_(world.get<Posts>()) {
  // The account must already exist, as the result is used unchecked.
  Person& dealer = *world.get<People>().findAccount("ershouche");
  fillShowroom(dealer, world);
}

void CarStock::fillShowroom(Person& dealer, World& world) {
  for (int number = 0; number < SHOWROOM_CARS; ++number) {
    const quint64 id = ++lastId_;
    dealer.posts.append({id, CATEGORY, {}});
    describe(dealer, id, showroomCar(number));
    Standing& standing = posts_.standing(dealer.posts.last());
    // Moves only the publication back, by an hour, and leaves the time of the refresh.
    if (number % 6 == 4) standing.added -= REFRESHED_LATER_SECONDS;
    if (number == 2 || number == 16) standing.refreshes[velmora::proto::vip::QRN_PUSH] = 0;
    if (number == 3 || number == 9 || number == 25)
      world.get<ClickPromotions>().promote(dealer, id, number == 25 ? NEXT_CITY : SHOWROOM_CITY, number == 9);
  }
}

CarOnSale CarStock::carOf(const Post& post) const {
  if (cars_.contains(post.id)) return cars_.at(post.id);
  // Returns the first match, or an empty string if the text has none.
  const auto said = [&](const char* pattern) { return QRegularExpression(pattern).match(post.text).captured(); };
  // The post has only a text. Choose a car from the catalogue for it: the form for car posts cannot edit a post without
  // one.
  const auto& brand = CarCatalogue::brands().last();
  const bool isLarge = post.text.contains("七座") || post.text.contains("货车");
  const auto& series = isLarge ? brand.series.last() : brand.series.first();
  // The last model of each series is the oldest, and the only one with a manual gearbox.
  const auto& model = post.text.contains("手动") ? series.models.last() : series.models[OLD_POSTS_MODEL];
  return {.title = post.text,
          .price = Posts::priceOf(post),
          .colour = model.colours.first(),
          .distance = said("[\\d.]+万公里"),
          .registered = said("\\d{4}年"),
          .brand = &brand,
          .series = &series,
          .model = &model};
}

// Puts the new post first, unlike fillShowroom(), which appends. describe() finds the post by its
// id, so the post must be in the list before the call.
quint64 CarStock::add(Person& dealer, const CarOnSale& car) {
  dealer.posts.prepend({++lastId_, CATEGORY, {}});
  describe(dealer, lastId_, car);
  const qint64 now = World::clock() / 1000;
  posts_.standing(dealer.posts.first()) = {.added = now, .refreshed = now, .refreshes = {}};
  return lastId_;
}

// Serves new and edited posts. It searches only this dealer's posts and changes nothing if the id
// is not among them.
bool CarStock::describe(Person& dealer, quint64 post, const CarOnSale& car) {
  const auto found = std::ranges::find(dealer.posts, post, &Post::id);
  if (found == dealer.posts.end()) return false;
  // simplified() also removes the double space that an empty field leaves.
  found->text = QStringList{car.title, car.registered, car.distance, car.price}.join(' ').simplified();
  cars_[post] = car;
  return true;
}

// The first call for a dealer stores three free posts; later calls return what is left, even if it
// is 0. The caller counts down through the reference.
quint32& CarStock::freePosts(const Person& dealer) {
  return freePosts_.try_emplace(dealer.uid, FREE_POSTS_AT_FIRST).first->second;
}

}  // namespace localserver
