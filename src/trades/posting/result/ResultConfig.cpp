#include "events/IMEvent.h"
#include "posting/PostingConfig.h"
#include "posting/result/PostPushModel.h"
#include "posting/result/PostResultView.h"

namespace velmora {

void PostingConfig::declareResult() {
  bean<PostPushModel>("postPushModel")
      .with(&PostPushModel::userInfo, "userInfo")
      .with(&PostPushModel::vipUserInfo, "vipUserInfo")
      .with(&PostPushModel::vipBrokerManager, "vipBrokerManager");
  bean<ScreenController>("postResultViewController")
      .with(&ScreenController::model, "postPushModel")
      .on(IMEvent::SHOW_ENTIRERENT_PUBLICATIONRESULT_VIEW,
          &ScreenController::open<PostResultView, std::shared_ptr<PublishedPost>, int>);
}

}  // namespace velmora
