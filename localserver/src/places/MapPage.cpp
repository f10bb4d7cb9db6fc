#include "localserver/places/Places.h"
#include "localserver/web/FilledPage.h"
#include "localserver/web/WebServices.h"

namespace localserver {
namespace {

// Serves the page on which a place is marked, files/zp/map.html. The page draws the places of the site, and needs no
// other map.
class MapPage {
 public:
  explicit MapPage(World& world) {
    QStringList places;
    for (const Locality& place : world.get<Places>().localities())
      places += QString("%1,%2,%3,%4")
                    .arg(place.name)
                    .arg(place.parent)
                    .arg(place.longitude, 0, 'f')
                    .arg(place.latitude, 0, 'f');
    world.get<WebServices>().http.on("/mobile/static/imbaidu.html", [places](const HttpRequest&) {
      return filledPage("zp/map.html", {{"places", places.join(';')}});
    });
  }
};

const World::Member<MapPage> mapPage;

}  // namespace
}  // namespace localserver
