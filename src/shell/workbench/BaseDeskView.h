#pragma once

#include "desk/DeskScreen.h"
#include "model/UserInfo.h"

namespace velmora {

// The general desk, which is the first tab of the main screen. Some trades and memberships have another first tab
// instead. Taps on the rows for posts, customers and the urgent board are reported by ClassifyBtnEvent.
class BaseDeskView : public DeskScreen {
 public:
  BaseDeskView();

  // Adds the rows for the merchant's trade, such as the check-in of estate agents. Does nothing if there are rows
  // already.
  void setUserInfo(const std::shared_ptr<UserInfo>& userInfo);
  void setPostCount(const QString& count) { postCount_->setText(count); }

 private:
  template <class Row>
  void addRow(void (BaseDeskView::*onTap)(EventObject&));
  void onBoard(EventObject&);
  void onCustomers(EventObject&);
  void onPosts(EventObject&);

  const std::shared_ptr<Label> postCount_ = addFigure("我的信息");
};

}  // namespace velmora
