#pragma once

#include "car/CarPosts.h"
#include "screens/detail/PostDetailScreen.h"

namespace velmora {

// Shows one of the dealer's posts, which the dealer can refresh, promote, edit and delete here. A switch pushes the
// post, which means that the site's lists show it for some days. A tap usually moves the switch at once; it goes back
// if the dealer does not confirm the change, or if the change fails.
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

  QString postPicUrl_;             // address of the post's picture, for sharing; empty if none is known
  std::optional<int> pushesLeft_;  // nullopt until the server has answered
  std::shared_ptr<DetailSwitchRow> pushRow_;
  std::shared_ptr<DetailEntryRow> jingzhunGroup_;
};

}  // namespace velmora
