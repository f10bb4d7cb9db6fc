#pragma once

#include "car/CarPosts.h"
#include "screens/detail/PostDetailScreen.h"

namespace velmora {

// One of the dealer's posts, and what he can do to it. It shows what the post holds; only a switch that waits for the
// dealer's word, or the server's, is ahead of it.
class CarDetailView : public PostDetailScreen {
 public:
  explicit CarDetailView(OwnCar post);

  const OwnCar carInfo;

 private:
  void addRows();
  void followPost();
  void askStanding();
  void countPushes();
  void showClickPromotionStatus(ClickPromotionStatus status);
  void showPushStatus();

  void openPage() override;
  void switchPush(bool on);
  template <class Asked>
  void changePush(const Change<Asked, QString>& change, const Asked& data);
  void onPopUpClosed(EventObject&);
  void refresh();
  void openClickPromotion();
  void share();
  void edit();
  void remove();

  QString postPicUrl_;             // for sharing
  std::optional<int> pushesLeft_;  // as far as the server has told
  std::shared_ptr<DetailSwitchRow> pushRow_;
  std::shared_ptr<DetailEntryRow> jingzhunGroup_;
};

}  // namespace velmora
