#include "localserver/places/MapPositions.h"
#include "localserver/places/Places.h"

namespace localserver {
namespace {

using namespace velmora::proto;

// The allowed fields and values of the calls for cities and their parts, for communities, and for the web page with the
// map on which recruiters mark a place.
struct PlaceTerms {
  explicit PlaceTerms(World& world) {
    Terms(world, "vip.get_displocal")
        .has("displocal_id",
             [](const Asked& asked, const QString& value) {
               const bool isWhole = value == "0" && asked.call.value("get_type").toInt() == vip::DISPLOCAL_GET_CHILD;
               return isWhole || asked.world.get<Places>().locality(value.toInt()) ? "" : "no such place";
             })
        .has("get_type", oneOf({vip::DISPLOCAL_GET_CHILD, vip::DISPLOCAL_GET_NAME}));
    Terms(world, "vip.get_near_dic")
        .has("latitude", mapLatitude())
        .has("longitude", mapLongitude())
        .has("distance", is("3000"))
        .has("count", is("6"));
    Terms(world, "/searchsuggest_6.do")
        .has("inputbox", text(100))
        .has("cityid", city())
        .has("type", is("3"))
        .has("num", integer(1, 10))
        .has("callback", like("callback\\d{1,4}"));
    Terms(world, "/mobile/static/imbaidu.html").may("rand", integer(0, 999));
  }
};

const World::Member<PlaceTerms> placeTerms;

}  // namespace
}  // namespace localserver
