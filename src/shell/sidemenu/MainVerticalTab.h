#pragma once

#include "model/UserInfo.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"
#include "ui/component/List.h"
#include "ui/component/View.h"

namespace velmora {

// One entry of the side menu.
struct MainVerticalTabVO : Item {
  quint32 index = 0;
  QString imageSource = "";
  QString labelText = "";
  int msgNum = 0;  // unread messages
};

// The side menu: it shows who is logged in, and opens the tabs of the main screen. It lies below the screens. Some of
// them can slide aside to uncover it (View::setCanShowMainMenu()).
class MainVerticalTab : public View {
 public:
  static std::shared_ptr<MainVerticalTab> getInstance();
  // Creates the side menu, and adds it to the stage of ApplicationInfo, below everything else there.
  static std::shared_ptr<MainVerticalTab> create();

  MainVerticalTab();

  // Set how many messages of each kind are unread. The entry "消息" shows the sum.
  void setMessageNum(int count) { setCount(MESSAGES, count); }
  void setSystemNewsNum(int count) { setCount(SYSTEM_NEWS, count); }
  void setFootNum(int count) { setCount(FOOTPRINTS, count); }
  void setRecommendNum(int count) { setCount(RECOMMENDED, count); }
  void setUserRecommendNum(int count) { setCount(USER_RECOMMENDED, count); }
  void setVelmoraTeamNum(int count) { setCount(TEAM, count); }

  void statusImgJudge(int status);
  void setShowName();

  const std::shared_ptr<ListOf<MainVerticalTabVO>> menuListData = std::make_shared<ListOf<MainVerticalTabVO>>();
  std::shared_ptr<UserInfo> userInfo;
  QProperty<bool> isOnline;
  QProperty<QString> showName{""};

 private:
  enum Kind { MESSAGES, SYSTEM_NEWS, FOOTPRINTS, RECOMMENDED, USER_RECOMMENDED, TEAM, KINDS };

  static std::shared_ptr<MainVerticalTab>& instance();
  void setCount(Kind kind, int count);
  void onItem(EventObject& event);

  std::array<int, KINDS> unread_ = {};
  std::shared_ptr<RichBitmapImage> onlineIcon_;
  std::shared_ptr<Label> nameLabel_;
  std::shared_ptr<List> list_;
};

}  // namespace velmora
