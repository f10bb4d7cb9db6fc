#pragma once

#include "businesspay/parts/Promoted.h"
#include "runtime/DLogger.h"
#include "screens/ColumnScreen.h"
#include "screens/Unsaved.h"

namespace velmora {

// A screen on which something is bought for one post. It closes when what it shows of that post is no longer true,
// whoever has changed it.
class PromotionScreen : public ColumnScreen {
 public:
  void leave() override;
  QString leaveQuestion() const override { return questionIf(isEdited()); }

 protected:
  // The event carries the post's id.
  PromotionScreen(const QString& title, const Promoted& post, const Event<QString>& changed);

  // Whether he would lose what he has changed since. Then it stays.
  virtual bool isEdited() const { return false; }

  const Promoted post;

 private:
  void closeOnceFree();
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
