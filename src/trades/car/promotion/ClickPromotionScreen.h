#pragma once

#include "car/CarPosts.h"
#include "car/promotion/JingZhunEvent.h"
#include "screens/ColumnScreen.h"

namespace velmora {

// The base of the screen that shows a post's click promotion, and of the form that changes it. It loads the promotion,
// and can open the screen for an SMS code.
class ClickPromotionScreen : public ColumnScreen {
 protected:
  ClickPromotionScreen(const QString& title, const MemberPost& post);

  const ClickPromotionIds& ids() const { return ids_; }
  // Reads the promotion, as the screen does when it opens.
  void initJingZhun(Cover cover = Cover::LOADING);
  virtual void show(const CpcEntry& entry) = 0;
  // Whether a change can be sent now. Returns false until the promotion has been read, and while a busy cover blocks
  // the screen.
  bool takesChanges() { return !busy() && !pendingRequests().hidesContent(); }
  // Call it when a change has failed. If the server wants an SMS code first, opens the screen for the code, and that
  // screen then repeats the change. `operation` is the change's constant in VerificationEvent.
  static void offersVerification(const Failure& failure, const char* operation);

 private:
  ClickPromotionIds ids_;
};

}  // namespace velmora
