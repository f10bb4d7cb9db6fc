/*
 * Declares the models and controllers of the collected-car screens and links them by bean name.
 * with() gives a controller its model, and on() ties an event to the screen it opens. A name
 * passed to with() has to match a declared bean.
 */
#include "car/CarStartConfig.h"
#include "car/sourcing/brands/CarBrandView.h"
#include "car/sourcing/detail/CollectCarDetailModel.h"
#include "car/sourcing/detail/CollectCarDetailView.h"
#include "car/sourcing/detail/CollectCarHistoryView.h"
#include "car/sourcing/list/CollectCarView.h"
#include "screens/ScreenOpener.h"
#include "ui/core/ViewClass.h"

namespace velmora {

using CollectCarDetailController = ScreenOpener;
using CollectCarHistoryController = ScreenOpener;

void CarStartConfig::declareSourcing() {
  ViewClass::registerName("CollectCarView", ViewClass::of<CollectCarView>());
  bean<CollectCarViewModel>("collectCarViewModel");
  // The name comes from the view's own constant, so view and bean cannot drift apart. No event is
  // tied to this controller here.
  bean<ScreenController>(CollectCarView::CONTROLLER).with(&ScreenController::model, "collectCarViewModel");

  bean<CarBrandViewModel>("carBrandViewModel");
  bean<ScreenController>(CarBrandView::CONTROLLER).with(&ScreenController::model, "carBrandViewModel");

  bean<CollectCarDetailModel>("collectCarDetailModel")
      .with(&CollectCarDetailModel::friendTempInfo, "friendTempInfoManager");
  bean<CollectCarDetailController>("collectCarDetailController")
      .with(&ScreenController::model, "collectCarDetailModel")
      .on(CollectCarEvent::SHOW_COLLECT_CAR_DETAIL_VIEW, &ScreenOpener::openInPlace<CollectCarDetailView, CarAndSeller>);
  // This controller gets no model; its event opens the view with a CarHistory.
  bean<CollectCarHistoryController>("collectCarHistoryController")
      .on(CollectCarEvent::SHOW_COLLECT_CAR_HISTORY_VIEW, &ScreenOpener::openInPlace<CollectCarHistoryView, CarHistory>);
}

}  // namespace velmora
