/*
 * Checks how a broker grabs owners' listings, from the tap to the phone call, against a local
 * server. A grab starts in the list or on the detail screen and may end while another screen is in
 * front. Its result then has to show in the row, on the detail screen, in the tab of grabbed
 * listings and on that tab's badge. Many tests hold an answer back, move elsewhere and release it,
 * since the lists must neither lose a grab nor shift under the reader.
 */
#include <QtCore/QScopedValueRollback>

#include "driver/Sight.h"
#include "driver/Story.h"
#include "house/owners/QFYHouseListViewTab.h"
#include "model/UserInfo.h"
#include "mvc/Framework.h"
#include "runtime/BusyIndicator.h"
#include "test_support/StandInWebEngine.h"
#include "ui/widgets/EffectGroup.h"

namespace velmora {
namespace {

constexpr localserver::Id FIRST_FLAT = localserver::ids::OWNER_LISTINGS[0];
constexpr char TAPPED_PUSH[] = R"({"from":"mipush","messageType":"fc_qfy"})";

// Tests the listings that the owners of homes have posted. A broker who grabs one gets the owner's phone number. The
// first listing that can be grabbed is 张女士's in 富力城.
class Owners : public Story {
 protected:
  void SetUp() override { logIn(demo::BROKER); }
  // Starts from the main screen with the guide not yet seen, as the second tap closes it. The
  // guide stays away after that, even after a restart.
  void open() {
    tap("抢房源");
    tap(icon("guide/qfy.png"));
  }
  // Takes the topmost button in sight. A grabbed row no longer has it, so the next call reaches
  // the next listing.
  void grabTheFirst() { tap(Target("赶紧抢>").nth(0)); }
  // The number counts grabs that he has not looked at yet. Opening the tab sets it back to 0.
  int badge() { return get<QFYHouseListViewTab>().disposeHouseListTab->infoNumber(); }
};

TEST_F(Owners, AGrabFliesIntoItsTabAndTheCallIsRecordedOnce) {
  open();
  see("139****0000");
  server["/house/gethouse"].next().hold();
  grabTheFirst();
  // This tap falls into the time in which the first call is open. It must not send another, which
  // the count of 1 below confirms.
  grabTheFirst();
  see(a<BusyIndicator>());
  server["/house/gethouse"].release();
  // The effect must be caught while it flies, so this wait stands before the one for the badge.
  waitUntil([this] { return get<EffectGroup>().numChildren() == 1; });
  waitUntil([this] { return badge() == 1; });
  EXPECT_EQ(server["/house/gethouse"].count(), 1);

  tap("13910020000");
  see("1人已抢该房源");
  EXPECT_TRUE(StandInWebEngine::newest->loaded.last().endsWith("/owners/" + FIRST_FLAT + "?source=velmora"));
  for (int calls = 1; calls <= 2; ++calls) {
    tap("联系业主");
    // Each tap dials again, so this list grows to two, but the contact is recorded at the first
    // tap only.
    EXPECT_EQ(opened, QList<QUrl>(calls, QUrl("tel:13910020000")));
    EXPECT_EQ(server["/house/recordconnecthouseowner"].values("hid"), QStringList{FIRST_FLAT});
  }
  EXPECT_EQ(hint(), "正在拨打 13910020000");
  readHints();

  back();
  tap("已抢房源");
  see("已抢到1套");
  see("已联系");
  EXPECT_EQ(badge(), 0);
  EXPECT_EQ(log.lines.filter("抢房源列表接口返回:respCode=0 rows=15").size(), 1);
  // Full phone numbers must stay out of the log. The pattern needs eleven digits, so a masked
  // number does not match.
  EXPECT_EQ(log.lines.filter(QRegularExpression(R"(\b13910\d{6}\b)")), QStringList());
}

TEST_F(Owners, ASecondListingIsGrabbedBesideTheFirst) {
  open();
  server["/house/gethouse"].hold();
  grabTheFirst();
  tap(Target("赶紧抢>").near("苹果社区"));
  // Index 1 is the second indicator, so both grabs must be under way at once.
  EXPECT_TRUE(shows(a<BusyIndicator>().nth(1)));
  EXPECT_EQ(server["/house/gethouse"].count(), 2);
  server["/house/gethouse"].release();
  waitUntil([this] { return get<EffectGroup>().numChildren() == 2; });
  waitUntil([this] { return badge() == 2; });
}

// After a grab, the row offers to call the owner instead. The second tap must not reach that
// button and dial.
TEST_F(Owners, TheSecondTapOfADoubleOneGrabsOnceAndCallsNobody) {
  open();
  tapTwice(Target("赶紧抢>").nth(0));
  waitUntil([this] { return badge() == 1; });
  EXPECT_EQ(opened, QList<QUrl>());
}

TEST_F(Owners, ADoubleTapAfterARefusalCallsNobodyEither) {
  open();
  server["/house/gethouse"].next().say(R"({"respCode":0,"state":2,"errMsg":"今天已满"})");
  grabTheFirst();
  readHints();
  // The place is read once, before the grab changes the button. Both touches then go to the same
  // point.
  const QPointF at = Sight(stage()).seen("赶紧抢>").front().middle();
  for (int taps = 0; taps < 2; ++taps) {
    touch(at);
    wait(0.45);
  }
  waitUntil([this] { return badge() == 1; });
  EXPECT_EQ(opened, QList<QUrl>());
}

TEST_F(Owners, AGrabOnTheDetailScreenCountsToo) {
  open();
  tap("富力城");
  grabTheFirst();
  see("联系业主");
  back();
  EXPECT_EQ(badge(), 1);
}

TEST_F(Owners, AGrabThatFailsLeavesTheListingAsItWas) {
  open();
  // The first answer is a clear refusal with the server's words. The second cannot be read, so the
  // grab may have succeeded, and the hint says to check first.
  const std::pair<const char*, const char*> answers[] = {
      {R"({"respCode":0,"state":2,"errMsg":"今天已满"})", "“富力城”今天已满"},
      {"<html>", "“富力城”抢房源还没有收到回复，请先查看结果，再决定是否重试"}};
  for (const auto& [page, said] : answers) {
    server["/house/gethouse"].next().say(page);
    grabTheFirst();
    EXPECT_EQ(hint(), said);
  }
  EXPECT_FALSE(shows(a<BusyIndicator>()));

  // Numbers that come as strings must be read like plain ones.
  server["/house/gethouse"].next().say(R"({"respCode":"0","state":"3"})");
  grabTheFirst();
  tap("确定");  // the app asks before it grabs again, as the first try may have succeeded
  see(Target("来晚啦:(").nth(1));
  wait(2);
  EXPECT_EQ(badge(), 0);
  see("139****0000");

  // No answer comes at all. Unlike after the unreadable one, the row stays busy when the hint
  // appears.
  server["/house/gethouse"].next().silent();
  grabTheFirst();
  see("抢房源还没有收到回复", 16);
  see(a<BusyIndicator>());
}

TEST_F(Owners, AGrabEndsOnWhateverScreenIsInFront) {
  open();
  // Loads the tab while it is still empty, so that the grab later has to reach a list that is
  // already there.
  tap("已抢房源");
  see("还没有抢到房源");
  tap("抢房源");
  server["/house/gethouse"].next().hold();
  grabTheFirst();
  tap("富力城");
  see("抢房中...");
  server["/house/gethouse"].release();
  see("13910020000");
  EXPECT_EQ(hint(), "“富力城”抢房源成功");
  readHints();
  back();
  EXPECT_FALSE(shows(a<BusyIndicator>()));
  tap("已抢房源");
  see("13910020000");

  tap("抢房源");
  server["/house/gethouse"].next().hold();
  server["/house/gethouse"].next().say(R"({"respCode":0,"state":2,"errMsg":"今天已满"})");
  grabTheFirst();
  tap("苹果社区");
  server["/house/gethouse"].release();
  see("今天已满");
}

TEST_F(Owners, AGrabWhoseAnswerIsLostShowsAmongTheGrabbed) {
  open();
  tap("已抢房源");
  see("还没有抢到房源");
  tap("抢房源");
  // The grab succeeds on the server, but its answer is lost. The tab was loaded empty before, so
  // it has to ask again to show the number.
  server["/house/gethouse"].next().garble();
  grabTheFirst();
  tap("已抢房源");
  see("13910020000");
}

TEST_F(Owners, OnlyACallThatIsMadeCountsAsContact) {
  // The first listing has words in place of a phone number, so no call can be made. The third has
  // no id and is left out of the list.
  server["/house/gethouselist"].say(R"({"respCode":0,"respData":[{"infoId":17300000001,"state":1,"phoneNumber":"面议"},
      {"infoId":17300000002,"state":1,"phoneNumber":"13910030307"},{"state":1,"location":"没有编号"}]})");
  open();
  EXPECT_FALSE(shows("没有编号"));
  grabTheFirst();
  tap("联系业主");
  EXPECT_EQ(hint(), "无法获取电话号码");

