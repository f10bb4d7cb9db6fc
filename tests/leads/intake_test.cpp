/*
 * Follows visits and recommendations from the server into the local tables and on to the unread
 * counts, notices and the desk. The tests put them in at awkward moments: during a held login,
 * before a change of merchant, without a profile, on a broken line or a full disk. They then
 * compare the stored rows with what the app shows. Two rules run through them: what arrived is
 * stored once, and it never reaches another merchant.
 */
#include "LeadsStory.h"
#include "desk/DeskScreen.h"
#include "events/SessionEvents.h"
#include "model/UnReadNews.h"
#include "model/WorkBenchData.h"
#include "mvc/Framework.h"
#include "test_support/FullDisk.h"
#include "ui/badges/DynamicMessageIcon.h"
#include "web/Web.pb.h"

namespace velmora {
namespace {

using testing::ElementsAre;

using Intake = LeadsStory;

TEST_F(Intake, RecommendationsThatWaitedAtTheGateAreDeletedOneByOne) {
  // While this answer is held the login is not finished, so what arrives has to wait in memory and
  // the table stays empty.
  server["vip.get_info"].next().hold();
  startLogin(demo::BROKER);
  waitUntil([this] { return server["vip.get_info"].held() == 1; });
  leads.recommend(LIN, BROKER);
  leads.recommend(WANG, BROKER);
  settle();
  ASSERT_TRUE(recommendations().empty());
  server["vip.get_info"].release();
  waitUntil([] { return recommendations().size() == 2; });
  EXPECT_THAT(notifications(), ElementsAre("您有2条未读消息: 有1条新的客户推荐"));

  openFeed("智能推荐");
  EXPECT_EQ(UnReadNews::getInstance().recommendNewsNum, 0);
  tap("编辑");
  tap("王先生");
  tap("删除");
  ASSERT_EQ(recommendations().size(), 1u);
  EXPECT_TRUE(recommendations()[0].recommendata.contains("小林找房"));

  leads.recommend(WANG, BROKER);
  // The deleted customer is kept away for the rest of the session, although the server offers him
  // again.
  EXPECT_FALSE(shows("王先生")) << "not again before the next login";
  logIn(demo::BROKER);
  leads.recommend(LIN, BROKER);
  leads.recommend(WANG, BROKER);
  settle();
  // LIN keeps his one row and WANG gets a new one. A repeated LIN would make it three.
  EXPECT_EQ(recommendations().size(), 2u);
}

TEST_F(Intake, WhatWaitsAtTheGateOrForAProfileEndsWithTheMerchant) {
  server["vip.get_info"].next().hold();
  startLogin(demo::BROKER);
  waitUntil([this] { return server["vip.get_info"].held() == 1; });
  leads.recommend(LIN, BROKER);
  leads.visit(LIN, BROKER, 0);
  settle();
  // Ends the session while both items still wait, so they must not turn up in the table of the
  // next merchant.
  Framework::getInstance().broadcast(IMEvent::CHANGE_USER);
  logIn(demo::DEALER);
  EXPECT_TRUE(visits().empty() && recommendations().empty());

  const auto lookUps = server["user.query"].with("query_uids", QString::number(CAO));
  // The lookup is never answered, so the visit waits for a profile when the merchant changes.
  // Twenty seconds later it must neither have been looked up again nor stored for the new one.
  lookUps.next().silent();
  leads.visit(CAO, demo::DEALER.uid, 0);
  settle();
  logIn(demo::BROKER);
  leads.visit(WANG, BROKER, 0);
  wait(20);
  EXPECT_EQ(lookUps.count(), 1);
  EXPECT_THAT(visits(), ElementsAre(testing::Field(&ClientFootprintRow::fromuid, QString::number(WANG))));
}

TEST_F(Intake, TakesOnlyWhatIsMeantForIt) {
  logIn(demo::BROKER);
  // A push has to be refused for its second argument, its tid or a missing end tag, in this order.
  push("<push tid='002'><uid>1</uid></push>", 1);
  push("<push tid='009'><uid>2</uid></push>");
  push("<push tid='002'><uid>3</uid>");
  const struct {
    quint64 from, to;
    quint32 type;
  } reminders[] = {
      {BROKER, BROKER, 1}, {LIN, BROKER, 2}, {LIN, demo::DEALER.uid, 1}, {WANG, BROKER, 1}, {WANG, BROKER, 1}};
  for (const auto& one : reminders) {
    proto::web::CWebRemindContent notice;
    notice.set_from_uid(one.from);
    notice.set_to_uid(one.to);
    notice.set_time(1);
    notice.set_remind_type(one.type);
    // Only the part of the title before the first dash is shown, and a postTime that is no number
    // does not cost the visit.
    notice.set_remind_data("<r><title>两居 - 北京 - 租房</title><postTime>soon</postTime></r>");
    server.get<localserver::ChatServer>().mailbox.tell(BROKER, "web", "remind_notify", notice);
  }
  openFeed("访客足迹");
  EXPECT_TRUE(recommendations().empty());
  EXPECT_EQ(visits().size(), 1u);
  EXPECT_THAT(texts().filter("访问了"), ElementsAre("访问了 两居"));
}

TEST_F(Intake, AVisitIsKeptWithoutTheVisitorsName) {
  logIn(demo::BROKER);
  // Three failed lookups are enough for the visit to be stored with the uid in place of the name.
  // The next visit finds the profile and brings the name.
  server["user.query"].next(3).fail();
  leads.visit(CAO, BROKER, 0);
  settle();
  ASSERT_EQ(visits().size(), 1u);
  EXPECT_EQ(visits()[0].showname, QString::number(CAO));
  EXPECT_EQ(UnReadNews::getInstance().footPrintNewsNum, 1);

  leads.visit(CAO, BROKER, 1);
  tapNotification("有1个新的访客");
  see("曹颖(在线)");
  EXPECT_EQ(visits().size(), 2u);
  EXPECT_EQ(WorkBenchData::getInstance().fangKeName.value(), "曹颖");
  EXPECT_EQ(UnReadNews::getInstance().footPrintNewsNum, 0);
}

TEST_F(Intake, EveryDeskCountsTodaysVisitorsOnce) {
  for (const Merchant& merchant : {demo::BROKER, demo::DEALER, demo::OTHER}) {
    SCOPED_TRACE(merchant.uid);
    // The last argument is the age in seconds, and 86,400 is one day. Both visits are stored, but
    // the desk counts LIN alone.
    leads.visit(CAO, merchant.uid, 0, 86'400);
    leads.visit(LIN, merchant.uid, 0);
    logIn(merchant);
    const auto shown = [this] { return get<DeskScreen>().fangKeCount(); };
    waitUntil([] { return visits().size() == 2; });
    wait(1);
    EXPECT_EQ(shown(), 1);
    tap("访客");
    back();
    leads.visit(WANG, merchant.uid, 0);
    leads.visit(WANG, merchant.uid, 0, 86'400);
    waitUntil([] { return visits().size() == 4; });
    wait(1);
    // LIN and WANG came today. WANG's visit of yesterday adds a row but no visitor, and opening
    // the list does not set the figure back.
    EXPECT_EQ(shown(), 2);
    for (const char* tab : {"消息", "工作台"}) tap(tab);
    wait(1);
    EXPECT_EQ(shown(), 2) << "also when the server tells again";
  }
}

TEST_F(Intake, WhoIsToldBesideTheServersFigureIsInIt) {
  const auto figure = server["vip.get_recommend_count"].next();
  proto::vip::CGetRecommendCountResp one;
  // The server's figure already includes LIN. It is held until his visit has been sent as well, so
  // adding the two would give 2 instead of 1.
  one.set_remind_count(1);
  figure.say(QByteArray::fromStdString(one.SerializeAsString()));
  figure.hold();
  logIn(demo::BROKER);
  leads.visit(LIN, BROKER, 0);
  figure.release();
  waitUntil([] { return visits().size() == 1; });
  wait(1);
  EXPECT_EQ(get<DeskScreen>().fangKeCount(), 1);
}

TEST_F(Intake, EveryDeskCountsWhoCameWhileTheLineWasDown) {
  auto& line = server.get<localserver::IMServer>();
  for (const Merchant& merchant : {demo::BROKER, demo::DEALER, demo::OTHER}) {
    SCOPED_TRACE(merchant.uid);
    logIn(merchant);
    line.gone();
    wait(1);
    leads.visit(LIN, merchant.uid, 0);
    line.listen();
    // The visit was made while the connection was down, so the app must connect again by itself
    // and fetch it; 90 leaves time for that.
    waitUntil([] { return visits().size() == 1; }, 90);
    wait(1);
    EXPECT_EQ(get<DeskScreen>().fangKeCount(), 1);
  }
}

// A stranger can cause any number of visits. Those that arrive together change the desk only a few times.
TEST_F(Intake, VisitsThatComeTogetherAreNewsOnce) {
  constexpr int VISITS = 60;
  logIn(demo::BROKER);
  int news = 0;
  // The notifier has to be kept in a variable, because it stops counting when it is destroyed.
  const auto counter = WorkBenchData::getInstance().fangKeName.addNotifier([&news] { ++news; });
  // The age i makes every visit differ, since equal ones would be stored once. Two visitors take
  // turns, so the name shown keeps changing.
  for (int i = 0; i < VISITS; ++i) leads.visit(i % 2 == 0 ? CAO : demo::HE_JING, BROKER, 0, i);
  settle();
  // Sixty visits may change the desk at most 14 times, though every one of them is stored with its
  // visitor's name.
  EXPECT_LT(news, VISITS / 4);
  EXPECT_EQ(visits().size(), size_t(VISITS));
  for (const ClientFootprintRow& visit : visits())
    EXPECT_EQ(visit.showname, server.get<localserver::People>()
                                  .find(visit.fromuid.toULongLong())
                                  ->profile[proto::user::USER_FIELD_NICK_NAME]);
}

TEST_F(Intake, TheDeskMarksWhatIsNewUntilItWasSeen) {
  const auto isMarked = [this](const char* area) {
    return get<DynamicMessageIcon>(a<DynamicMessageIcon>().near(area)).hasNewMessage();
  };
  logIn(demo::OTHER);
  leads.visit(WANG, demo::OTHER.uid, 0);
  settle();
  EXPECT_TRUE(isMarked("访客"));
  tap("访客");
  // This visit arrives while the list is open. It counts as seen, so the mark must be gone after
  // going back.
  leads.visit(LIN, demo::OTHER.uid, 0);
  settle();
  back();
  EXPECT_FALSE(isMarked("访客"));

  logIn(demo::BROKER);
  leads.recommend(WANG, BROKER);
  settle();
  EXPECT_TRUE(isMarked("推荐"));
  tapNotification("有1条新的客户推荐");
  back();  // closes the guide
  back();
  EXPECT_FALSE(isMarked("推荐"));
}

TEST_F(Intake, WhatMeetsAFullDiskIsStoredLaterAndReachesNobodyElse) {
  logIn(demo::BROKER);
  const auto meetFullDisk = [this](qsizetype post) {
    // The disk is full until the lambda returns; settle() therefore has to come before its end, so
    // that the first attempt to store fails.
    const FullDisk full;
    leads.visit(LIN, BROKER, post);
    leads.recommend(post == 0 ? LIN : WANG, BROKER);
    settle();
  };
  meetFullDisk(0);
  // Nothing may be announced that could not be stored.
  EXPECT_TRUE(notifications().empty());
  tap("确定");
  // Both have to be stored by a later attempt, without being sent again.
  waitUntil([] { return visits().size() == 1 && recommendations().size() == 1; }, 31);

  // If the merchant is online, the server sends the notice of a visit only once. If the disk is full, the app must keep
  // the visit in memory until there is room, even if no recommendation has arrived with it.
  const auto meetItAlone = [this] {
    const FullDisk full;
    leads.visit(CAO, BROKER, 2);
    settle();
  };
  meetItAlone();
  if (shows("确定")) tap("确定");
  waitUntil([] { return visits().size() == 2; }, 31);

  // Leaves a visit and a recommendation waiting for room and then changes the merchant. The wait
  // outlasts the time allowed for a new attempt above, so anything carried over would show beside
  // CAO's visit.
  meetFullDisk(1);
  if (shows("确定")) tap("确定");
  logIn(demo::DEALER);
  leads.visit(CAO, demo::DEALER.uid, 0);
  wait(31);
  EXPECT_EQ(visits().size(), 1u);
  EXPECT_TRUE(recommendations().empty());
}

}  // namespace
}  // namespace velmora
