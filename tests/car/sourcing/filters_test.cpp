/*
 * Drives the filters above the list of cars by taps and checks which query a choice sends. turn()
 * moves the wheels of an open filter and range() reads them; asked() then gives parameters of the
 * last query, and offered() works out from the server's own offers which ids listed() should
 * return. Confirmed choices are stored for the user, so one test restarts the app and logs in as
 * somebody else to see what comes back.
 */
#include "SourcingStory.h"
#include "car/sourcing/filters/RangeWheels.h"
#include "car/sourcing/list/CollectCarFilterItem.h"
#include "sql/proxy/CustomKeyValueProxy.h"

namespace velmora {
namespace {

class CarFilters : public SourcingStory {
 protected:
  enum Wheel { LEFT, RIGHT };

  // Turns a wheel by this many rows, each with a tap on the row beside the middle one; a negative number turns it up.
  void turn(Wheel which, int rows) {
    SpinnerList& wheel = get<SpinnerList>(a<SpinnerList>().nth(which));
    for (int i = 0; i < std::abs(rows); ++i) {
      // The touch lands one row height below or above the wheel's middle, which moves the wheel by
      // one row; with 0 rows nothing is touched.
      touch(wheel.toStage({wheel.width() / 2, wheel.height() / 2 + (rows > 0 ? 1 : -1) * wheel.rowHeight()}));
      wait(1);
    }
  }
  std::pair<int, int> range() { return {get<RangeWheels>().start(), get<RangeWheels>().end()}; }
};

TEST_F(CarFilters, PricesStayInOrderAndOnlyWhatIsConfirmedCounts) {
  openTab();
  EXPECT_EQ(asked({"pagesize", "isbiz", "order", "price", "age"}), QStringList({"20", "0|1", "adddate", "", ""}));
  // Choosing only a sort order must not set a price limit, neither now nor after a restart: the limit would hide
  // expensive cars.
  tap("更多");
  tap("最近刷新");
  tap("确定");
  EXPECT_EQ(asked({"price", "order"}), QStringList({"", "postdate"}));
  EXPECT_EQ(CustomKeyValueProxy::getInstance().select("moreChooseViewOption"),
            "startPrice=0&endPrice=0&sort=postdate&ability=0|1");

  tap("更多");
  tap("最新发布");
  tap("确定");
  tap("更多");
  tap("50万以上");
  EXPECT_EQ(range(), std::pair(50, 999999));
  tap("商家");
  // Left without 确定, so neither the 50 nor 商家 may survive: the wheels start at 0 again, and isbiz
  // is still 0|1 in the next query.
  back();
  EXPECT_FALSE(get<CollectCarFilterItem>("更多").extend());
  tap("更多");
  EXPECT_EQ(range(), std::pair(0, 999999));
  tap("3-5万");
  turn(LEFT, 3);
  // The start goes from 3 to 6 and pushes the end from 5 to 7, since it has to stay below the end.
  // Turned back by two, the end reaches 5 and pushes the start down to 4.
  EXPECT_EQ(range(), std::pair(6, 7));
  turn(RIGHT, -2);
  EXPECT_EQ(range(), std::pair(4, 5));
  tap("确定");
  EXPECT_EQ(asked({"price", "isbiz"}), QStringList({"4_5", "0|1"}));
  EXPECT_EQ(listed(), offered([](const Offer& car) { return std::abs(car.prices.last().amount - 4.5) <= 0.5; }));
  EXPECT_EQ(reported("collect_car_ability_sellerItem_click").size(), 1);
  EXPECT_THAT(log.lines.filter("弹出内容"), testing::IsEmpty());
}

TEST_F(CarFilters, WhatWasSavedHoldsFromHisNextChoiceOnAndForHimAlone) {
  openTab();
  tap("更多");
  tap("5-10万");
  tap("最近刷新");
  tap("个人");
  tap("确定");
  tap("车龄");
  turn(RIGHT, 2);
  const auto years = range();
  tap("确定");
  EXPECT_EQ(CustomKeyValueProxy::getInstance().select("moreChooseViewOption"),
            "startPrice=5&endPrice=10&sort=postdate&ability=0");

  restart();
  const int before = pages.count();
  openTab();
  const QStringList names{"price", "order", "isbiz", "age"}, all{"", "adddate", "0|1", ""};
  // The first query after a restart leaves out what was saved. The next choice brings back the
  // price, the order and the kind of seller, while the saved age is just preset in its wheels.
  EXPECT_EQ(asked(names), all);
  EXPECT_EQ(pages.count(), before + 1);
  tap("城市");
  tap("成都");
  EXPECT_EQ(asked(names), QStringList({"5_10", "postdate", "0", ""}));
  for (int opening = 0; opening < 2; ++opening) {
    tap("车龄");
    EXPECT_EQ(range(), years);
    turn(LEFT, -1);
    back();
  }

  logIn(demo::OTHER.as(demo::DEALER.trade));
  openTab();
  tap(icon("collectCarViewGuide.png"));
  tap("城市");
  tap("成都");
  EXPECT_EQ(asked(names), all);
}

TEST_F(CarFilters, AnAgeBecomesARangeOfYears) {
  // An unknown key, an empty pair and a pair with two = signs must not keep the two indexes from
  // being read.
  CustomKeyValueProxy::getInstance().insert("caragelimitchooseview_option",
                                            "x=1&startYearIndex=2&a=b=c&&endYearIndex=2");
  openTab();
  tap("车龄");
  EXPECT_EQ(range(), std::pair(2001, 2002));
  turn(LEFT, 2);
  // Unlike the two prices, the two years may be equal: a start of 2003 pulls the end up from 2002,
  // and an end of 2001 pulls the start back down.
  EXPECT_EQ(range(), std::pair(2003, 2003));
  turn(RIGHT, -2);
  EXPECT_EQ(range(), std::pair(2001, 2001));
  turn(LEFT, -2);
  tap("确定");
  EXPECT_EQ(asked({"age"}), QStringList{"1970_2001"});
  see("没有符合条件的车源");

  tap("2001以前");
  tap("3年内");
  const int year = today().year();
  EXPECT_EQ(listed(), offered([=](const Offer& car) { return car.registered.year() >= year - 3; }));
  tap(QString("%1-%2").arg(year - 3).arg(year));
  tap("不限");
  EXPECT_EQ(asked({"age"}), QStringList{QString("%1_%2").arg(year - 100).arg(year)});
  EXPECT_TRUE(shows("不限"));
}

TEST_F(CarFilters, AWholeProvinceOrOneOfItsCities) {
  openTab();
  tap("城市");
  turn(LEFT, 3);
  tap("确定");
  // A whole province is asked for by a list of ids, each followed by a comma; 222, the third of
  // them, is the city that is chosen further down.
  EXPECT_EQ(asked({"local"}), QStringList{"3,4,222,413,"});
  tap("广东");
  turn(LEFT, 1);
  back();
  tap("广东");
  turn(RIGHT, 3);
  tap("确定");
  see("佛山");
  EXPECT_EQ(listed(), offered([](const Offer& car) { return car.city == 222; }));
}

TEST_F(CarFilters, TheLargeCitiesCanBeChosenWhileTheListOfAllKeepsFailing) {
  server["/misc/citylist"].fail();
  openTab();
  tap("城市");
  waitUntil([this] { return hint() == "服务异常，请稍后重试！"; });
  // The hint has to be gone, or see() would find its text instead of the one in the filter.
  wait(3);
  tap("城市");
  see("服务异常，请稍后重试！");
  tap("成都");
  EXPECT_EQ(asked({"local"}), QStringList{"102"});

  server["/misc/citylist"].mend();
  tap("成都");
  EXPECT_FALSE(shows("服务异常"));
  tap("确定");
  see("全国");
}

TEST_F(CarFilters, BrandsAndSeriesAreFetchedOnce) {
  const localserver::Route brands = server["/ershouche/brand"], series = server["/ershouche/chexi"];
  const auto& brand = localserver::CarCatalogue::brands()[1];
  openTab();
  // The second tap on 品牌 comes while the first request is still held and must not send another,
  // which the counts below confirm.
  brands.hold();
  tap("品牌");
  back();
  tap("品牌");
  brands.release();
  tap(brand.name);
  tap(brand.series[2].name);
  EXPECT_EQ(listed(), offered([&](const Offer& car) { return car.series == &brand.series[2]; }));

  tap(Target(brand.series[2].name).nth(0));
  tap("全部品牌");
  EXPECT_EQ(asked({"brand", "chexi"}), QStringList({"", ""}));

  tap("全部");
  tap(brand.name);
  tap("不限车系");
  EXPECT_EQ(listed(), offered([&](const Offer& car) { return car.brand == &brand; }));
  EXPECT_EQ(std::pair(brands.count(), series.count()), std::pair(1, 1));
  const QStringList reports = reported("collect_car_brand_click");
  ASSERT_EQ(reports.size(), 3);
  EXPECT_THAT(QUrl::fromPercentEncoding(reports[1].toUtf8()).toStdString(), testing::HasSubstr("null_全部_null"));
}

TEST_F(CarFilters, ABrandWhoseSeriesFailShowsNoOthersAndCanStillBeChosen) {
  const auto& brands = localserver::CarCatalogue::brands();
  openTab();
  server["/ershouche/brand"].next().fail();
  tap("品牌");
  see("网络异常，请稍后重试！");
  EXPECT_TRUE(shows("全部品牌"));
  tap("返回");
  tap("品牌");
  tap(brands[0].name);
  see(brands[0].series[0].name);
  server["/ershouche/chexi"].next().refuse();
  tap(brands[1].name);
  EXPECT_EQ(hint(), "服务异常，请稍后重试！");
  wait(3);
  EXPECT_FALSE(shows(brands[0].series[0].name));
  const int read = pages.count();
  back();
  EXPECT_EQ(pages.count(), read);
  tap("品牌");
  // Leaving by back() sent no query; the button 返回 does, with the chosen brand and an empty
  // series.
  tap("返回");
  EXPECT_EQ(asked({"brand", "chexi"}), QStringList({QString::number(brands[1].value), ""}));
}

}  // namespace
}  // namespace velmora
