/*
 * Turns the device's last location into a work place and builds the row that displays such a
 * place. A result needs a city name, a location record and a positive city id; district and
 * business area may be missing.
 */
#include "zp/cities/LocatedPlace.h"

#include "platform/LocationVo.h"
#include "platform/PlatformManager.h"
#include "ui/styles/LabelStyles.h"
#include "utils/Json.h"

namespace velmora {
namespace {

constexpr double LOCATED_MARGIN = 30, LOCATED_GAP = 14;

// The first item is the id and the third the name. An id of 12 with the name "A" gives {12, "A"};
// an id of 0 or less gives an empty name.
std::pair<int, QString> idAndNameOf(const Json& locality) {
  const QList<Json> parts = locality.items();
  const int id = parts.value(0).toInt(-1);
  return {id, id > 0 ? parts.value(2).text() : QString()};
}

}  // namespace

std::optional<ZPWorkAreaVo> locatedPlace() {
  const ILocationManager& location = PlatformManager::instance().locationManager();
  if (location.city.isEmpty() || !location.vo) return std::nullopt;
  const Json found(location.vo->localInfo);
  // The city's name comes from the location manager, and only its id from the parsed data.
  ZPWorkAreaVo place{.cityName = location.city,
                     .cityId = idAndNameOf(found["city"]).first,
                     .longitude = location.vo->b_lontitude,
                     .latitude = location.vo->b_latitude};
  std::tie(place.dispLocalId, place.dispLocalName) = idAndNameOf(found["area"]);
  std::tie(place.commerialGroupId, place.commerialGroupName) = idAndNameOf(found["buss"]);
  return place.cityId > 0 ? std::optional(place) : std::nullopt;
}

LocatedPlaceRow::LocatedPlaceRow(const QString& caption, const QString& place) {
  fillWidth(HEIGHT);
  const auto line = add<HGroup>();
  line->setMiddleLeft(LOCATED_MARGIN);
  line->setGap(LOCATED_GAP);
  line->setVerticalAlign(BoxLayout::MIDDLE);
  line->add<BitmapImage>("resource3_0/icon/station.png");
  line->add<Label>(styles::GrayLabel_30, caption);
  line->add<Label>(styles::BlackLabel_34, place);
}

}  // namespace velmora
