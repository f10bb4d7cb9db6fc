#include "Merchant.h"
#include "imsocket/code/ICode.h"
#include "imsocket/ershouche/IErShouChe.h"
#include "imsocket/hire/IHire.h"
#include "imsocket/life/ILife.h"
#include "imsocket/mis/IMis.h"
#include "imsocket/orders/IOrders.h"
#include "imsocket/resume/IResume.h"
#include "imsocket/sign/ISign.h"
#include "imsocket/statis/Istatis.h"
#include "imsocket/vip/IVip.h"
#include "localserver/people/People.h"
#include "localserver/posts/ClickPromotions.h"

namespace velmora {
namespace {

using Trades = MerchantOnTheLine;

TEST_F(Trades, ABrokerChecksInUntilTheDayIsUsedUp) {
  login("fangchan");
  ISign& sign = IMSocket::sign();
  const auto near = ask(sign.GetNearVilage, {{}, 39.9056, 116.4591}).vilage_infos;
  ASSERT_GT(near.size(), 3);
  EXPECT_EQ(near[0].vilage_name, "建外SOHO");

  EXPECT_EQ(ask(sign.signIn, {{}, near[0].vilage_id}).remain_sign_count, 1u);
  ask(sign.signIn, {{}, near[0].vilage_id}, ConstPBSignRespCodes::PB_RESP_REPEAT_SIGN_IN);
  ask(sign.signIn, {{}, 50123});
  ask(sign.signIn, {{}, 50124}, ConstPBSignRespCodes::PB_RESP_SIGN_IN_COUNT_EXCEED);

  EXPECT_THAT(ask(sign.getState).signed_vilage_id, testing::ElementsAre(50121, 50122, 50123));
  EXPECT_EQ(ask(sign.GetLastVilage).vilage_info.value(0).vilage_name, "光华里");
  EXPECT_EQ(ask(sign.GetSignHistory, {{}, 3, 20}).sign_infos.size(), 6);
  const auto ranks = ask(sign.GetVilageRank, {{}, 50121});
  EXPECT_EQ(ranks.rank_infos.value(ranks.self_rank - 1).name, "陈丽华");
}

TEST_F(Trades, AMarkedListingShowsInItsListAndCount) {
  login("fangchan");
  IVip& vip = IMSocket::vip();
  const auto stock = ask(vip.getFangchanPostlist, {{}, 1, "100301", 0, {8, 10}, 1, 20}).postList;
  ASSERT_EQ(stock.size(), 20);
  EXPECT_EQ(QStringList({stock[0].village, stock[0].area, stock[0].houseType, stock[0].price}).join(' '),
            "富力城 朝阳 两居室 6800");

  const int marked = ask(vip.getFangChanPostTypeCount, {{}, 4}).count;
  const auto operate = [&](int operation, const char* password) {
    return ask(vip.operatorFangchanPost, {{}, stock[0].postid, 4, operation, 1, 8, "fangchan", password}).error_code;
  };
  EXPECT_NE(operate(FangChanPostOpType::OP_SET, "wrong"), 0);
  EXPECT_EQ(operate(FangChanPostOpType::OP_SET, "velmora123"), 0);
  EXPECT_EQ(operate(FangChanPostOpType::OP_REFRESH, "velmora123"), 0);
  EXPECT_EQ(ask(vip.getFangChanPostTypeCount, {{}, 4}).count, marked + 1);
  EXPECT_EQ(ask(vip.getFangChanPostTypeCount, {{}, 4, 1, 12}).count, 0);
  EXPECT_EQ(ask(vip.getFangchanPostlist, {{}, 0, {}, 4, {8}, 1, 20}).postList.size(), marked + 1);
  const auto detail = ask(vip.getFangChanPostInfo, {{}, {stock[0].postid}, true}).post_infos.value(0);
  EXPECT_TRUE(detail.real_hourse);
  EXPECT_EQ(detail.new_refresh_count.value(0).refresh_count, 1);

  EXPECT_EQ(ask(vip.getPostlist, {{}, {}, 2, 100, {1, 3}}).postList.size(), 18);
  const CrmPostInfo offered = ask(vip.getCrmPostList, {{}, 3, 1, 1}).post_list.value(0);
  EXPECT_EQ(offered.url, stock[0].postUrl);
  EXPECT_LT(ask(vip.getShortUrl, {{}, offered.url}).short_url.size(), offered.url.size());
}

TEST_F(Trades, FormsGetTheirPlacesFieldsAndContact) {
  login("ershouche");
  IVip& vip = IMSocket::vip();
  EXPECT_EQ(ask(vip.getDisplocal, {{}, 1, 1}).disp_locals.value(0).displocal_name, "朝阳");
  EXPECT_EQ(ask(vip.getDisplocal, {{}, 1, 2}).disp_locals.value(0).displocal_name, "北京");
  EXPECT_EQ(ask(vip.getNearDicByLatAndLon, {{}, 39.8965, 116.4575, 3000}).dict_infos.size(), 1);
  const auto fields = ask(vip.getUnitParam, {{}, 8}).unitParams;
  EXPECT_EQ(fields.value(0).unitParameterRegexs.value(0).errorText, "租金请填写2至6位整数");
  EXPECT_EQ(fields.value(1).isNull, 1);
  const auto series = ask(vip.getSubordinateParamValue, {{}, 5866, "白鹭"}).unit_params.value(0);
  EXPECT_EQ(series.paraControlValuess.value(1).text, "烟汀");
  EXPECT_EQ(ask(vip.getVipUserInfo).phone, "13800001003");
  EXPECT_EQ(ask(vip.getInfo).company, "天河诚信车行");
  int visits = 0, added = 0;
  const QDate yesterday = QDate::currentDate().addDays(-1);
  for (const auto& car : ask(IMSocket::ershouche().getChePostList, {{}, 1, 9, 1, 1000}).post_info) {
    visits += int(car.visit_count);
    added += QDateTime::fromSecsSinceEpoch(car.add_time).date() == yesterday;
  }
  EXPECT_GT(visits * added, 0);
  EXPECT_EQ(ask(vip.getIssueInfo).yesterdayVisitCount, visits);
  EXPECT_EQ(ask(vip.getIssueInfo).yesterdayAddCount, added);
  world.get<localserver::People>().find(quint64(9268000000000003))->counts.set_remind_count(11);
  EXPECT_EQ(ask(vip.getRecommendCount).remind_count, 11);
}

TEST_F(Trades, ADealerPaysOnceHisFreeRefreshesAreGone) {
  login("ershouche");
  IErShouChe& cars = IMSocket::ershouche();
  IVip& vip = IMSocket::vip();
  const ErShouChePostInfo car = ask(cars.getChePostList, {{}, 1, 9, 1, 20}).post_info.value(0);
  EXPECT_EQ(car.rundistance + car.price, "4.2万公里8.6万元");
  EXPECT_EQ(ask(cars.getFreePublishCount).count, 3u);

  const double balance = ask(vip.getAccountBalance, {{}, {1, 2}}).balance;
  const auto free = ask(vip.getFreeRefreshCountReq, {{}, car.postid});
  const int added = ask(vip.getIssueInfo).yesterdayAddCount;
  for (quint32 times = 0; times <= free.remain_count; ++times)
    EXPECT_TRUE(ask(cars.postOperator, {{}, car.postid, 9, 1}).data.contains("succ"));
  EXPECT_EQ(ask(vip.getAccountBalance, {{}, {1, 2}}).balance, balance - free.cost);
  EXPECT_EQ(ask(vip.getIssueInfo).yesterdayAddCount, added) << "it is no younger";

  ask(cars.postOperator, {{}, car.postid, 9, 2, 3});
  EXPECT_TRUE(ask(cars.getChePostList, {{}, 3, 9, 1, 20}).post_info.value(0).is_push);
  EXPECT_EQ(ask(vip.getPushRemainCount).remain_count, 7u);
  QList<quint32> counts;
  for (const PostCount& list : ask(cars.getChePostCount, {{}, 9, {1, 2, 3, 4}}).post_count) counts.append(list.count);
  EXPECT_THAT(counts, testing::ElementsAre(74, 13, 3, 3));
}

TEST_F(Trades, APromotionIsMadeChangedPausedAndDeleted) {
  login("ershouche");
  IVip& vip = IMSocket::vip();
  const QString car = demo::HATCHBACK;
  const QList<CpcCityInfo> one = {{3, {}, 100}}, two = {{3, {}, 100}, {4, {}, 100}};
  const auto entry = [&] { return ask(vip.getCpcEntry, {{}, car}); };
  EXPECT_EQ(entry().subscribe_id, 0);
  EXPECT_GT(ask(vip.getCpcEntryByCity, {{}, car, two}).reference_price, entry().reference_price);
  EXPECT_EQ(ask(vip.submitToCpc, {{}, car, 1, 1000, one}, 500500).resp_data, "出价不能低于0.3元");
  ask(vip.submitToCpc, {{}, car, 50, 1000, one});

  const int id = entry().subscribe_id;
  ask(vip.updateCpcInfo, {{}, id, 60, 2000, two});
  ask(vip.updateCpcBid, {{}, id, 70});
  ask(vip.updateCpcBudget, {{}, id, 3000});
  ask(vip.updateCpcCity, {{}, id, {two[1]}});
  ask(vip.stopCpc, {{{}, id}});
  const GetCpcEntryResp paused = entry();
  EXPECT_EQ(std::tuple(paused.bid, paused.budget, paused.subscribe_state), std::tuple(70, 3000, 1));
  EXPECT_EQ(paused.city_info_list.value(0).displocal_name, "深圳");

  world.get<localserver::ClickPromotions>().asksForCode = true;
  const auto smsCode = [&] { return QString::fromStdString(world.get<localserver::SmsCodes>().sentTo(13800001003)); };
  ask(vip.beginCpc, {{{}, id}}, 400007);
  ask(vip.beginCpc, {{{}, id, smsCode()}});
  EXPECT_EQ(entry().subscribe_state, 0);
  ask(vip.getSecurityCode, {{}, ESecurityCodeBizType::CPC_SECURITY});
  ask(vip.deleteCpc, {{}, id, paused.creative_id, smsCode()});
  EXPECT_EQ(entry().subscribe_id, 0);
}

TEST_F(Trades, AnOrderThatIsNotKnownIsRefused) {
  login("fangchan");
  ask(IMSocket::orders().getOrderReq, {{}, "0"}, 400000);
  ask(IMSocket::orders().rushOrderReq, {{}, "0"}, 400000);
}

TEST_F(Trades, TheSmallServicesAnswer) {
  login("zhaopin");
  const auto searches = ask(IMSocket::resume().getCondition).resumeConditionData;
  ask(IMSocket::resume().delCondition, {{}, {searches.value(0).infoId}});
  EXPECT_EQ(ask(IMSocket::resume().getCondition).resumeConditionData.value(0).position, "厨师长");
  EXPECT_EQ(ask(IMSocket::hire().getResumeFree).currentDay, 3u);
  EXPECT_FALSE(ask(IMSocket::hire().getResumeFreeCount).isOpen);

  ask(IMSocket::code().genSmsCode, {{}, "13800001002"});
  const QString code = QString::fromStdString(world.get<localserver::SmsCodes>().sentTo(13800001002));
  ask(IMSocket::code().checkSmsCode, {{}, code, "13800001002"});
  ask(IMSocket::code().checkSmsCode, {{}, code, "13800001002"}, 400004);
  ask(IMSocket::mis().complain, {{}, {}, demo::LIN, 1, 2});

  Istatis& statis = IMSocket::statis();
  EXPECT_GT(ask(statis.queryStatis).ask, 0u);
  EXPECT_TRUE(ask(statis.queryStatisVelmora).data.contains("datetime"));
  quint32 earned = ask(statis.queryInviteDataReq).money;
  for (const InvitedInfoValue& invited : ask(statis.invitedListReq, {{}, "0", 100}).info) earned += invited.money;
  EXPECT_EQ(ask(statis.queryRechangeSumReq).sum, earned);

  ILife& life = IMSocket::life();
  EXPECT_EQ(ask(life.getInfo).is_life_service, 2);
  ask(life.apply, {{}, {168, 7, {}, "id.jpg"}, {.shop_name = "安心家政", .cell_phone_number = "013800001004"}});
  ask(life.setInfo, {{}, {{6, "梅林路8号"}}});
  const LifeGetInfoResp shop = ask(life.getInfo);
  EXPECT_EQ(QStringList({shop.shop_name, shop.cell_phone_number, shop.address, shop.id_pic}).join(' '),
            "安心家政 13800001004 梅林路8号 id.jpg");
  EXPECT_EQ(ask(life.check, {{}, 168, 7}).result, 1);
  EXPECT_FALSE(ask(life.statis).timestamp_today.isNull());
}

}  // namespace
}  // namespace velmora
