#pragma once

#include "businesspay/parts/Promoted.h"
#include "runtime/DLogger.h"
#include "screens/ColumnScreen.h"

namespace velmora {

// A screen for the paid promotion of one post.
class PromotionScreen : public ColumnScreen {
 public:
  void leave() override;

 protected:
  PromotionScreen(const QString& title, const Promoted& post);

  const Promoted post;
};

// The controller that opens a PromotionScreen for the post on a listing's detail screen.
class PromotionController : public ScreenController {
 public:
  template <class Opened>
  void openFor(const std::shared_ptr<HousePromotionData>& state, const std::shared_ptr<HousePostLstData>& listing,
               const std::shared_ptr<VipBrokerData>& channel) {
    if (state && !state->postid.isEmpty()) return open<Opened>(Promoted{*state, listing, channel});
    DLogger::log("PostInfo Error!!!");
  }
};

}  // namespace velmora
