#include "car/CarStartConfig.h"
#include "car/detail/CarDetailView.h"
#include "car/detail/CarDetailViewModel.h"

namespace velmora {
namespace {

// Keeps at most one detail screen open: showing another post closes the screen of the former post.
class CarDetailViewController : public ScreenController {
 public:
  void showDetailView(const OwnCar& post) {
    if (!post) return;
    const auto shown = std::dynamic_pointer_cast<CarDetailView>(view.lock());
    if (shown && !shown->destroyed()) {
      if (shown->carInfo->postID == post->postID) return;
      shown->close();
    }
    open<CarDetailView>(post);
  }
};

}  // namespace

void CarStartConfig::declareDetail() {
  using Controller = CarDetailViewController;
  bean<CarDetailViewModel>("carDetailViewModel").with(&CarDetailViewModel::carIMSocketManager, "carIMSocketManager");
  bean<Controller>("carDetailViewController")
      .with(&Controller::model, "carDetailViewModel")
      .on(CarPostEvent::SHOW_CAR_DETAIL_VIEW, &Controller::showDetailView);
}

}  // namespace velmora
