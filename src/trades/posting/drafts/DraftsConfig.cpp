/*
 * Registers the draft box. SHOW_DRAFT_LIST_VIEW is declared on both beans: the model reports the
 * opening, and the controller opens DraftBoxView.
 */
#include "posting/PostingConfig.h"
#include "posting/drafts/DraftBoxView.h"
#include "posting/drafts/DraftsModel.h"

namespace velmora {

void PostingConfig::declareDrafts() {
  bean<DraftsModel>("draftsModel")
      .with(&DraftsModel::userInfo, "userInfo")
      .with(&DraftsModel::vipUserInfo, "vipUserInfo")
      .with(&DraftsModel::publicCateGoryManager, "publicCateGoryManager")
      .on(DraftEvent::SHOW_DRAFT_LIST_VIEW, &DraftsModel::reportOpening);
  bean<ScreenController>("draftListViewController")
      .with(&ScreenController::model, "draftsModel")
      .on(DraftEvent::SHOW_DRAFT_LIST_VIEW, &ScreenController::open<DraftBoxView>);
}

}  // namespace velmora