  grabTheFirst();
  // The flag is static, so it is put back when the test ends and does not reach later tests.
  const QScopedValueRollback refusesOffline(UserInfo::imLogin, true);
  Framework::getInstance().bean<UserInfo>("userInfo")->setIsOffline(true);
  // Index 1, because the first listing already has such a button.
  tap(Target("联系业主").nth(1));
  EXPECT_EQ(hint(), "您已掉线，正在重新连接，请稍后再试");

  EXPECT_EQ(opened, QList<QUrl>());
  EXPECT_EQ(server["/house/recordconnecthouseowner"].count(), 0);
  EXPECT_FALSE(shows("已联系"));
}

TEST_F(Owners, AListThatWasCutBeforeAGrabIsFetchedAgain) {
  open();
  // This list is made before the grab and delivered after it, so it lacks the new listing. The tab
  // has to ask again.
  server["/house/getdisposehouselist"].next().hold();
  tap("已抢房源");
  tap("抢房源");
  grabTheFirst();
  server["/house/getdisposehouselist"].release();
  waitUntil([this] { return badge() == 1; });
  tap("已抢房源");
  see("已抢到1套");

  tap("抢房源");
  server["/house/gethouse"].next().hold();
  grabTheFirst();
  tap("已抢房源");
  server["/house/gethouse"].release();
  see("已抢到2套");
  // The second grab ended while its tab was in front, so it adds nothing to the badge.
  EXPECT_EQ(badge(), 0);

  tap("抢房源");
  tap(Target("联系业主").nth(0));
  tap("已抢房源");
  see("已联系");
}

