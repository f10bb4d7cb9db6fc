/*
 * Reads the tree of cities, districts, business areas and communities once, in the constructor,
 * into two flat lists, and answers lookups by scanning them. Places are linked by the id of their
 * parent, communities by the id of their area. Lookups return pointers into the lists, which stay
 * good because nothing adds to the lists after construction. Both served operations run on the
 * same data: one lists places by id or parent, the other lists communities by distance.
 */
#include "localserver/places/Places.h"

#include <QtCore/QJsonArray>
#include <QtCore/QtMath>

#include "localserver/Files.h"
#include "localserver/line/MerchantOperations.h"

namespace localserver {

using namespace velmora::proto;

namespace {

// The result points into the list itself, so the list must outlive it and stay unchanged. If
// several records fit, the earliest wins.
template <class Record, class Fits>
const Record* firstThat(const QList<Record>& records, Fits fits) {
  const auto found = std::find_if(records.begin(), records.end(), fits);
  return found == records.end() ? nullptr : &*found;
}

// Returns the distance, computed as if the earth were flat. That is precise enough within a city.
double metresTo(const Community& community, double latitude, double longitude) {
  // A degree of longitude shrinks with the cosine of the latitude: 0.01 degrees north is 1112 m
  // anywhere, but 0.01 degrees east at latitude 60 is about 556 m.
  constexpr double METRES_A_DEGREE = 111'200;
  return METRES_A_DEGREE * std::hypot(community.latitude - latitude,
                                      (community.longitude - longitude) * std::cos(qDegreesToRadians(latitude)));
}

// Makes up the position of a district, or of a business area without communities, because places.json does not say
// where it lies. Such places form a ring around the centre of their city or district.
void placeAround(Locality& part, const Locality& whole, int place) {
  // TURN is in radians, about 137.5 degrees, so successive places land on different sides of the
  // ring. Place 0 lies due east of the centre, since sin 0 is 0 and cos 0 is 1.
  constexpr double DISTRICT_DEGREES = 0.04, AREA_DEGREES = 0.012, TURN = 2.4;
  const double radius = whole.parent ? AREA_DEGREES : DISTRICT_DEGREES;
  part.latitude = whole.latitude + radius * std::sin(place * TURN);
  part.longitude = whole.longitude + radius * std::cos(place * TURN);
}

}  // namespace

Places::Places(World& world) {
  for (const QJsonValue city : documentIn("places.json").array()) read(city.toObject(), 0);

  MerchantOperations service(world, "vip");
  service.on<vip::CGetGetDisplocalReq, vip::CGetGetDisplocalResp>(
      "get_displocal", [this](Person&, const auto& request, auto& reply) {
        // By name, the place's own id is compared; otherwise its parent's, so id 0 lists the
        // cities. An id that fits nothing yields an empty list and still success.
        const bool itself = request.get_type() == vip::DISPLOCAL_GET_NAME;
        for (const Locality& place : localities_) {
          if ((itself ? place.id : place.parent) != request.displocal_id()) continue;
          auto& entry = *reply.add_disp_locals();
          entry.set_displocal_id(place.id);
          entry.set_displocal_name(place.name.toStdString());
        }
        return PB_RESP_SUCCESS;
      });
  service.on<vip::CGetNearDicReq, vip::CGetNearDicResp>(
      "get_near_dic", [this](Person&, const auto& request, auto& reply) {
        for (const Community* community : near(request.latitude(), request.longitude(), request.distance())) {
          // The communities come nearest first, so this limit drops the farthest.
          if (reply.dict_infos_size() >= request.count()) break;
          auto& entry = *reply.add_dict_infos();
          entry.set_id(int(community->id));
          entry.set_name(community->name.toStdString());
        }
        return PB_RESP_SUCCESS;
      });
}

// Works depth first: a place is stored, then its parts, then its own communities.
void Places::read(const QJsonObject& place, int parent) {
  const int id = place["id"].toInt();
  Locality found{id, parent, place["name"].toString(), place["centre"][0].toDouble(), place["centre"][1].toDouble()};
  // The position of the first community, if there is one, replaces the centre read above. Without
  // one, a part is placed around its parent, while a city, whose parent 0 is not found, keeps its
  // centre.
  if (const QJsonValue first = place["communities"][0]; first.isArray()) {
    found.latitude = first[2].toDouble();
    found.longitude = first[3].toDouble();
  } else if (const Locality* const whole = locality(parent)) {
    // The siblings stored so far give the index: 0 for the first part, 1 for the second. `whole`
    // points into localities_, so it must not be used after the append below, which may move the
    // list.
    placeAround(found, *whole, int(partsOf(parent).size()));
  }
  // This must come before the parts are read, because they look up their parent in the list and
  // count the siblings there.
  localities_.append(found);
  for (const QJsonValue part : place["parts"].toArray()) read(part.toObject(), id);
  for (const QJsonValue community : place["communities"].toArray())
    communities_.append(
        {quint32(community[0].toInt()), id, community[1].toString(), community[2].toDouble(), community[3].toDouble()});
}

QList<Locality> Places::partsOf(int id) const {
  // This is a copy, so removing from it leaves localities_ as it is.
  QList<Locality> parts = localities_;
  parts.removeIf([&](const Locality& place) { return place.parent != id; });
  return parts;
}

const Locality* Places::locality(int id) const {
  return firstThat(localities_, [&](const Locality& place) { return place.id == id; });
}

const Community* Places::community(quint32 id) const {
  return firstThat(communities_, [&](const Community& community) { return community.id == id; });
}

// If the text holds several names, the community read first wins, not the longest name.
const Community* Places::communityIn(const QString& text) const {
  return firstThat(communities_, [&](const Community& community) { return text.contains(community.name); });
}

QList<const Community*> Places::communitiesOf(int area) const {
  QList<const Community*> found;
  for (const Community& community : communities_)
    if (community.area == area) found.append(&community);
  return found;
}

QList<const Community*> Places::near(double latitude, double longitude, double metres) const {
  // The same function filters and sorts, so the limit and the order cannot disagree.
  const auto distance = [&](const Community* community) { return metresTo(*community, latitude, longitude); };
  QList<const Community*> found;
  for (const Community& community : communities_)
    if (distance(&community) <= metres) found.append(&community);
  std::ranges::sort(found, {}, distance);
  return found;
}

const World::Member<Places> places;

}  // namespace localserver
