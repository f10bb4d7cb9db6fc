#pragma once

#include <QtCore/QProperty>

#include "model/VipBrokerData.h"
#include "screens/Pressable.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"

namespace velmora {

// A row of the desk that opens something, with an icon, a name, a remark and an arrow.
class OperateGroup : public Pressable<Group> {
 public:
  static constexpr double HEIGHT = 130;  // the minimum: a long remark makes the row higher

  OperateGroup(const QString& sign, const QString& title);

  // Shows a remark with markup below the name; an empty text hides it.
  void setRemark(const QString& html);

 protected:
  void drawBackground(double width, double height) override;

 private:
  std::shared_ptr<Label> remarkLabel_;
};

// The row that opens the screen on which the merchant checks in at communities (housing estates). Its remark tells how
// many days in a row the merchant has checked in.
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

// The row for the merchant's posts. When it is tapped, it sends ClassifyBtnEvent::ITEM_CLICK_ROW, which carries `data`.
class OperateGroupTZ : public OperateGroup {
 public:
  OperateGroupTZ();

  std::shared_ptr<VipBrokerData> data;

 private:
  void onTap(EventObject&);
};

// The row for the board of cars that are urgently wanted or for sale. It is marked as new until the user has opened it
// once.
class JJOperateGroup : public OperateGroup {
 public:
  static constexpr char OPENED_KEY[] = "JJItemNewIcon";

  JJOperateGroup();

  const std::shared_ptr<RichBitmapImage> newIconImage;
};

}  // namespace velmora
