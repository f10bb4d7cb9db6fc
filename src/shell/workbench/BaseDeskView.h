#pragma once

#include "desk/OperateGroup.h"
#include "model/UserInfo.h"
#include "runtime/Scroller.h"
#include "screens/Screen.h"
#include "ui/component/Button.h"
#include "ui/widgets/MessageDigital.h"
#include "ui/widgets/NetStateTip.h"
#include "ui/widgets/RollingNumbers.h"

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
  int yesterdayNew() const { return news_.shown(); }
  int yesterdayVisit() const { return visits_.shown(); }
  int fangKeCount() const { return visitors_.shown(); }
  int tuiJianCount() const { return recommendations_.shown(); }

 protected:
  void createChildren() override;

 private:
  void addFigures(VGroup& page);
  void addActivity(VGroup& page);
  void addRows();
  template <class Row>
  void addRow(void (BaseDeskView::*onTap)(EventObject&));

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
  RollingNumbers numbers_{*operateScroller};
  RollingNumber &news_ = numbers_.add(RollingNumber::FIGURE), &visits_ = numbers_.add(RollingNumber::FIGURE);
  RollingNumber &visitors_ = numbers_.add(RollingNumber::COUNTER),
                &recommendations_ = numbers_.add(RollingNumber::COUNTER);
  std::vector<QPropertyNotifier> follow_;
  bool isOnline_ = false;
};

}  // namespace velmora
