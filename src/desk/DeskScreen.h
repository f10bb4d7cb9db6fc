#pragma once

#include "desk/OperateGroup.h"
#include "imsocket/sign/SignItems.h"
#include "runtime/Scroller.h"
#include "screens/Screen.h"
#include "ui/component/Button.h"
#include "ui/widgets/NetStateTip.h"
#include "ui/widgets/RollingNumbers.h"

namespace velmora {

// A merchant's desk: who he is, what happened, and below it the rows of his trade. Its DeskController fills it; it
// tells taps by HouseEvents, and by clicks on its public parts.
class DeskScreen : public Screen {
 public:
  void setUserName(const QString& name) { showNameLabel->setText(name); }
  void setIsOnline(bool online);
  bool isOnline() const { return !netState_->visible(); }
  void checkIn(const VilageInfo& community);
  // Yesterday's new posts and page views.
  void setYesterday(int news, int pageViews);

  const std::shared_ptr<Button> publishBtn;
  const std::shared_ptr<Group> pvLabel, recLabel, chatLabel;  // visitors, recommendations, chats
  const std::shared_ptr<Scroller> operateScroller;
  const std::shared_ptr<VGroup> optionGroup;
  const std::shared_ptr<Label> showNameLabel;

  // What the counters show now.
  int yesterdayNew() const { return yesterdayNew_.shown(); }
  int yesterdayVisit() const { return yesterdayVisit_.shown(); }
  int fangKeCount() const { return fangKeCount_.shown(); }

 protected:
  // How yesterday's figures roll.
  explicit DeskScreen(RollingNumber::Kind yesterday = RollingNumber::FIGURE);

  // A figure before those that are there.
  std::shared_ptr<Label> addFigure(const QString& caption);
  // What these functions give.
  void count(const std::function<int()>& visitors, const std::function<int()>& recommendations);
  void addCheckInRow();
  // The simple one lacks the calculators of real estate.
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
