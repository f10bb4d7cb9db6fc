#include "posting/PostingConfig.h"
#include "posting/PostingPages.h"
#include "posting/form/PostFormModel.h"
#include "posting/form/PostHouseFurnitureWindow.h"
#include "posting/form/PostView.h"

namespace velmora {

void PostingConfig::declarePostForm() {
  bean<PostFormModel>("postFormModel")
      .with(&PostFormModel::userInfo, "userInfo")
      .with(&PostFormModel::vipInfoManager, "vipInfoManager")
      .with(&PostFormModel::publicTempletManager, "publicTempletManager")
      .with(&PostFormModel::publicUnitParamManager, "publicUnitParamManager")
      .with(&PostFormModel::cityAddressManager, "cityAddressManager");
  bean<ScreenController>("postViewController")
      .with(&ScreenController::model, "postFormModel")
      .on(IMEvent::SHOW_ENTIRERENT_PUBLICATION_VIEW,
          &ScreenController::open<PostView, std::shared_ptr<PublicationTypeData>, QString, int, bool,
                                  std::optional<std::shared_ptr<PublishData>>>);
  bean<PostHouseFurnitureWindowController>("postHouseFurnitureWindowController")
      .on(IMEvent::SHOW_POST_HOUSE_FURNITURE_WINDOW, &PostHouseFurnitureWindowController::show);
}

}  // namespace velmora
