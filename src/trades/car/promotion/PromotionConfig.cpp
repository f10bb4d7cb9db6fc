/*
 * Connects the promotion's model and controller by bean name, and opens either the status screen
 * or the creation form when a post's promotion is requested.
 */
#include "car/CarStartConfig.h"
#include "car/promotion/JingZhunModel.h"
#include "car/promotion/JingZhunStateView.h"
#include "car/promotion/JingZhunView.h"

namespace velmora {
namespace {

class JingZhunController : public ScreenController {
 public:
  void showJingZhunView(const OwnCar& post) {
    if (!post) return;
    // A paused promotion counts too, so it opens the status screen, where it can be restarted.
    const bool isPromoted = post->jingzhunStatus != ClickPromotionStatus::NOT_USED;
    isPromoted ? open<JingZhunStateView>(post->post()) : open<JingZhunView>(post->post());
  }
};

}  // namespace

void CarStartConfig::declarePromotion() {
  bean<JingZhunModel>("jingZhunModel");
  bean<JingZhunController>("jingZhunController")
      .with(&ScreenController::model, "jingZhunModel")
      .on(CarPostEvent::SHOW_JING_ZHUN_VIEW, &JingZhunController::showJingZhunView);
}

}  // namespace velmora
