/*
 * Holds the steps that the merchants' roads share. walk() puts a road between login and logout;
 * the other methods tap and type in the app, wait for screens, hints or requests, or act directly
 * at the local server as a customer or the payment service.
 */
#include "Day.h"

#include <QtCore/QUrlQuery>

#include "localserver/chat/ChatServer.h"
#include "localserver/pay/Till.h"
#include "platform/desktop/DeviceFiles.h"
#include "runtime/Clock.h"
#include "runtime/TextField.h"
#include "test_support/StandInWebEngine.h"

namespace velmora {

// The phone's location is in Guomao.
Day::Day() {
  QFile place(DeviceFiles::path("location.json"));
  // The directory must be made first, because QFile does not create missing ones.
  EXPECT_TRUE(QDir().mkpath(QFileInfo(place).path()) && place.open(QIODevice::WriteOnly));
  place.write(R"({"latitude": 39.914, "longitude": 116.4545})");
}

void Day::walk(const Road& road) {
  startLogin(road.merchant);
  (this->*road.walk)();
  backToTheTabs();
  tap("设置");
  scrollTo("退出登录");
  tap("退出登录");
  see("记住密码");
  // After the logout, neither a dialog nor a notification of this merchant may be left.
  EXPECT_EQ(popUp(), QStringList());
  EXPECT_EQ(notifications(), QStringList());
}

void Day::arriveAt(const QString& name, Line line) {
  waitUntil([&] { return screen() == name; }, PATIENCE, line);
  rest();
}

void Day::backToTheTabs() {
  backTo("MainInterface");
}

void Day::backTo(const QString& name) {
  constexpr int DEEPEST = 8;
  // Takes no step if the screen is already right. After eight steps it gives up, and arriveAt()
  // reports the wrong screen.
  for (int steps = 0; steps < DEEPEST && screen() != name; ++steps) back();
  arriveAt(name);
}

void Day::read(const QString& words, Line line) {
  waitUntil([&] { return hint().contains(words); }, PATIENCE, line);
  readHints();
}

void Day::addPhoto(const Target& way) {
  // The random seed makes the photos differ, and the album must hold the new one before it is
  // opened.
  album += photo(320, 240, QRandomGenerator::global()->generate());
  scrollTo(way);
  tap(way);
  tap("从相册选择");
}

double Day::payTheShortfall(const Merchant& merchant) {
  arriveAt("RechargeView");
  // The order is read from the part of the page's address after the marker, as a query with
  // orderId and orderMoney.
  const QUrlQuery order(StandInWebEngine::newest->loaded.last().section("#paramstr@", 1));
  const double yuan = order.queryItemValue("orderMoney").toDouble();
  server.get<localserver::Till>().settle(person(merchant.uid), order.queryItemValue("orderId"), yuan);
  return yuan;
}

void Day::write(quint64 customer, const QString& words) {
  type(a<TextField>(), own(words));
  tap("发送");
  waitUntil([&] { return !sentTo(customer).filter(words).isEmpty(); });
  see(words);
}

void Day::hear(quint64 customer, const Merchant& merchant, const QString& words) {
  server.get<localserver::ChatServer>().customers.say(customer, merchant.uid, own(words));
  rest();
  scrollTo(words);
}

QStringList Day::sentTo(quint64 customer) {
  const auto bodies = [&](const char* call) {
    return server[call].with("to_uid", QString::number(customer)).values("msg_data");
  };
  // Messages sent by msg.send come first, whatever the order in time.
  return bodies("msg.send") + bodies("msg.send_tmp");
}

}  // namespace velmora
