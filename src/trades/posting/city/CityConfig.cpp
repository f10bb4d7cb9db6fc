/*
 * Registers the city screen of a new post: a model that gets its two managers injected, and a
 * controller that opens PostCityView with the list key, the category and the VIP flag.
 */
#include "posting/PostingConfig.h"
#include "posting/PostingPages.h"
#include "posting/city/PostCityModel.h"
#include "posting/city/PostCityView.h"

namespace velmora {

void PostingConfig::declareCities() {
  bean<PostCityModel>("postCityModel")
      .with(&PostCityModel::cityAddressManager, "cityAddressManager")
      .with(&PostCityModel::geoLocationManager, "geoLocationManager");
  bean<ScreenController>("postCityViewController")
      .with(&ScreenController::model, "postCityModel")
      .on(IMEvent::ENTER_CHOOSE_CITY_VIEW,
          &ScreenController::open<PostCityView, QString, std::shared_ptr<PublicationTypeData>, bool>);
}

}  // namespace velmora
