#include "Day.h"
#include "localserver/shop/Appointments.h"
#include "localserver/shop/ShopComments.h"

namespace velmora {

void Day::shopsRoad() {
  constexpr quint64 SHOP = demo::SHOP.uid, CUSTOMER = demo::LUO;
  see("我的预约");

  // A customer books an appointment, and the shop's owner confirms it.
  localserver::Appointments& appointments = server.get<localserver::Appointments>();
  const QString phone = customersPhones.emplace_back(own(appointments.book(SHOP).phone));
  pull();
  tap(Target("确认").near(phone));
  read("确认成功");
  EXPECT_FALSE(shows(phone));
  tap("我的预约");
  see(phone);
  EXPECT_EQ(appointments.of(SHOP).first().state, localserver::Appointments::DONE);
  back();

  // A customer writes a comment, and the owner answers.
  const QString comment = own("油烟机洗得像新的一样"), answer = own("谢谢您，下次给您打九折");
  server.get<localserver::ShopComments>().receive(SHOP, 5, comment);
  scrollTo("我的评价");
  tap("我的评价");
  tap(comment);
  type("回复这位顾客", answer);
  tap("提交");
  backToTheTabs();
  tap("我的评价");
  tap(comment);
  see(answer);
  backToTheTabs();

  // The owner refreshes a post, which moves to the top.
  tap("管理");
  tap("[搬家]景田");
  tap("刷新");
  read("成功");
  EXPECT_TRUE(person(SHOP).posts.first().text.startsWith("景田"));

  // A customer sends a message, and the owner answers.
  tap("消息");
  hear(CUSTOMER, demo::SHOP, "下周六还能再约一次吗？");
  tap("下周六还能再约一次吗？");
  write(CUSTOMER, "可以，还是上次那位阿姨");
}

}  // namespace velmora