TEST_F(Owners, AGrabThatEndsLateMovesNoRowThatHeReads) {
  open();
  for (int grabbed = 0; grabbed < 8; ++grabbed) {
    scrollTo(Target("赶紧抢>").nth(0));
    grabTheFirst();
    waitUntil([&] { return badge() == grabbed + 1; });
  }
  // The server grants the ninth grab at once, and only its answer waits. The tab can therefore
  // show 9 before the app hears of the success.
  server["/house/gethouse"].next().hold();
  scrollTo(Target("赶紧抢>").nth(0));
  grabTheFirst();
  tap("已抢房源");
  see("已抢到9套");
  scrollToEnd();
  const QStringList read = texts();
  server["/house/gethouse"].release();
  wait(1);
  EXPECT_EQ(texts(), read);
}

TEST_F(Owners, EachListingShowsOnceThoughAPageFails) {
  server["/house/gethouselist"].next().refuse(1, "请先开通抢房源");
  open();
  see("请先开通抢房源");
  tap("重试");
  server["/house/gethouselist"].with("pageIndex", "2").next().fail();
  // Page 2 fails once, so the scrolling is repeated until all 52 rows are there. A page added
  // twice would give more than 52.
  waitUntil([this] { return scrollToEnd().filter("139****").size() == 52; }, 90);
}

TEST_F(Owners, APullThatFailedIsMadeUpForWhenHeComesBack) {
  open();
  server["/house/gethouselist"].next().fail();
  pull();
  const int asked = server["/house/gethouselist"].count();
  for (const char* tab : {"已抢房源", "抢房源"}) tap(tab);
  // Exactly one call makes up for the failed pull.
  EXPECT_EQ(server["/house/gethouselist"].count(), asked + 1);
}

TEST_F(Owners, APageThatFailedTakesHimNotBackToTheTop) {
  open();
  server["/house/gethouselist"].fail();
  scrollToEnd();
  server["/house/gethouselist"].mend();
  // Here only a further page has failed, so coming back must keep his place in the list.
  const QString place = describe();
  for (const char* tab : {"已抢房源", "抢房源"}) tap(tab);
  wait(1);
  EXPECT_EQ(describe(), place);
}

TEST_F(Owners, APageThatNeverComesCanBeAskedForAgain) {
  open();
  // Without an engine, the page cannot load. install() provides one again before the retry, which
  // must load the page just once.
  WebPage::makeEngine = [] { return nullptr; };
  tap("富力城");
  see("页面加载失败");
  StandInWebEngine::install();
  tap("重试");
  EXPECT_EQ(StandInWebEngine::newest->loaded.size(), 1);
  EXPECT_FALSE(shows("页面加载失败"));
}

TEST_F(Owners, APushOpensThemForABrokerAndTheGuideShowsOnce) {
  open();
  restart({TAPPED_PUSH});
  see("赶紧抢>");
  EXPECT_FALSE(shows(icon("guide/qfy.png")));

  logIn(demo::DEALER);
  restart({TAPPED_PUSH});
  // The same push must leave this user on the main screen. The wait gives a wrong screen the time
  // to open.
  wait(2);
  EXPECT_EQ(screen(), "MainInterface");
}

}  // namespace
}  // namespace velmora
