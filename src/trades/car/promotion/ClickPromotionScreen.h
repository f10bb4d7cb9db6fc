#pragma once

#include "car/CarPosts.h"
#include "car/promotion/JingZhunEvent.h"
#include "screens/ColumnScreen.h"

namespace velmora {

// What the two screens of a post's click promotion share: a page of rows, which shows once the screen has read the
// promotion for itself, and the way to the SMS code.
class ClickPromotionScreen : public ColumnScreen {
 protected:
  ClickPromotionScreen(const QString& title, const MemberPost& post);

  const ClickPromotionIds& ids() const { return ids_; }
  // Reads the promotion, as the screen does when it opens.
  void initJingZhun(Cover cover = Cover::LOADING);
  virtual void show(const CpcEntry& entry) = 0;
  // Whether the ids are those of the last read, and no change is on its way.
  bool takesChanges() { return !busy() && !pendingRequests().hidesContent(); }
  // If the server wants an SMS code, its screen opens, and runs this VerificationEvent operation again.
  static void offersVerification(const Failure& failure, const char* operation);

 private:
  ClickPromotionIds ids_;
};

}  // namespace velmora
