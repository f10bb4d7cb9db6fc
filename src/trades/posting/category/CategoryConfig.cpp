/*
 * Registers the model that serves the categories and the controller that opens their screen.
 */
#include "events/PostingEvents.h"
#include "posting/PostingConfig.h"
#include "posting/category/PostTypeListView.h"
#include "posting/category/PostTypeModel.h"

namespace velmora {

void PostingConfig::declareCategories() {
  bean<PostTypeModel>("postTypeModel")
      .with(&PostTypeModel::userInfo, "userInfo")
      .with(&PostTypeModel::vipUserInfo, "vipUserInfo")
      .with(&PostTypeModel::publicCateGoryManager, "publicCateGoryManager");
  // The model is found by the bean name given above. The event's bool and QString become the
  // arguments of PostTypeListView's constructor.
  bean<ScreenController>("postTypeViewController")
      .with(&ScreenController::model, "postTypeModel")
      .on(IMEvent::ENTER_PUBLICATIONTYPE_VIEW, &ScreenController::open<PostTypeListView, bool, QString>);
}

}  // namespace velmora
