/*
 * Checks what a row says about a car and how the list loads its pages, including answers that are
 * late, faulty or empty. The tests that load cars prepare the offers or the route of the pages
 * before they open the tab, because opening it sends the first query.
 */
#include "SourcingStory.h"
#include "model/Settings.h"
#include "model/UserInfo.h"

namespace velmora {
namespace {

TEST(CarRow, TellsItsAgeAndWhatIsKnownOfIt) {
  constexpr qint64 MINUTE = 60'000, HOUR = 60 * MINUTE;
  CollectCarListItemVO car;
  car.postdate = QDateTime({2014, 2, 7}, {12, 0}).toMSecsSinceEpoch();
  // After the hours, calendar days count. The car was posted on 7 February at 12:00: 35 hours
  // later it is 23:00 on the 8th, 昨天, and one hour more makes it 前天. 60 hours lead to 0:00 on the
  // 10th, where the date takes over. A clock that is behind gives a negative age, shown as 刚刚.
  const std::pair<qint64, const char*> ages[] = {{-HOUR, "刚刚"},       {30'000, "30秒"},    {59 * MINUTE, "59分钟"},
                                                 {23 * HOUR, "23小时"}, {35 * HOUR, "昨天"}, {36 * HOUR, "前天"},
                                                 {59 * HOUR, "前天"},   {60 * HOUR, "02-07"}};
  for (const auto& [passed, text] : ages) EXPECT_EQ(car.age(*car.postdate + passed), text);

  car.rundistance = "3.5";
  car.shangpainianyue = "2010";
  car.paifangbiaozhun = "国IV";
  EXPECT_EQ(car.facts(), "3.5万公里/2010年/国IV");
  car.rundistance = car.minPrice = "null";
  EXPECT_EQ(car.price(), "");
  EXPECT_EQ(car.facts(), "2010年/国IV");
}

using CarList = SourcingStory;

TEST_F(CarList, ACityThatIsChosenWhileCarsAreOnTheirWayWins) {
  // The answer for all cities arrives last and must not replace the cars of 成都.
  pages.next().hold();
  openTab();
  tap("城市");
  tap("成都");
  wait(3);
  pages.release();
  wait(1);
  EXPECT_EQ(pages.values("local"), QStringList({"", "102"}));
  EXPECT_EQ(listed(), offered([](const Offer& car) { return car.city == 102; }));
  EXPECT_TRUE(shows("成都"));
}

TEST_F(CarList, APageThatFailedIsAskedForAgain) {
  offers.resize(57);
  openTab();
  pages.with("pagenum", "3").next().fail();
  waitUntil([this] { return scrollToEnd(), listed().size() == 57; }, 60);
  scrollToEnd();
  // 57 cars make pages of 20, 20 and 17. Page 3 is asked for twice, and scrolling on after the
  // last car asks for no page 4.
  EXPECT_EQ(pages.values("pagenum"), QStringList({"1", "2", "3", "3"}));
  EXPECT_EQ(listed(), offered([](const Offer&) { return true; }, 57));
}

TEST_F(CarList, ACarWithoutPhotosShowsThatOfNoOther) {
  offers.resize(1);
  offers[0].photos = 1;
  openTab();
  EXPECT_FALSE(shows(icon("defaultPicture.png")));
  // The row has just shown a photo, which must not stay in it after the reload.
  offers[0].photos = 0;
  pull();
  see(icon("defaultPicture.png"));
}

TEST_F(CarList, TakesPictureAndNewPriceAsTheyAreWrittenAndSaysWhenHeIsOffline) {
  pages.next().say(R"({"respCode":0,"respData":{"countTotal":1,"postArray":[
      {"infoid":"1","title":"江-3","pic":"/p1/small/n_1.jpg","zxjgxgsj":"2014-03-05 10:00:00"}]}})");
  openTab();
  see("江-3");
  const auto& car = static_cast<const CollectCarListItemVO&>(*get<Pager>().list->list->items()->item(0));
  EXPECT_EQ(car.pic, Settings::instance().pictureSite + "/p1/small/n_1.jpg");
  EXPECT_TRUE(car.zxjgxgsj);

  const QScopedValueRollback refusesOffline(UserInfo::imLogin, true);
  UserInfo::isOnline = false;
  pull();
  EXPECT_EQ(hint(), "您已掉线，正在重新连接，请稍后再试");
}

TEST_F(CarList, SaysWhyItHasNoCarsAndTriesAgain) {
  pages.silent();
  openTab();
  see("重试", 61);
  pages.mend();
  // Four faults, and at the end an answer that counts as good: a respCode written as text is
  // accepted, and a countTotal of 0 means no cars even though the array holds one.
  const std::function<void(const localserver::Route&)> faults[] = {
      [](const auto& page) { page.refuse(-1, "内部错误"); }, [](const auto& page) { page.garble(); },
      [](const auto& page) { page.say(R"({"respCode":0})"); }, [](const auto& page) { page.fail(); },
      [](const auto& page) { page.say(R"({"respCode":"0","respData":{"countTotal":0,"postArray":[{"infoid":1}]}})"); }};
  for (const auto& next : faults) {
    waitUntil([this] { return hint() == "服务异常，请稍后重试！"; }, 20);
    wait(3);  // until the hint has closed, since it contains "重试", too
    next(pages.next());
    tap("重试");
  }
  see("没有符合条件的车源");
  tap("刷新");
  EXPECT_EQ(listed().size(), 20);
}

// Uses Story directly, because the SetUp() of SourcingStory marks the guide as seen. Going back
// just closes the guide; a tap on it keeps it away after a restart.
TEST_F(Story, TheGuideToTheCarsComesUntilItIsTapped) {
  const Target tab = icon("collectCarTabIconNorm.png"), guide = icon("collectCarViewGuide.png");
  logIn(demo::DEALER);
  tap(tab);
  see(guide);
  back();
  EXPECT_FALSE(shows(guide));
  restart();
  tap(tab);
  tap(guide);
  restart();
  tap(tab);
  wait(1);
  EXPECT_FALSE(shows(guide));
}

}  // namespace
}  // namespace velmora
