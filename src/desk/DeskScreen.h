#pragma once

#include "desk/OperateGroup.h"
#include "imsocket/sign/SignItems.h"
#include "runtime/Scroller.h"
#include "screens/Screen.h"
#include "ui/component/Button.h"
#include "ui/widgets/NetStateTip.h"
#include "ui/widgets/RollingNumbers.h"

namespace velmora {

// The base of the desks. A desk is the first tab of the main screen, except for recruiters and life-service shops. It
// shows the merchant's name and figures, the latest visitors and chats, and rows for the merchant's trade. A
// DeskController fills it and handles its taps.
class DeskScreen : public Screen {
 public:
  void setUserName(const QString& name) { showNameLabel->setText(name); }
  void setIsOnline(bool online);
  bool isOnline() const { return !netState_->visible(); }
  void checkIn(const VilageInfo& community);
  // Shows how many posts were new yesterday, and how often the merchant's pages were viewed.
  void setYesterday(int news, int pageViews);

  const std::shared_ptr<Button> publishBtn;
  const std::shared_ptr<Group> pvLabel, recLabel, chatLabel;  // the rows for visitors, recommendations and chats
  const std::shared_ptr<Scroller> operateScroller;
  const std::shared_ptr<VGroup> optionGroup;
  const std::shared_ptr<Label> showNameLabel;

  // Return what the counters show at this moment; they may still be counting up.
  int yesterdayNew() const { return yesterdayNew_.shown(); }
  int yesterdayVisit() const { return yesterdayVisit_.shown(); }
  int fangKeCount() const { return fangKeCount_.shown(); }

 protected:
  // `yesterday` selects the animation with which yesterday's figures count up to their values.
  explicit DeskScreen(RollingNumber::Kind yesterday = RollingNumber::FIGURE);

  // Adds a number with this caption at the left end of the row of numbers. Returns the number's label.
  std::shared_ptr<Label> addFigure(const QString& caption);
  // Shows the numbers that the two functions return, but none below 1. Calls the functions again when a property that
  // they read changes.
  void count(const std::function<int()>& visitors, const std::function<int()>& recommendations);
  void addCheckInRow();
  // `isSimple` leaves out the tax and mortgage calculators.
  void addToolsRow(bool isSimple = false);

  RollingNumbers numbers_{*operateScroller};

 private:
  void addFigures(VGroup& page);
  void addActivities(VGroup& page);
  template <class Value>
  void follow(QProperty<Value>& value, std::function<void(std::type_identity_t<Value>)> show);
  void showTools(bool isSimple);
  void onTool(EventObject& event);

  const std::shared_ptr<NetStateTip> netState_;
  std::shared_ptr<RichBitmapImage> statusSelectImage_;
  std::shared_ptr<HGroup> figures_;
  RollingNumber &yesterdayNew_, &yesterdayVisit_;
  RollingNumber &fangKeCount_ = numbers_.add(RollingNumber::COUNTER),
                &tuiJianCount_ = numbers_.add(RollingNumber::COUNTER);
  QProperty<int> visitorCount_, recommendationCount_;
  std::vector<QPropertyNotifier> following_;
};

}  // namespace velmora
