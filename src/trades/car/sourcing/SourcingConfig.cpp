#include "car/CarStartConfig.h"
#include "car/sourcing/brands/CarBrandView.h"
#include "car/sourcing/detail/CollectCarDetailModel.h"
#include "car/sourcing/detail/CollectCarDetailView.h"
#include "car/sourcing/detail/CollectCarHistoryView.h"
#include "car/sourcing/list/CollectCarView.h"
#include "ui/component/ViewNavigator.h"
#include "ui/core/ViewClass.h"

namespace velmora {
namespace {

// There is one such screen at most. Another car gets a new one in its place, so that nothing of the first is left.
template <class Shown, class Carried>
class OneCarController : public ScreenController {
 public:
  void showCar(const Carried& car) {
    const auto former = ViewNavigator::instance().getViewByClass<Shown>();
    former ? former->replaceWith(std::make_shared<Shown>(car), MotionType::NONE) : open<Shown>(car);
  }
};

using CollectCarDetailController = OneCarController<CollectCarDetailView, CarAndSeller>;
using CollectCarHistoryController = OneCarController<CollectCarHistoryView, CarHistory>;

}  // namespace

void CarStartConfig::declareSourcing() {
  ViewClass::registerName("CollectCarView", ViewClass::of<CollectCarView>());
  bean<CollectCarViewModel>("collectCarViewModel");
  bean<ScreenController>(CollectCarView::CONTROLLER).with(&ScreenController::model, "collectCarViewModel");

  bean<CarBrandViewModel>("carBrandViewModel");
  bean<ScreenController>(CarBrandView::CONTROLLER).with(&ScreenController::model, "carBrandViewModel");

  bean<CollectCarDetailModel>("collectCarDetailModel")
      .with(&CollectCarDetailModel::friendTempInfo, "friendTempInfoManager");
  bean<CollectCarDetailController>("collectCarDetailController")
      .with(&ScreenController::model, "collectCarDetailModel")
      .on(CollectCarEvent::SHOW_COLLECT_CAR_DETAIL_VIEW, &CollectCarDetailController::showCar);
  bean<CollectCarHistoryController>("collectCarHistoryController")
      .on(CollectCarEvent::SHOW_COLLECT_CAR_HISTORY_VIEW, &CollectCarHistoryController::showCar);
}

}  // namespace velmora
