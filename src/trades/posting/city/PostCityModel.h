#pragma once

#include "forms/dictionary/PostDisplocalManager.h"
#include "forms/places/GeoLocationManager.h"

namespace velmora {

namespace PostCityEvent {
inline constexpr ReadRequest<Nothing, std::vector<DispLocal>> GET_CITIES{"get_post_cities"};
inline constexpr ReadRequest<Nothing, DispLocal> GET_LOCATED_CITY{"get_located_city",
                                                                  GeoLocationManager::CITY_DEADLINE_MS};
}  // namespace PostCityEvent

// Reads the cities in which a post can appear, and the one where the merchant is.
class PostCityModel : public AbstractLogicModel {
 public:
  PostCityModel() {
    serve(PostCityEvent::GET_CITIES,
          [this](auto answer) { cityAddressManager->getLocalChild(PostDisplocalManager::COUNTRY, answer); });
    serve(PostCityEvent::GET_LOCATED_CITY, [this](auto answer) { geoLocationManager->getCity(answer); });
  }

  std::shared_ptr<PostDisplocalManager> cityAddressManager;
  std::shared_ptr<GeoLocationManager> geoLocationManager;
};

}  // namespace velmora
