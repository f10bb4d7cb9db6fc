/*
 * Tests bidding for a place in a zone, from the typed amount to the price that the server
 * receives. The helpers read the broker's bids through the service, open the stage for one of them
 * and submit amounts. The tests then compare hints, the field and the prices sent. Many of them
 * hold, drop or falsify single answers of the server, because a bid whose answer is missing may
 * still have counted. An amount is a raise: it is added to the broker's own price, and the sum is
 * sent.
 */
#include "contacts/ContactEvents.h"
#include "driver/Story.h"
#include "house/ListingEvents.h"
#include "house/bidding/AuctionStageView.h"
#include "house/listings/HousePostLstData.h"
#include "localserver/house/Auctions.h"
#include "model/Friend.h"
#include "model/VipBrokerData.h"
#include "ui/component/TextInput.h"

namespace velmora {
namespace {

// The broker's first rental holds the third place in one bidding zone with 12 yuan, and has no bid in another one yet.
class Bidding : public Story {
 protected:
  // The values are positions in the list of bids, so their order has to match the server's list.
  enum Zone { WITH_A_PLACE, WITHOUT };

  void SetUp() override { logIn(demo::BROKER); }
  EstateAuctionService& service() {
    return *Framework::getInstance().bean<EstateAuctionService>("estateAuctionService");
  }
  // Turns the callback into a return value. The callback writes to a local variable, so the wait
  // has to outlast the time after which the service gives up on a silent server.
  Outcome<Bids> allBids() {
    std::optional<Outcome<Bids>> bids;
    service().userAllAuctionsListRequest("8", [&](const Outcome<Bids>& answer) { bids = answer; });
    waitUntil([&] { return bids.has_value(); }, 35);
    return *bids;
  }
  // Reads the bids anew each time, so the stage starts from what the server knows now, and returns
  // when the stage is on the screen.
  void open(Zone zone) {
    const auto rent = std::make_shared<VipBrokerData>();
    rent->vid = VipBrokerData::CLASSIFY_ZF;
    Framework::getInstance().broadcast(IMEvent::SHOW_ESTATE_AUCTION_STAGE_VIEW, allBids()->at(zone), rent);
    waitUntil([this] { return screen() == "AuctionStageView"; });
  }
  // Replaces the text of the field and does not wait for an answer, so a test can look at the time
  // in between.
  void offer(const QString& amount) {
    type(a<TextInput>(), amount);
    tap("提交");
  }
  QString field() { return get<TextInput>().text(); }
  // The prices of all bids sent so far, in order, including those that were refused or never
  // answered.
  QStringList prices() { return server["/dobid"].values("price"); }
};

TEST_F(Bidding, NothingIsSentWhileTheOwnPriceIsBeingRead) {
  open(WITH_A_PLACE);
  see("加价");
  EXPECT_EQ(field(), "12+");
  server["/bidrank"].next().hold();
  tap("刷新");
  offer("5");
  EXPECT_EQ(hint(), "努力刷新中>﹏<");
  server["/bidrank"].release();
  EXPECT_EQ(field(), "5");  // the typed amount stays, since the broker's own price is still the same
  // The raise of 5 is added to the own price of 12, so 17 is sent.
  tap("提交");
  EXPECT_EQ(hint(), "出价成功，当前第2名");
  see("余额195元");
  EXPECT_EQ(field(), "17+");
  // The prefilled form with a plus means the same as a bare raise: 17 + 2.5 gives 19.5. The two
  // prices below also prove that the tap during the refresh sent nothing.
  offer("17+2.5");
  EXPECT_EQ(prices(), QStringList({"17", "19.5"}));
  const localserver::Call ranking = server["/bidrank"].last(), bid = server["/dobid"].last();
  EXPECT_EQ(QStringList({ranking.value("dcid"), ranking.value("lid"), bid.value("dcid"), bid.value("type")}),
            QStringList({"8", "1196", "8", "0"}));
}

TEST_F(Bidding, AnEmptyFieldOffersTheOwnPriceAndWhatIsNoNumberNothing) {
  open(WITH_A_PLACE);
  // In turn: no raise after the plus, a first part that is not the own price of 12, two raises,
  // and no number at all.
  for (const char* amount : {"12+", "11+5", "12+5+5", "1..1"}) {
    offer(amount);
    EXPECT_EQ(hint(), "请输入金额") << amount;
  }
  EXPECT_EQ(prices(), QStringList());
  offer("");
  back();
  open(WITHOUT);
  see("出价");
  // Without a raise the own price itself is sent: 12 in the first zone, and 0 here, where there is
  // no bid yet.
  offer("");
  EXPECT_EQ(prices(), QStringList({"12", "0"}));
}

TEST_F(Bidding, NoAmountOutlastsItsMeaningAndNoneIsOfferedTwice) {
  open(WITHOUT);
  see("出价");
  offer("99");
  EXPECT_EQ(hint(), "竞价金额不能超过第一名5元");
  waitUntil([this] { return shows("提交"); });
  EXPECT_EQ(field(), "");

  server["/dobid"].next().hold();
  offer("7");
  see("出价还没有收到回复", 16);
  // Clears the hints read so far, so that the check for an empty hint further down is not upset by
  // an old one.
  readHints();
  see("加价");
  EXPECT_EQ(field(), "7+");
  // The first bid of 7 yuan has arrived, although its answer is missing. The second one would be added to it, so the
  // question names the sum.
  offer("7");
  EXPECT_TRUE(alert().endsWith("没有收到回复，可能已经成功。确定仍要出价（共14元）吗？"));
  tap("取消");
  server["/dobid"].release();
  see("出价成功");
  waitUntil([this] { return field() == "7+" && hint().isEmpty(); });
  offer("7+2");
  see("出价成功");
  // The 99 was sent and refused. The second 7 is missing, since the question was answered with no,
  // and the last price is 7 + 2.
  EXPECT_EQ(prices(), QStringList({"99", "7", "9"}));
}

TEST_F(Bidding, ABidThatTheStageShowsIsRaisedThoughItsAnswerIsStillOut) {
  open(WITHOUT);
  see("出价");
  // This answer is never released, so the stage can learn of the bid only by the refresh.
  server["/dobid"].next().hold();
  offer("7");
  see("出价还没有收到回复", 16);
  tap("刷新");
  see("加价");
  offer("7+2");
  tap("确定");  // the app asks before it bids again, as the first bid may have succeeded
  see("出价成功");
  EXPECT_EQ(prices(), QStringList({"7", "9"}));
}

TEST_F(Bidding, ABidThatIsLostIsOfferedAgainForTheSumThatHeReads) {
  open(WITHOUT);
  see("出价");
  // Unlike a held bid, this one does not count at the server. The own price stays 0, and the
  // question names 0 + 7 = 7, not 14.
  server["/dobid"].next().silent();
  offer("7");
  see("出价还没有收到回复", 16);
  offer("7");
  EXPECT_TRUE(alert().endsWith("确定仍要出价（共7元）吗？"));
  tap("确定");
  see("出价成功");
  EXPECT_EQ(prices(), QStringList({"7", "7"}));
}

TEST_F(Bidding, ARaiseIsNotAddedToThePriceOfYesterday) {
  open(WITH_A_PLACE);
  see("12元");
  const localserver::Person& broker = *server.get<localserver::People>().find(demo::BROKER.uid);
  // Takes the bid away at the server while the stage still shows 12 yuan. The 12 + 2 typed next
  // must not be sent as 14; after the reload, 2 is a first bid of 2.
  server.get<localserver::Auctions>().bidsOf(broker)[0].fen = 0;
  offer("12+2");
  see("您的出价已有变化，请重新出价");
  see("出价");
  EXPECT_EQ(field(), "");
  offer("2");
  EXPECT_EQ(prices(), QStringList("2"));
}

TEST_F(Bidding, ABidThatIsAcceptedWithoutAWordIsNoFailure) {
  open(WITH_A_PLACE);
  server["/dobid"].next().say(R"({"code":0})");
  offer("5");
  EXPECT_EQ(hint(), "出价已提交");
}

TEST_F(Bidding, ABidThatAChatCoveredShowsAfterwards) {
  open(WITH_A_PLACE);
  server["/dobid"].next().hold();
  offer("5");
  const auto customer = std::make_shared<Friend>();
  customer->uid = demo::LIN;
  Framework::getInstance().broadcast(IMEvent::SHOW_CHAT_VIEW, customer);
  waitUntil([this] { return screen() == "ChatView"; });
  server["/dobid"].release();
  // The closing quotation mark shows that something is named before the result, as the broker no
  // longer has the stage in view.
  see("”出价成功，当前第2名");
  while (screen() != "AuctionStageView") ASSERT_TRUE(back());
  see("17元");
  EXPECT_EQ(field(), "17+");
}

TEST_F(Bidding, AStageThatLacksAPartIsWaitedFor) {
  // Each load of the stage meets one unusable part: text for the balance, then a price that is no
  // number, then the largest 64-bit value as the end, then an error for the time. With after(n)
  // the first n requests pass, so load n + 1 is hit. The fifth load is whole.
  server["/balance"].next().say(R"({"code":0,"data":"busy"})");
  server["/bidrank"].after(1).next().say(R"({"data":[{"price":"?","isCurrent":true}]})");
  server["/endtime"].after(2).next().say(R"({"data":9223372036854775807})");
  server["/nowtime"].after(3).next().say(R"({"code":-2,"msg":"系统维护中"})");
  open(WITH_A_PLACE);
  for (int parts = 1; parts < 4; ++parts) {
    wait(1);
    see("努力刷新中>﹏<");
    EXPECT_FALSE(shows("提交"));
    tap("刷新");
  }
  wait(1);
  see("努力刷新中>﹏<");
  tap("刷新");
  see("12元");
}

TEST_F(Bidding, CountsDownByTheServersClock) {
  server["/endtime"].next().say(R"({"data":0})");
  // The end minus the server's time is 70,000 ms, so the stage first shows one minute and after 12
  // seconds the 58 seconds awaited below.
  server["/endtime"].after(1).say(R"({"data":1070000})");
  server["/nowtime"].say(R"({"data":1000000})");
  open(WITHOUT);
  see("竞价已结束，明个儿早点来吧");
  offer("15");
  EXPECT_EQ(hint(), "竞价已结束，明个儿早点来吧");
  EXPECT_EQ(prices(), QStringList()) << "it would be paid for another day";
  tap("刷新");
  see("距今日竞价结束还有 1分");
  see("距今日竞价结束还有 58秒", 15);
  Clock::instance().setManualTime(Clock::instance().now() + 60'000);  // the phone has slept for a minute
  see("竞价已结束，明个儿早点来吧", 2);
  wait(31);
  // Only the largest unit is shown, rounded down: 3599 seconds are 59 minutes, and 7199 are one
  // hour.
  EXPECT_EQ(AuctionStageView::getShowTimeStr(3599), "59分");
  EXPECT_EQ(AuctionStageView::getShowTimeStr(7199), "1小时");
}

TEST_F(Bidding, TheListOfBidsOutlastsItsListingsButNotItsService) {
  EXPECT_THAT(allBids()->at(0)->title.toStdString(), testing::HasSubstr("富力城"));
  server["vip.get_fangchan_post_info"].next().fail();
  const Bids alone = *allBids();
  EXPECT_EQ(alone.at(1)->orderDesc, "未出价");
  EXPECT_TRUE(alone.at(1)->isVip) << "else nothing on its detail can be done";
  // Without the list itself there is nothing to show, so the outcome is empty; a failed look-up of
  // the listings, as above, costs just their details.
  server["/bidlist"].next(2).silent();
  EXPECT_FALSE(allBids());
}

}  // namespace
}  // namespace velmora
