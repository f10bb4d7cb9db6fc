#pragma once

#include "desk/OperateGroup.h"
#include "model/UserInfo.h"
#include "runtime/Scroller.h"
#include "runtime/Tween.h"
#include "screens/Screen.h"
#include "ui/component/Button.h"
#include "ui/widgets/MessageDigital.h"
#include "ui/widgets/NetStateTip.h"

namespace velmora {

// The desk of every merchant whose trade has none of its own: who he is, what happened, and where he goes from here.
// Its controller fills it; it tells taps by ClassifyBtnEvent and HouseEvents, and by clicks on its public parts.
class BaseDeskView : public Screen {
 public:
  BaseDeskView();

  // Builds the rows of the merchant's trade, once.
  void setUserInfo(const std::shared_ptr<UserInfo>& userInfo);
  void setUserName(const QString& name) { showNameLabel->setText(name); }
  void setIsOnline(bool online);
  bool isOnline() const { return isOnline_; }
  void setPostCount(const QString& count);
  // Yesterday's new posts and page views.
  void setYesterday(int news, int pageViews);

  const std::shared_ptr<Button> publishBtn;
  const std::shared_ptr<Group> pvLabel, recLabel, chatLabel;  // visitors, recommendations, chats
  const std::shared_ptr<Scroller> operateScroller;
  const std::shared_ptr<VGroup> optionGroup;
  const std::shared_ptr<Label> showNameLabel;

  // What the counters show now.
  int yesterdayNew() const { return counters_[NEWS].shown; }
  int yesterdayVisit() const { return counters_[VISITS].shown; }
  int fangKeCount() const { return counters_[VISITORS].shown; }
  int tuiJianCount() const { return counters_[RECOMMENDATIONS].shown; }

 protected:
  void createChildren() override;

 private:
  enum Which { NEWS, VISITS, VISITORS, RECOMMENDATIONS, COUNTERS };
  struct Counter {
    int shown = 0, value = 0;
    std::function<void(int)> show;
    Tween run;
  };

  void addFigures(VGroup& page);
  void addActivity(VGroup& page);
  void addRows();
  template <class Row>
  void addRow(void (BaseDeskView::*onTap)(EventObject&));
  void setValue(Which which, int value);
  void runUp(Which which, int from);
  void onScroll(EventObject&);

  void onCheckIn(EventObject&);
  void onBoard(EventObject& event);
  void onCustomers(EventObject&);
  void onPosts(EventObject&);
  void onTools(EventObject&);
  void onTool(EventObject& event);

  std::shared_ptr<UserInfo> userInfo_;
  std::shared_ptr<NetStateTip> netState_;
  std::shared_ptr<RichBitmapImage> statusSelectImage_;
  std::shared_ptr<Label> postCount_;
  std::array<Counter, COUNTERS> counters_;
  std::vector<QPropertyNotifier> follow_;
  bool isOnline_ = false;
  double lastValue_ = 0;
  bool isPlaying_ = false, isFirstPull_ = true;
};

}  // namespace velmora
