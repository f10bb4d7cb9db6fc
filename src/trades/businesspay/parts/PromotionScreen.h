#pragma once

#include "businesspay/parts/Promoted.h"
#include "runtime/DLogger.h"
#include "screens/Screen.h"

namespace velmora {

class BusyCover;

// A screen on which something is bought for one post: a column that scrolls. It is covered when a commit for that post
// begins, whoever began it, and closes when one has finished.
class PromotionScreen : public Screen {
 public:
  void leave() override;

 protected:
  PromotionScreen(const QString& title, const Promoted& post, const Commits::Progress& progress);

  const Promoted post;
  const std::shared_ptr<VGroup> column = std::make_shared<VGroup>();

 private:
  void follow(Commits::Step step);

  std::shared_ptr<BusyCover> commitCover_;
};

// The controller of such screens, which the detail of a listing opens.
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
