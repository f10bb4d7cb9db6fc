/*
 * Registers the smart promotion's model, and the controller that opens IntelligentView on
 * SHOW_INTELLIGENPAGE.
 */
#include "businesspay/BusinesspayStartConfig.h"
#include "businesspay/smart/IntelligenModel.h"
#include "businesspay/smart/IntelligentView.h"
#include "events/BusinessPayEvent.h"

namespace velmora {

void BusinesspayStartConfig::declareSmart() {
  bean<IntelligenModel>("intelligenModel").with(&IntelligenModel::userInfo, "userInfo");
  // The name "intelligenModel" below must match that of the bean above, letter for letter.
  bean<PromotionController>("intellgentController")
      .with(&PromotionController::model, "intelligenModel")
      .on(BusinessPayEvent::SHOW_INTELLIGENPAGE, &PromotionController::openFor<IntelligentView>);
}

}  // namespace velmora
