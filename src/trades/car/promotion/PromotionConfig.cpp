#include "car/CarStartConfig.h"
#include "car/promotion/JingZhunModel.h"
#include "car/promotion/JingZhunStateView.h"
#include "car/promotion/JingZhunView.h"
#include "screens/Hints.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

class JingZhunController : public ScreenController {
 public:
  // Which screen opens is the server's word. Once the dealer has gone elsewhere, or has tapped again, it is ignored.
  void showJingZhunView(const OwnCar& post) {
    if (!post) return;
    const std::weak_ptr<View> origin = ViewNavigator::instance().currentView();
    const auto answered = [this, origin, opening = ++openings_, id = post->postID](const Outcome<CpcEntry>& entry) {
      const auto detail = origin.lock();
      if (opening != openings_ || !detail || !ViewNavigator::instance().isInFront(*detail)) return;
      if (!entry) return showWarning(textOf(entry.failure()));
      entry->subscribe_id != 0 ? open<JingZhunStateView>(id) : open<JingZhunView>(id);
    };
    static_cast<JingZhunModel&>(*model).getCpcEntry(post->postID, bound(answered));
  }

 private:
  int openings_ = 0;
};

}  // namespace

void CarStartConfig::declarePromotion() {
  bean<JingZhunModel>("jingZhunModel");
  bean<JingZhunController>("jingZhunController")
      .with(&ScreenController::model, "jingZhunModel")
      .on(CarPostEvent::SHOW_JING_ZHUN_VIEW, &JingZhunController::showJingZhunView)
      .on(CarPostEvent::JINGZHUN_STATUS_CHANGED)
      .on(JingZhunEvent::JING_ZHUN_UPLOADED);
}

}  // namespace velmora
