/*
 * Registers the model and the controller for pinning, connects them to the events they answer, and
 * chooses which screen opens for a post.
 */
#include "businesspay/BusinesspayStartConfig.h"
#include "businesspay/top/PostTopModel.h"
#include "businesspay/top/PostTopViews.h"
#include "events/RechargeEvent.h"
#include "events/SessionEvents.h"

namespace velmora {
namespace {

class PostTopController : public PromotionController {
 public:
  void showPostTopView(const std::shared_ptr<HousePromotionData>& state,
                       const std::shared_ptr<HousePostLstData>& listing,
                       const std::shared_ptr<VipBrokerData>& channel) {
    // Only a post known to be unpinned gets the creation screen. A null state takes the other
    // branch.
    if (state && state->currentstateid == HousePromotionData::NOT_PINNED)
      openFor<PostTopCreateView>(state, listing, channel);
    else
      openFor<PostTopStateView>(state, listing, channel);
  }
};

}  // namespace

void BusinesspayStartConfig::declareTop() {
  // Both events lead to unpaid_: one resumes the stored orders, the other delivers the result of a
  // payment.
  bean<PostTopModel>("postTopModel")
      .with(&PostTopModel::userInfo, "userInfo")
      .on(IMEvent::START_LISTENER_AND_CHECK_DATA, &PostTopModel::goOn)
      .on(IMEvent::RECHARGE_RESULT_CALLBACK, &PostTopModel::resultZhiFu);
  bean<PostTopController>("postTopController")
      .with(&PostTopController::model, "postTopModel")
      .on(BusinessPayEvent::SHOW_POST_TOP_VIEW, &PostTopController::showPostTopView);
}

}  // namespace velmora
