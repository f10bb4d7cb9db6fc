/*
 * Registers the dictionary beans and connects them. Three managers get the bean
 * "dictionaryManager" through their member of the same name and load their dictionaries through
 * it, so it must be set before their first request. Two beans also react to events.
 */
#include "forms/dictionary/DictionaryConfig.h"

#include "events/MainScreenEvents.h"
#include "forms/dictionary/PostDisplocalManager.h"
#include "forms/dictionary/PostTempletManager.h"
#include "forms/dictionary/PostTypeManager.h"
#include "forms/dictionary/PublicUnitParamManager.h"
#include "forms/places/GeoLocationManager.h"

namespace velmora {

DictionaryConfig::DictionaryConfig() {
  bean<DictionaryManager>("dictionaryManager");
  bean<PostTempletManager>("publicTempletManager");
  bean<PostTypeManager>("publicCateGoryManager").with(&PostTypeManager::dictionaryManager, "dictionaryManager");
  bean<PublicUnitParamManager>("publicUnitParamManager")
      .with(&PublicUnitParamManager::dictionaryManager, "dictionaryManager");
  // SHOW_MAININTERFACE is what connects the district picker to getLocalChild().
  bean<PostDisplocalManager>("cityAddressManager")
      .with(&PostDisplocalManager::dictionaryManager, "dictionaryManager")
      .on(IMEvent::SHOW_MAININTERFACE, &PostDisplocalManager::serveDistrictPicker);
  bean<GeoLocationManager>("geoLocationManager")
      .with(&GeoLocationManager::vipUserInfo, "vipUserInfo")
      .on(IMEvent::GET_NEAR_DIC_START, &GeoLocationManager::getNearAreas);
}

}  // namespace velmora
