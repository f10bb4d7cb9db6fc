/*
 * Declares the résumé search: a model, which also handles the two city events, and a controller
 * that opens the search screen with it. The model uses the inbox's zpResumeFilterDatas bean, so
 * declareResumes() is needed too, and options loaded by one serve the other.
 */
#include "screens/ScreenOpener.h"
#include "zp/ZPEvents.h"
#include "zp/ZPStartConfig.h"
#include "zp/search/ZPResumeSearchModel.h"
#include "zp/search/ZPResumeSearchView.h"

namespace velmora {

void ZPStartConfig::declareSearch() {
  bean<ZPResumeSearchModel>("zpResumeSearchModel")
      .with(&ZPResumeSearchModel::userInfo, "userInfo")
      .with(&ZPResumeSearchModel::zpUserInfo, "zpUserInfo")
      .with(&ZPResumeSearchModel::filterDatas, "zpResumeFilterDatas")
      .on(ZPEvent::SHOW_CITY_LIST_VIEW_EVENT, &ZPResumeSearchModel::reportCityFilter)
      .on(ZPEvent::CITY_CHANGE, &ZPResumeSearchModel::cityChangeHandler);
  bean<ScreenOpener>("zpResumeSearchController")
      .with(&ScreenController::model, "zpResumeSearchModel")
      .on(ZPEvent::SHOW_RESUME_SEARCH_VIEW_EVENT, &ScreenOpener::openOnce<ZPResumeSearchView>);
}

}  // namespace velmora
