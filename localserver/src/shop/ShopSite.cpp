/*
 * Ties the pages of a shop to the web server and to the clock of the demo. Each page added here
 * passes through WebServices, which checks the login before the data is computed and wrapped as a
 * successful answer. The timers share one parent object and look up the shop's presence at each
 * tick.
 */
#include "localserver/shop/ShopSite.h"

namespace localserver {

ShopSite::ShopSite(World& world) : shop(world.get<People>().findAccount("shenghuo")->uid), world_(world) {
  world.get<ChatServer>();  // create it now, so that it is destroyed after this object, whose timers use it
}

void ShopSite::on(const QString& operation, std::function<QJsonValue(quint64, const HttpRequest&)> answer) {
  WebServices& web = world_.get<WebServices>();
  web.http.on("/yellowpage/" + operation, web.loggedIn([answer](const HttpRequest& request) {
    return answered(answer(request.value("uid").toULongLong(), request));
  }));
}

void ShopSite::every(std::chrono::seconds pause, std::function<void()> happen) {
  if (!world_.options.lively) return;
  auto* const timer = new QTimer(&life_);
  // A tick while the shop is offline is dropped, not made up for later.
  timer->callOnTimeout([this, happen] {
    if (world_.get<ChatServer>().friends.isOnline(shop)) happen();
  });
  timer->start(pause);
}

QString ShopSite::customer(int number) {
  static const QStringList names{"景田的陈小姐",
                                 "阿May",
                                 "梅林老周",
                                 "豆豆妈",
                                 "kevin_sz",
                                 "香蜜湖林太",
                                 "爱干净的猫",
                                 "小何同学",
                                 "黄先生",
                                 "莲花山下",
                                 "一只住在八卦岭的上班族"};
  // Needs a number of at least 0. With 11 names, 12 gives the second one.
  return names[number % names.size()];
}

QString ShopSite::service(int number) {
  static const QStringList titles{
      "日常保洁 三小时",   "新房开荒保洁 89平米", "油烟机深度清洗",  "全屋擦玻璃 含阳台和飘窗 高层外窗另议",
      "挂式空调清洗 两台", "退租保洁 一房一厅",   "布艺沙发清洗除螨"};
  return titles[number % titles.size()];
}

}  // namespace localserver
