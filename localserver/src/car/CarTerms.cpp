#include "localserver/car/CarTerms.h"

#include "localserver/car/CarStock.h"
#include "localserver/car/Provinces.h"

namespace localserver {
namespace {

constexpr int VERSION_2_1 = 9;

}  // namespace

Judge hisCar() {
  return [](const Asked& asked, const QString& value) {
    if (const QString wrong = hisPost()(asked, value); !wrong.isEmpty()) return wrong;
    const Post* const post = asked.merchant ? Posts::find(*asked.merchant, value.toULongLong()) : nullptr;
    return !post || post->category == CarStock::CATEGORY ? QString() : QString("no car");
  };
}

std::optional<int> carMembershipOf(const Person& merchant) {
  for (const auto& one : merchant.membership.vip_infos())
    if (std::ranges::any_of(one.cate_infos(), [](auto& cars) { return cars.cate_id() == CarStock::CATEGORY; }))
      return int(one.qrn_type());
  return std::nullopt;
}

Judge carMembership() {
  return [](const Asked& asked, const QString& value) {
    const int bought = asked.merchant ? carMembershipOf(*asked.merchant).value_or(VERSION_2_1) : VERSION_2_1;
    return value.toInt() == bought ? QString() : QString("he has %1").arg(bought);
  };
}

Judge carCity() {
  return [](const Asked&, const QString& value) {
    for (const Province& province : Province::all())
      for (const Province::City& city : province.cities)
        if (QString::number(city.id) == value) return QString();
    return QString("no city");
  };
}

Judge carArea() {
  return either(carCity(), [](const Asked& asked, const QString& value) {
    return value.endsWith(',') ? list(",", carCity())(asked, value.chopped(1)) : QString("no province");
  });
}

}  // namespace localserver
