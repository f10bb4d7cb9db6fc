#pragma once

#include <QtCore/QProperty>

#include "model/VipBrokerData.h"
#include "screens/Pressable.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"

namespace velmora {

// A row of a desk that opens something: a sign, its name, and an arrow. It is darker while it is pressed. The desk
// listens to its taps.
class OperateGroup : public Pressable<Group> {
 public:
  static constexpr double HEIGHT = 130;  // more, if a long remark needs it

  OperateGroup(const QString& sign, const QString& title);

  // The remark below the name, marked up.
  void setRemark(const QString& html);

 protected:
  void drawBackground(double width, double height) override;

 private:
  std::shared_ptr<Label> remarkLabel_;
};

// Check-in at communities, with how it goes.
class HouseOperateGroupBroker : public OperateGroup {
 public:
  HouseOperateGroupBroker();

 private:
  QPropertyNotifier follow_;
};

class HouseOperateGroupTools : public OperateGroup {
 public:
  HouseOperateGroupTools() : OperateGroup("resource3_0/desk/tools.png", "常用工具") {}
};

class MyCustomerOperateGroup : public OperateGroup {
 public:
  MyCustomerOperateGroup() : OperateGroup("resource3_0/desk/customer.png", "我的客户") {}
};

// The merchant's posts. A tap also sends ClassifyBtnEvent::ITEM_CLICK_ROW with the data.
class OperateGroupTZ : public OperateGroup {
 public:
  OperateGroupTZ();

  std::shared_ptr<VipBrokerData> data;

 private:
  void onTap(EventObject&);
};

// The board of cars that are urgently wanted or for sale. It is marked as new until the user has opened it once.
class JJOperateGroup : public OperateGroup {
 public:
  static constexpr char OPENED_KEY[] = "JJItemNewIcon";

  JJOperateGroup();

  const std::shared_ptr<RichBitmapImage> newIconImage;
};

}  // namespace velmora
