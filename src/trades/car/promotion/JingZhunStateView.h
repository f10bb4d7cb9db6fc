#pragma once

#include "car/CarPosts.h"
#include "car/promotion/ClickPromotionScreen.h"
#include "events/VerificationEvent.h"

namespace velmora {

// Shows a post's click promotion, with buttons to pause, start, change and delete it. The screen closes when the
// promotion's status has changed.
class JingZhunStateView : public ClickPromotionScreen, public IClickPromotionState {
 public:
  explicit JingZhunStateView(const MemberPost& post);

  void stopClickHandler() override;
  void deleteJingZhun() override;

 private:
  void addRows();
  void show(const CpcEntry& entry) override;
  void showStatus(ClickPromotionStatus status);
  void showMoney();
  void edit();
  void askToDelete();
  void change(const Change<ClickPromotionIds>& change, const char* report, const char* operation);

  std::optional<ClickPromotionStatus> status_;  // nullopt until it has been read
  bool isEditing_ = false;                      // whether the form that changes the promotion covers this screen
  std::shared_ptr<Label> stateLabel_, onePriceLabel_, dayPriceLabel_, cityLabel_, moneyLabel_;
  std::shared_ptr<Label> linkShiXiao_;
  std::shared_ptr<Button> stateBtn_;
  QPropertyNotifier followMoney_;
};

}  // namespace velmora
