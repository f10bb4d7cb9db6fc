#pragma once

#include "desk/DeskScreen.h"
#include "model/UserInfo.h"

namespace velmora {

// The desk of every merchant whose trade has none of its own. Its own rows tell their taps by ClassifyBtnEvent.
class BaseDeskView : public DeskScreen {
 public:
  BaseDeskView();

  // Builds the rows of the merchant's trade, once.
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
