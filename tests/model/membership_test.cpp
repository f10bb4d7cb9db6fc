/*
 * Feeds lists of memberships to VipUserInfo and checks what is derived from them: menu rows,
 * broker flags, the end date shown, the trade that wins, and lookups by category or product.
 * getVipType also writes to the shared CarWorkbenchData and WorkBenchData instances, so the checks
 * on those two depend on the call just before them. The WorkBenchData tests build their own desk
 * and so do not see that shared state. The remaining tests cover the unit behind a price and a
 * bound sum of unread counts.
 */
#include <gtest/gtest.h>

#include "model/BaseIdentityChoose.h"
#include "model/CarWorkbenchData.h"
#include "model/UnReadNews.h"
#include "model/VipUserInfo.h"
#include "model/WorkBenchData.h"

namespace velmora {
namespace {

// The fourth value, {7}, is the list of city ids. Type and product are fixed, so a test that needs
// another trade builds its VipInfo itself.
VipInfo membership(std::vector<CateInfo> categories, int endTime = 100, const QString& area = "朝阳") {
  return {endTime, area, std::move(categories), {7}, QRNType::QRN_OTHER, QrnFatherType::QRN_FATHER_TYPE_FANGCHAN};
}

TEST(VipUserInfoTest, GivesEveryCategoryItsRow) {
  // Each row is written as vid, title and showName with spaces between, so a leading space means
  // an empty vid. Categories 8 and 10 share the one row "8|10", which takes the title of whichever
  // is listed first: 合租 in the first case, 整租 in the fourth. Category 29 has no row of its own:
  // alone it gives the row 我的信息, beside a known category the row 其他. Either way it clears the
  // house flag, while an empty category list leaves that flag set.
  const struct {
    std::vector<CateInfo> categories;
    QString rows;
    bool houseOnly;
  } cases[] = {
      {{{10, "合租"}, {8, "整租"}, {12, "二手房"}}, "8|10 合租 租房管理, 12 二手房 二手房管理", true},
      {{{13, "写字楼"}}, "13 写字楼 写字楼", true},
      {{{29, "二手车"}}, " 我的信息 信息管理", false},
      {{{8, "整租"}, {29, "二手车"}}, "8|10 整租 租房管理,  其他 其他", false},
      {{}, " 我的信息 信息管理", true},
  };
  // One object serves all cases, so rows left over from the case before would show up in the
  // joined text.
  VipUserInfo vip;
  for (const auto& [categories, rows, houseOnly] : cases) {
    vip.setUserServerInfo({membership(categories)});
    QStringList shown;
    for (const auto& row : vip.userServerPostInfo.toVector())
      shown.append(row->vid + " " + row->title + " " + row->showName);
    EXPECT_EQ(shown.join(", "), rows);
    EXPECT_EQ(vip.isHouseVipBroker, houseOnly);
    EXPECT_TRUE(vip.isVipBroker);
  }
  // A login without memberships has to clear both the rows and the flag that the last case set.
  vip.setUserServerInfo({});
  EXPECT_TRUE(vip.userServerPostInfo.empty());
  EXPECT_FALSE(vip.isVipBroker);
}

TEST(VipUserInfoTest, TakesTheLastEndOfThisLoginOnly) {
  VipUserInfo vip;
  // The later end is listed first, so taking the last entry would give 300. The area has to come
  // from the same entry as the end.
  vip.setUserServerInfo({membership({}, 900, "海淀"), membership({}, 300)});
  EXPECT_EQ(vip.userServerTime, 900);
  EXPECT_EQ(vip.userServerBusiness, "海淀");
  // 500 is earlier than the 900 of the list before; a maximum carried over between calls would
  // still show 900 and 海淀.
  vip.setUserServerInfo({membership({}, 500)});
  EXPECT_EQ(vip.userServerTime, 500);
  EXPECT_EQ(vip.userServerBusiness, "朝阳");
}

TEST(VipUserInfoTest, PrefersRealEstateToLifeServicesToCars) {
  const auto trade = [](int type, int product = 0) { return VipInfo{0, {}, {{29, ""}}, {4}, product, type}; };
  const auto car = trade(QrnFatherType::QRN_FATHER_TYPE_QICHE, QRNType::QRN_ERSHOUCHE_V20);
  const auto life = trade(QrnFatherType::QRN_FATHER_TYPE_SHENGHUO);
  const auto house = trade(QrnFatherType::QRN_FATHER_TYPE_FANGCHAN);
  VipUserInfo vip;
  // The house entry stands last, so its win comes from the trade and not from the position in the
  // list.
  vip.userServerInfos = {car, life, house};
  EXPECT_EQ(vip.getVipType(), 3);
  // The car entry loses, yet its product still sets the version to 2.0 and its city list sets
  // city_id to 4.
  EXPECT_EQ(CarWorkbenchData::getInstance().vipVervsion, "2.0");
  EXPECT_EQ(CarWorkbenchData::getInstance().city_id, 4);
  vip.userServerInfos = {car, life};
  EXPECT_EQ(vip.getVipType(), 1);
  // A trade outside the three ranked ones gives -99, which is stored in the shared WorkBenchData
  // as well as returned.
  vip.userServerInfos = {trade(QrnFatherType::QRN_FATHER_TYPE_ZHAOPIN)};
  EXPECT_EQ(vip.getVipType(), -99);
  EXPECT_EQ(WorkBenchData::getInstance().vipType, -99);
}

TEST(VipUserInfoTest, FindsCitiesAndCategories) {
  VipUserInfo vip;
  // The fields after the categories are cities, product and type. The first entry has no city, the
  // second has city 0, and the third has city 9 but no categories.
  vip.userServerInfos = {
      {0, {}, {{12, ""}, {8, ""}}, {}, 4, 3}, {0, {}, {{12, ""}}, {0}, 5, 3}, {0, {}, {}, {9}, 5, 3}};
  // City 0 counts as found here, which is why a miss is -1: category 8 occurs only in the entry
  // without a city.
  EXPECT_EQ(vip.getCityByCate(12), 0);
  EXPECT_EQ(vip.getCityByCate(8), -1);
  // Here 0 means no city instead. For product 5 the second entry's 0 is passed over and the third
  // gives 9; product 4 has no city and ends at 0.
  EXPECT_EQ(vip.getUseQRNServersCityId(5), 9);
  EXPECT_EQ(vip.getUseQRNServersCityId(4), 0);
  EXPECT_FALSE(vip.checkSupportUserQRNServers(0));
  // Category 12 occurs in two entries but is listed once, and 8 comes before it although it was
  // given after it.
  EXPECT_EQ(vip.userServerCatesValues(), "8|12");
  EXPECT_EQ(vip.userServerCompany(), "个人");
  vip.isVipBroker = true;
  EXPECT_EQ(vip.userServerCompany(), "独立经纪人");
}

TEST(VipBrokerDataTest, PutsTheUnitBehindAPrice) {
  // The columns are price, vid and expected text. The vid picks the unit, 元 for "8|10" and 万 for
  // "12". Text that is not a number stays without a unit, an empty price counts as 0, and "8"
  // alone matches no row and gives an empty text.
  const char* cases[][3] = {{"3000", "8|10", "3000元"},
                            {"120.5", "12", "120.5万"},
                            {"面议", "12", "面议"},
                            {"", "12", "0万"},
                            {"3000", "8", ""}};
  for (const auto& [price, vid, shown] : cases) EXPECT_EQ(VipBrokerData::getVipPriceByVid(price, vid), shown);
}

TEST(WorkBenchDataTest, AsksForTheMembershipAnew) {
  WorkBenchData desk;
  // The answer follows vipType at each call: 0 on a new desk, then 1 for HOUSE once the type is
  // set, with nothing remembered from the first call.
  EXPECT_EQ(desk.isThisVip(BaseIdentityChooseType::HOUSE), 0);
  desk.vipType = QrnFatherType::QRN_FATHER_TYPE_FANGCHAN;
  EXPECT_EQ(desk.isThisVip(BaseIdentityChooseType::HOUSE), 1);
  EXPECT_EQ(desk.isThisVip(BaseIdentityChooseType::CAR), 0);
  EXPECT_EQ(desk.isThisVip(BaseIdentityChooseType::ZP), 0);
}

TEST(WorkBenchDataTest, ShowsARecommendationUntilTheUserChanges) {
  WorkBenchData desk;
  desk.operateTuiJiangInfo({0, 0, "<c><regionName>海淀</regionName><price>3000元</price></c>", 0});
  EXPECT_EQ(desk.tuijianStr, "海淀 -  3000元");
  // None of these may wipe the recommendation on show. The last one is cut off after a readable
  // price, so a partly parsed document must not be applied either.
  for (const char* broken : {"", "no XML", "<c><price>1"}) desk.operateTuiJiangInfo({0, 0, broken, 0});
  EXPECT_EQ(desk.tuijianStr, "海淀 -  3000元");
  // These give initData something to reset besides the recommendation; without them the last two
  // checks would pass on a fresh desk.
  desk.isZPUser = ZPUserType::ZPUserVIP;
  desk.remaindPushCount_ZF = 12;
  desk.initData();
  EXPECT_EQ(desk.tuijianStr, "");
  EXPECT_EQ(desk.price, "");
  EXPECT_EQ(desk.isThisVip(BaseIdentityChooseType::ZP), 0);
  EXPECT_FALSE(desk.remaindPushCount_ZF.value());
}

TEST(UnReadNewsTest, SumsWhatTheMenuShows) {
  UnReadNews news;
  // The binding records which properties notificationNum reads, so badge follows later changes
  // without being set again. It refers to news, which therefore has to be declared first and
  // outlive it.
  QProperty<int> badge(Qt::makePropertyBinding([&] { return news.notificationNum(); }));
  news.msgNewsNum = 3;
  news.footPrintNewsNum = 2;
  // This count stays out of the sum: 3 + 2 gives 5, not 14.
  news.baseDeskPrintNum = 9;
  EXPECT_EQ(badge, 5);
  // Negative counts are not raised to zero: -4 + 2 gives -2.
  news.msgNewsNum = -4;
  EXPECT_EQ(badge, -2);
}

}  // namespace
}  // namespace velmora
