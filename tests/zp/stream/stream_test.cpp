/*
 * Plays a recruiter's session against a local test server and checks the cards of his message
 * stream: how they are stored, sorted, announced, refreshed, deleted and opened. A test usually
 * scripts the server's answers, then calls enter(), which registers StreamEar and logs in, so an
 * answer to a request made at login has to be scripted before that call. Cards reach the app in
 * two ways that may overtake one another, as pages from the route `cards` and as notices pushed by
 * the chat server or broadcast directly. Results are read from the screen, from the
 * ZPMessagesProxy store and from what StreamEar has collected.
 */
#include "zp/stream/Stream.h"

#include <QtWidgets/QMessageBox>
#include <QtWidgets/QPushButton>

#include "driver/Sight.h"
#include "driver/Story.h"
#include "events/ChatListEvent.h"
#include "events/NotificationEvents.h"
#include "hire/Hire.pb.h"
#include "localserver/line/IMServer.h"
#include "localserver/zp/MessageStream.h"
#include "model/UnReadNews.h"
#include "model/UserInfo.h"
#include "mvc/Configuration.h"
#include "platform/PlatformManager.h"
#include "platform/desktop/DeviceFiles.h"
#include "services/recruiter/ZPUserInfoManager.h"
#include "sql/proxy/ZPMessagesProxy.h"
#include "test_support/FullDisk.h"
#include "ui/lists/PullDropList.h"
#include "ui/tabs/TarvikTabNavigator.h"
#include "zp/stream/StreamCards.h"
#include "zp/stream/ZPMessageStreamRenderer.h"
#include "zp/talent/Talents.h"

namespace velmora {
namespace {

using testing::ElementsAre;

// Takes the place of the screens that a tap would open. Events registered in enter() without a
// handler arrive at broadcastHandle, which keeps their types in order of arrival, so a missing,
// doubled or swapped event shows up in `heard`. A résumé goes to opened() instead; `resume` stays
// null until then, which lets a test prove that nothing was opened.
struct StreamEar : AbstractLogicModel {
  void broadcastHandle(const QString& type, const Args&) override { heard += type; }
  void opened(const ZPResumePtr& card) { resume = card; }
  QStringList heard;
  ZPResumePtr resume;
};

class RecruitersStream : public Story {
 protected:
  static constexpr quint64 HIM = demo::RECRUITER.uid;
  static constexpr char OFFLINE_BANNER[] = "网络连接失败，请检查您的网络设置。";

  // Logs in and closes the login reward, which would otherwise lie over the stream. A test about
  // the reward itself calls logIn() directly.
  void enter() {
    Configuration ears;
    ears.bean<StreamEar>("streamEar")
        .on(ZPResumeEvent::SHOW_RESUME_INFO_EVENT, &StreamEar::opened)
        .on(ZPEvent::SHOW_RECEIVE_RESUME_VIEW)
        .on(ZPEvent::SHOW_RESUME_SEARCH_VIEW_EVENT)
        .on(ZPEvent::SHOW_JOB_LIST_VIEW)
        .on(ZPEvent::SHOW_TALENTSELECTION_LIST_VIEW)
        .on(ZPDeskEvent::SHOW_PUBLISH_VIEW_EVENT);
    // Must run before the login, so that events sent during it already find the ear. The bean
    // outlives this local Configuration: ear() gets it from the framework later.
    ears.init();
    logIn(demo::RECRUITER);
    tap("收下了");
  }
  // Makes the server offer no free résumés, and so few job seekers that the app does not show them. Otherwise the tab
  // "消息" would always have a dot for unread news.
  void offerNothing() {
    server["hire.loadstatistics"].say(R"({"resultcode":0,"result":{"freeresume":-3}})");
    server["hire.getselectnumber"].say(R"({"resultcode":0,"result":{"num":3,"pushed":0}})");
  }
  // Pushes a notice to the recruiter. The name is escaped because it becomes XML text, while
  // `more` goes in raw because it carries whole elements. Résumé id, uid and sort id are the same
  // in each call of a test, so a second call with the same tid, name and `more` is an exact copy
  // of the first. One arg() call fills all the places, so a percent sign in a name is not mistaken
  // for a place.
  void pushNotice(const char* tid, const QString& name, const QString& more) {
    server.get<localserver::ChatServer>().messages.push(
        HIM, velmora::proto::msg::PUSH_PERSONAL_MSG,
        QString("<push tid='%1'><resumeID>%2</resumeID><uid>8</uid><userName>%3</userName><sortId>%4</sortId>%5</push>")
            .arg(tid, QString::number(server.get<localserver::Resumes>().all().front().id), name.toHtmlEscaped(),
                 QString::number(noticeTime), more));
    settle();
  }
  // Goes back until the main screen is reached, however many screens lie over it. The ASSERT ends
  // the loop when there is nothing left to go back from, but it leaves just this helper, not the
  // calling test.
  void returnToStream() {
    while (screen() != "MainInterface") ASSERT_TRUE(back());
  }
  // Waits for the banner, so that the app has noticed the loss before the test goes on.
  void loseLine() {
    server.get<localserver::IMServer>().gone();
    see(OFFLINE_BANNER);
  }
  // Listens on the same port as before, since the app reconnects to the address it knows, and then
  // waits until the app itself reports that it is online.
  void regainLine() {
    auto& line = server.get<localserver::IMServer>();
    ASSERT_TRUE(line.listen(QHostAddress::LocalHost, line.port()));
    waitUntil([] { return bool(UserInfo::isOnline); }, 120);
    wait(1);
  }
  // Uses the day after today(), so that an early hour such as 7:59 still lies ahead of a story
  // that began at noon.
  static void setTime(int hour, int minute) {
    Clock::instance().setManualTime(QDateTime(today().addDays(1), QTime(hour, minute)).toMSecsSinceEpoch());
  }
  // Names in the store's order, newest first. The limit of 100 is well above the 40 or 41 cards
  // that the tests expect, so a surplus card would be seen.
  static QStringList stored() {
    QStringList names;
    for (const auto& card : ZPMessagesProxy::getInstance().getData(100)) names += card->name;
    return names;
  }
  // Needs at least one stored card.
  static ZPResumePtr newest() { return ZPMessagesProxy::getInstance().getData(1).at(0); }
  static int tab() { return TarvikTabNavigatorInstance::getInstance("mainInterface")->index(); }
  bool hasDot() { return get<TarvikTabItem>(a<TarvikTabItem>().near("消息")).showFlag(); }
  StreamEar& ear() { return *Framework::getInstance().bean<StreamEar>("streamEar"); }

  localserver::MessageStream& stream = server.get<localserver::MessageStream>();
  const localserver::Route cards = server["hire.messageresumelist"];
  // One minute after the start of the test, so that a notice sorts above the cards that are
  // already there. It is fixed once per test, which makes repeated notices equal.
  const qint64 noticeTime = Clock::instance().now() + 60'000;
};

TEST_F(RecruitersStream, AnApplicationIsStoredAndAnnouncedWhileTheDeskIsOpen) {
  offerNothing();
  enter();
  see("全城简历向您开放，点击查看");
  EXPECT_FALSE(shows("推荐求职者"));
  // Opens the team's news, because unread news would put a dot on the tab and the check before the
  // application needs a tab without one.
  tap("Velmora团队");
  returnToStream();
  // The tab "消息" must not be the open one, or the dot for the new application could not be
  // observed.
  tap("管理");
  EXPECT_FALSE(hasDot());

  const QString name = stream.apply(HIM);
  settle();
  EXPECT_EQ(stored().first(), name);
  wait(10);
  // ElementsAre after the long wait allows exactly one notification, so announcing the same
  // application twice would fail here.
  EXPECT_THAT(notifications(), ElementsAre("您有1条未读消息: 您收到1封新应聘简历"));
  EXPECT_EQ(UnReadNews::getInstance().systemNewsNum, 0);
  EXPECT_TRUE(hasDot());
  tapNotification("您收到1封新应聘简历");
  EXPECT_EQ(tab(), 0);
  EXPECT_FALSE(hasDot());

  tap(icon("call_normal.png").near(name));
  EXPECT_THAT(opened, ElementsAre(QUrl("tel:" + newest()->Phone)));
  // The call icon lies inside the row, but a tap on it must not also open the résumé.
  EXPECT_FALSE(ear().resume);
  tap(name);
  EXPECT_EQ(ear().resume->resumeID, newest()->resumeID);
  EXPECT_TRUE(newest()->isRead);
  const localserver::Person& recruiter = *server.get<localserver::People>().find(HIM);
  EXPECT_TRUE(server.get<localserver::Resumes>().filed(recruiter, newest()->resumeID)->read) << "in every list";

  returnToStream();
  // This notice has no phone element, so the link that is opened below ends after "tel:".
  pushNotice("003", "孙倩", "<type>2</type>");
  tap(icon("call_normal.png").near("孙倩"));
  EXPECT_EQ(opened.last(), QUrl("tel:")) << "without a number";
}

TEST_F(RecruitersStream, ANumberThatHeHasPaidForStaysOnItsCard) {
  auto& resumes = server.get<localserver::Resumes>();
  const localserver::Person& recruiter = *server.get<localserver::People>().find(HIM);
  // Looks for a résumé that is open and not yet filed with the recruiter, so that its number has
  // to be bought first. The server's data must contain one.
  const auto stranger = std::ranges::find_if(
      resumes.all(), [&](const auto& one) { return !one.closed && !resumes.filed(recruiter, one.id); });
  QJsonObject row = resumes.row(recruiter, *stranger);
  row["type"] = 2;
  // Set on the route itself, not on next(), so the pull after the download gets this same page.
  // Its row was built before he paid, and the number must survive it.
  cards.say(QJsonDocument({{"resultcode", 0}, {"result", QJsonArray{row}}}).toJson());
  enter();
  tap(stranger->name);
  tap("查看联系方式");
  tap("下载简历");
  tap("确定");
  returnToStream();
  tap("管理");
  tap("消息");
  tap(icon("call_normal.png").near(stranger->name));
  pull();
  tap(icon("call_normal.png").near(stranger->name));
  // Round 0 sends an empty phone, which must not wipe the stored number. Round 1 sends another
  // number with a sort id higher by 1, and that one replaces it. With the two taps before the
  // loop, the résumé's number is therefore called three times and 13900000000 once.
  for (const int later : {0, 1}) {  // the first notice has no phone number
    Framework::getInstance().broadcast(
        ChatListEvent::RECEIVE_ZP_TEL_MESSAGE,
        QString("<push><dataType>zpdownload</dataType><resumeID>%1</resumeID><uid>%2</uid><userName>%3</userName>"
                "<type>1</type><sortId>%4</sortId><phone>%5</phone></push>")
            .arg(QString::number(stranger->id), QString::number(stranger->uid), stranger->name,
                 QString::number(noticeTime + later), later ? "13900000000" : ""));
    wait(1);
    tap(icon("call_normal.png").near(stranger->name));
  }
  const QUrl number("tel:" + stranger->phone);
  EXPECT_THAT(opened, ElementsAre(number, number, number, QUrl("tel:13900000000")));

  // Nobody in the stream has this résumé id, so the event may update no card and must not create
  // one.
  const auto other = std::make_shared<ZPResumeVo>();
  other->resumeID = 4711;
  Framework::getInstance().broadcast(ZPResumeListEvent::PHONE_KNOWN, other);
  EXPECT_THAT(stored(), ElementsAre(stranger->name)) << "a number makes no card";
}

TEST_F(RecruitersStream, AnApplicationThatMovesTheRowsUnderTheFingerLeavesTheTapItsCard) {
  offerNothing();
  enter();
  const ZPResumePtr touched = newest();
  // The point is kept in stage coordinates, because the row itself moves away before the finger is
  // lifted.
  const QPointF at = get<ZPMessageStreamRenderer>(touched->name).toStage({300, 75});
  stage().touchDown(at);
  stream.apply(HIM);
  // Long enough for the application to be stored, yet far shorter than the 1.2 with which these
  // tests press long.
  wait(0.2);
  // Unless a new card has really come on top, the tap would hit the right row anyway and the test
  // would prove nothing.
  ASSERT_NE(newest()->name, touched->name);
  stage().touchUp(at);
  rest();
  ASSERT_TRUE(ear().resume);
  EXPECT_EQ(ear().resume->resumeID, touched->resumeID);
}

TEST_F(RecruitersStream, WhoReadsFurtherDownKeepsHisRowsUntilHeIsBackAtTheTop) {
  enter();
  const auto rows = [this] {
    QStringList all;
    for (const Sight::Thing& one : Sight(stage()).texts(&get<PullDropList>())) all << one.text;
    return all;
  };
  // Pulls the fourth row upwards (nth counts from 0), which takes the list away from its top.
  // There a new card is held back, because inserting it would push the rows being read out of
  // place.
  drag(a<ZPMessageStreamRenderer>().nth(3), {0, -0.2});
  wait(2);
  const QStringList before = rows();
  const QString name = stream.apply(HIM);
  settle();
  EXPECT_EQ(rows(), before);
  // Going up to the top is what lets the waiting card in.
  scrollTo(name);
  EXPECT_TRUE(shows(name));
}

TEST_F(RecruitersStream, ARowThatHeDeletesFurtherDownIsGone) {
  enter();
  server.get<localserver::ChatServer>().customers.say(localserver::ids::SEEKERS[9], HIM, "还招人吗");
  settle();
  // Row 9 is away from the top, where new cards are held back. A deletion must show there at once,
  // and the last check proves that the list did not jump up to do it.
  get<PullDropList>().list->scrollTo(9);
  longPress("还招人吗", 1.2);
  tap("确定");
  EXPECT_FALSE(shows("还招人吗"));
  EXPECT_GT(get<PullDropList>().list->scrollPosition(), 0);
}

TEST_F(RecruitersStream, APhoneNoticeOfAnUnknownKindDoesNotHoldUpTheNext) {
  enter();
  // An unknown kind has to be dropped: it leaves no card, and the notice sent after it is still
  // handled.
  pushNotice("004", "无名", "<type>4</type><dataType>other</dataType>");
  const QString name = stream.lookAtPhone(HIM, false);
  see(name);
  EXPECT_FALSE(stored().contains("无名"));
  EXPECT_EQ(notifications().filter(name + "查看了您的电话").size(), 1);

  // The name looks like markup. It is escaped on its way and must appear on the screen letter by
  // letter, not as formatting.
  pushNotice("004", "<b>下载</b>", "<type>1</type><dataType>zpdownload</dataType>");
  see("<b>下载</b>");
  EXPECT_EQ(notifications().filter(name).size(), 1);
}

TEST_F(RecruitersStream, WhoWorksInAnotherTradeIsNotToldOfApplications) {
  logIn(demo::BROKER);
  const QStringList before = notifications();
  // Sent without pushNotice(), which addresses the recruiter.
  server.get<localserver::ChatServer>().messages.push(
      demo::BROKER.uid, velmora::proto::msg::PUSH_PERSONAL_MSG,
      "<push tid='003'><resumeID>7</resumeID><uid>8</uid><userName>孙倩</userName><type>2</type></push>");
  settle();
  EXPECT_EQ(notifications(), before);
}

TEST_F(RecruitersStream, ANoticeOnAFullDiskWaitsForRoomAndACopyLeavesItsCardRead) {
  enter();
  {
    // The disk counts as full as long as this object lives, so the end of the block makes room
    // again.
    const FullDisk full;
    pushNotice("003", "孙倩", "<type>2</type>");
    EXPECT_TRUE(alert().startsWith("手机存储空间不足"));
    tap("确定");
    // Longer than the app's pause between two attempts to store the notice: it must stay
    // unannounced as long as it cannot be stored. After the block, the same span is enough for it
    // to arrive.
    wait(31);
    EXPECT_TRUE(notifications().filter("应聘简历").isEmpty());
  }
  see("孙倩", 31);
  // The tap takes the notification away, so an empty list after the copy means that the copy was
  // not announced.
  tapNotification("应聘简历");
  pushNotice("003", "孙倩", "<type>2</type>");
  EXPECT_TRUE(notifications().filter("应聘简历").isEmpty());
  tap("孙倩");
  // The copy after the restart must be recognised from the store, as nothing kept in memory is
  // left. The card stays read.
  restart();
  see("孙倩");
  pushNotice("003", "孙倩", "<type>2</type>");
  EXPECT_TRUE(newest()->isRead);
  EXPECT_TRUE(notifications().filter("应聘简历").isEmpty());
}

TEST_F(RecruitersStream, AnApplicationThatFoundNoRoomIsFetchedByItsRecruiterAndReachesNoOther) {
  enter();
  QString missed;
  {
    const FullDisk full;
    missed = stream.apply(HIM);
    tap("确定");
  }
  // A newer card is stored after the missed one. The next fetch must not take that card as proof
  // that the older ones are complete.
  const QString read = stream.lookAtPhone(HIM, true);
  tap(read);
  returnToStream();
  logIn(demo::BROKER);
  // Gives an attempt to store the missed application the time to run while somebody else is logged
  // in. It must not land in his store.
  wait(31);
  EXPECT_TRUE(stored().isEmpty());
  logIn(demo::RECRUITER);
  // The missed card belongs directly below the newer one, so it is looked for among the first two.
  waitUntil([&] { return stored().mid(0, 2).contains(missed); });
  EXPECT_EQ(newest()->name, read);
  EXPECT_TRUE(newest()->isRead);
  // One request for each of the recruiter's two logins, so the broker's login caused none.
  EXPECT_EQ(server["hire.loadstatistics"].count(), 2);
}

TEST_F(RecruitersStream, WhoseResumeHeHasDownloadedAsAGiftHasAppliedForNoJob) {
  enter();
  auto& resumes = server.get<localserver::Resumes>();
  const localserver::Person& recruiter = *server.get<localserver::People>().find(HIM);
  const auto stranger = std::ranges::find_if(
      resumes.all(), [&](const auto& one) { return !one.closed && !resumes.filed(recruiter, one.id); });
  // A gift is filed like a bought résumé, but the card must speak of the job he wants ("求职意向"),
  // not of one he applied for.
  resumes.download(recruiter, *stranger, true);
  pull();
  see(Target("求职意向：" + stranger->wantedJob).near(stranger->name));
}

TEST_F(RecruitersStream, WhoHasOnlyLookedAtHisNumberIsDeletedFromNoList) {
  enter();
  const QString name = stream.lookAtPhone(HIM, true);
  tap(name);
  tap("删除");
  tap("确定");
  see("招聘小助手");
  // The deletion goes to the server with type 0. The pull afterwards checks that the server does
  // not send the card again.
  EXPECT_EQ(server["hire.delresume"].values("type"), QStringList("0"));
  pull();
  EXPECT_FALSE(shows(name));
}

TEST_F(RecruitersStream, AnApplicantWhomHeDeletesWhileThePageIsOnItsWayStaysAway) {
  const QString name = stream.apply(HIM);
  // The first page is held back, so the card that is tapped below comes from the notice. The page
  // was asked for before the deletion and must not bring him back.
  cards.next().hold();
  enter();
  tap(name);
  tap("删除");
  tap("确定");
  see("招聘小助手");
  cards.release();
  settle();
  EXPECT_FALSE(stored().contains(name));
}

TEST_F(RecruitersStream, ANoticeBeforeTheFirstFetchDoesNotHideTheOlderCards) {
  // Both fetches at the start fail, so the notice's card is alone in the store. If the next fetch
  // asked just for cards newer than that one, the older ones would stay missing. The 40 at the end
  // are as many as after an undisturbed start.
  cards.next(2).fail();
  enter();
  see(stream.apply(HIM));
  loseLine();
  regainLine();
  EXPECT_FALSE(shows(OFFLINE_BANNER));
  EXPECT_EQ(stored().size(), 40);
}

TEST_F(RecruitersStream, AnApplicationThatOvertakesThePageOfAPullStays) {
  enter();
  // The page is asked for before he applies and arrives after his notice. It lacks him, so
  // replacing the store with it would lose him: 40 cards of the page and his own make 41.
  cards.next().hold();
  pull();
  const QString name = stream.apply(HIM);
  see(name);
  cards.release();
  see("刷新成功！");
  EXPECT_EQ(stored().size(), 41);
  EXPECT_EQ(stored().first(), name);
  cards.next().hold();
  pull();
  // He leaves the stream while the pull is under way, so its success hint must not appear on
  // another tab.
  tap("管理");
  cards.release();
  EXPECT_EQ(hint(), "") << "none of his jobs was refreshed";
}

TEST_F(RecruitersStream, AnApplicationWhileTheLineIsDownIsAnnouncedAlsoWhenTheFetchComesFirst) {
  offerNothing();
  enter();
  loseLine();
  tap("管理");
  const QString name = stream.apply(HIM);
  // Holds the notice back so that the fetched page stores the card first. A card that is already
  // known must still be announced when its notice follows.
  server["msg.get_offline_msg"].next().hold();
  regainLine();
  ASSERT_EQ(stored().first(), name);
  server["msg.get_offline_msg"].release();
  waitUntil([this] { return !notifications().filter("应聘简历").isEmpty(); });
  EXPECT_NE(newest()->id, 0);

  // The tab keeps its dot for the new job application, even if nothing else is unread.
  UnReadNews::getInstance().velmoraTeamNewsNum = 0;
  ASSERT_EQ(UnReadNews::getInstance().notificationNum(), 0);
  EXPECT_TRUE(hasDot());
}

TEST_F(RecruitersStream, TheLoginRewardTellsTodaysFeeAndWhichDayWasMissed) {
  proto::hire::CHireGetResumeFreeResp reward;
  // The four marks stand for the days before today: 1 was fetched and 0 missed, so the second day
  // reads "已错过". Day 5 takes the fifth amount, 20.
  for (const quint32 mark : {1, 0, 1, 1}) reward.add_logindays(mark);
  for (const quint32 yuan : {5, 7, 10, 13, 20}) reward.add_moneyarr(yuan);
  reward.set_currentday(5);
  reward.set_valid(true);
  server["hire.getresumefree"].say(QByteArray::fromStdString(reward.SerializeAsString()));
  logIn(demo::RECRUITER);
  see("第5天登录");
  EXPECT_TRUE(shows("获得20元招聘费"));
  EXPECT_THAT(texts().filter(QRegularExpression("^已(领取|错过)$")),
              ElementsAre("已领取", "已错过", "已领取", "已领取"));
  // A tap on one of the days closes the reward, just as its button does.
  tap("第一天");
  EXPECT_FALSE(shows("第5天登录"));
}

TEST_F(RecruitersStream, TheOffersAreRenewedAtTenAndNobodyIsInvitedAtNight) {
  const localserver::Route talents = server["hire.getselectnumber"];
  enter();
  // Both edges of the night: 22:00 already belongs to it and 7:59 still does.
  for (const auto& [hour, minute] : {std::pair(22, 0), std::pair(7, 59)}) {
    setTime(hour, minute);
    tap("推荐求职者");
    EXPECT_EQ(hint(), "夜深了，求职者已经休息啦，请白天再邀请吧！");
  }
  setTime(8, 30);
  talents.say(R"({"resultcode":5,"result":{"num":150,"pushed":0,"sortid":9000000000000}})");
  for (const int asked : {2, 3, 3}) {  // the app asks again for the new day, and once between 10:00 and 11:00
    // 900 steps of 4 seconds make an hour. From 8:30 the rounds end at about 9:30, 10:30 and
    // 11:30, so the renewal at ten falls into the second round and the third must add no request.
    for (int seconds = 0; seconds < 3600; seconds += 4) {
      Clock::instance().advance(4000);  // less than a call's time limit, so that no call times out
      settle();
    }
    EXPECT_EQ(talents.count(), asked);
  }
  see("优选150位");
  tap("推荐求职者");
  EXPECT_THAT(ear().heard, ElementsAre("show_talentselection_list_view"));

  server.inspect();
  // The jumps of the clock cause complaints about missing keep-alives and an old cookie.
  server.calls.complaints.clear();
}

TEST_F(RecruitersStream, OnlyAGoodAnswerToAPullReplacesTheCards) {
  enter();
  const QStringList before = stored();
  ASSERT_EQ(before.size(), 40);
  // Broken JSON, a failure code without a message, a list with one entry that is no object, and a
  // result that is no list. A single bad entry spoils the whole page, and the stored cards stay as
  // they were.
  for (const char* page : {R"({"result":[{"na)", R"({"resultcode":-1})", R"({"resultcode":0,"result":[{"type":2},7]})",
                           R"({"resultcode":0,"result":"busy"})"}) {
    cards.next().say(page);
    pull();
    EXPECT_EQ(hint(), "网络不稳定，稍后再试吧~") << page;
    EXPECT_EQ(stored(), before);
  }
  cards.next().refuse(-1, "账号已被冻结");
  pull();
  EXPECT_EQ(hint(), "账号已被冻结");
  // An empty page is a success, but it does not empty the stream.
  cards.next().say(R"({"resultcode":0,"result":[]})");
  pull();
  EXPECT_EQ(hint(), "刷新成功！");
  EXPECT_EQ(stored(), before);

  // 乙 repeats the résumé id of 甲 and is dropped. 丙 has type 0 and is stored but not shown. 丁 is
  // marked as deleted, so his row says that the résumé is closed and a tap opens nothing. 戊 has no
  // résumé id and is still kept as a card.
  cards.next().say(R"({"resultcode":1,"result":[
      {"resumeid":1,"name":"甲","type":2,"sortid":9,"business":"浦东","sex":1,"age":20,"experience":"1年"},
      {"resumeid":1,"name":"乙","type":2,"sortid":8}, {"resumeid":2,"name":"丙","type":0,"sortid":7},
      {"resumeid":3,"name":"丁","type":3,"sortid":6,"isdel":true},
      {"infoid":4,"name":"戊","type":7,"sortid":5,"applyposition":"厨师","ruserid":5}]})");
  pull();
  EXPECT_THAT(stored(), ElementsAre("甲", "丙", "丁", "戊"));
  const QStringList shown = scrollToEnd();
  for (const char* text : {"浦东/男/20岁/1年经验", "该求职者已关闭简历", "关注职位：厨师", "查看全部求职者"})
    EXPECT_TRUE(shown.contains(text)) << text;
  EXPECT_FALSE(shown.contains("丙"));
  tap("丁");
  EXPECT_FALSE(ear().resume);
}

TEST_F(RecruitersStream, CardsThatDoNotComeAreAskedForAgainAndLaterOnlyTheNewerOnes) {
  cards.next(2).fail();
  enter();
  tap("求职者信息木有加载成功，点击重试下吧~");
  // One request at the start, one repeated by the app itself and one from the tap. The repeated
  // ones carry cache=1.
  EXPECT_THAT(cards.values("cache"), ElementsAre("", "1", "1"));
  EXPECT_EQ(stored().size(), 40);
  EXPECT_TRUE(scrollToEnd().filter("木有").isEmpty());

  restart();
  waitUntil([this] { return cards.count() == 4; });
  // After the restart the app sends the sort id of its newest card, so that it gets just what has
  // come since. The three earlier requests had no complete page to start from.
  EXPECT_THAT(cards.values("sortid"), ElementsAre("", "", "", QString::number(newest()->sortDate)));
  EXPECT_EQ(server["/zhaopin/getteammsg"].count(), 1);
  EXPECT_FALSE(shows("收下了"));
}

TEST_F(RecruitersStream, TheWelcomeOfWhoLostHisLineComesTheNextTime) {
  const auto welcome = server["/zhaopin/getteammsg"];
  // The first answer is caught by the loss of the line and the second breaks off. The welcome must
  // not count as received then, so that the restart asks for it again.
  welcome.next().hold();
  welcome.next().hangUp();
  enter();
  loseLine();
  welcome.release();
  regainLine();
  EXPECT_FALSE(shows("欢迎使用招聘版"));
  restart();
  see("欢迎使用招聘版");
}

TEST_F(RecruitersStream, TheRewardFitsALowWindow) {
  logIn(demo::RECRUITER);
  see("收下了");
  stage().setSize(532, 680);
  rest();
  const Element& card = *get<Button>("收下了").parent();
  EXPECT_GE(card.toStage({}).y(), 0);
  EXPECT_TRUE(back());
  EXPECT_FALSE(shows("收下了"));
}

TEST_F(RecruitersStream, ANarrowWindowCutsTheTimeBeforeTheName) {
  enter();
  const QString name = newest()->name;
  stage().setSize(480, 800);
  rest();
  const auto& label = get<Label>(name);
  // The name has its full preferred width, so the missing space was taken from the time beside it.
  EXPECT_GE(label.width(), label.preferredWidth());
}

TEST_F(RecruitersStream, ARecordFromAListKeepsItsCardsPlace) {
  enter();
  const ZPResumePtr record = newest();
  // A record that comes from a list may lack its sort date. Storing it as read must keep the
  // stored date, or the card would fall to the end of the stream.
  const qint64 place = std::exchange(record->sortDate, 0);
  Framework::getInstance().broadcast(ZPMessageEvent::STORE_READ_CARD, record);
  EXPECT_EQ(newest()->sortDate, place);
  EXPECT_TRUE(newest()->isRead);
  see(record->name);
  Framework::getInstance().broadcast(ZPMessageEvent::DELETE_CARD, record);
  waitUntil([&] { return !shows(record->name); });
}

TEST_F(RecruitersStream, TheFreeResumesSurviveFailuresAndAreTakenOnce) {
  server["hire.loadstatistics"].next().garble();
  enter();
  EXPECT_FALSE(shows("招聘小助手"));
  pull();
  see("您可免费领取 3 份价值10元的简历");
  server["hire.getresumefree"].next().refuse(1, "今日名额已满");
  tap("招聘小助手");
  EXPECT_EQ(hint(), "今日名额已满");
  tap("招聘小助手");
  returnToStream();
  tap("全城简历向您开放，点击查看");
  EXPECT_THAT(ear().heard, ElementsAre("show_receive_resume_view", "show_resume_search_view_event"));
  // One request from the login, which got garbage, and one from the pull. Neither the refusal nor
  // the taking asks again.
  EXPECT_EQ(server["hire.loadstatistics"].count(), 2);
  const int asked = server["hire.getselectnumber"].count();
  returnToStream();
  EXPECT_EQ(server["hire.getselectnumber"].count(), asked + 1) << "he finds it as it is now";
}

TEST_F(RecruitersStream, AnOfferWhoseAnswerIsLostComesForWhoHasLookedElsewhereMeanwhile) {
  // No answer comes at all, so the offer can appear only after the app has given up on this call,
  // hence the long limit below.
  server["hire.loadstatistics"].next().silent();
  enter();
  tap("Velmora团队");
  returnToStream();
  see("您可免费领取 3 份价值10元的简历", 30);
}

TEST_F(RecruitersStream, FreeResumesThatComeLateOpenNothingOverAChat) {
  enter();
  server["hire.getresumefree"].next().hold();
  // The answer is on its way when he opens a chat. The résumés are still credited, but their
  // screen must not cover the chat.
  tap("招聘小助手");
  server.get<localserver::ChatServer>().customers.say(localserver::ids::SEEKERS[9], HIM, "还招人吗");
  tapNotification("还招人吗");
  waitUntil([this] { return screen() == "ChatView"; });
  server["hire.getresumefree"].release();
  see("领取简历成功");
  EXPECT_TRUE(ear().heard.isEmpty());
  returnToStream();
  see("全城简历向您开放，点击查看");
}

TEST_F(RecruitersStream, WhoLookedAtThePhoneCanBeTalkedToAndTheTalkDeleted) {
  enter();
  const QString name = stream.lookAtPhone(HIM, false);
  // The first attempt to look up the partner fails. It must end in a hint and leave the row usable
  // for the second tap.
  server["user.query"].next().fail();
  tap(name);
  EXPECT_FALSE(hint().isEmpty());
  tap(name);
  waitUntil([this] { return screen() == "ChatView"; });
  const ZPResumePtr card = newest();
  returnToStream();
  // The text contains "<", so it also checks that a message is not taken for markup.
  server.get<localserver::ChatServer>().customers.say(card->ruserId.toULongLong(), HIM, "1<2 还招人吗");
  see("1<2 还招人吗");
  see("和您交谈（");
  // Once on the card of the phone call and once on the row of the chat.
  EXPECT_EQ(texts().count("关注职位：" + card->applyJob), 2);
  tap("联系人");
  see("最近联系人");
  see(name);
  returnToStream();
  longPress("还招人吗", 1.2);
  EXPECT_TRUE(alert().startsWith("是否删除最近联系人中的" + name));
  tap("确定");
  EXPECT_FALSE(shows("还招人吗"));
}

TEST_F(RecruitersStream, AnEndedCallShowsTheCallersResumeUntilHeTurnsThatOff) {
  QDir().mkpath(DeviceFiles::path({}));
  // QFile creates no directories, hence the mkpath before. The file is closed at the end of this
  // statement, before the app starts to use it.
  if (QFile file(DeviceFiles::path("push.json")); file.open(QIODevice::WriteOnly)) file.write(R"({"imei":"86"})");
  enter();
  const ZPResumePtr caller = newest();
  const auto hangUp = [this](const QString& number) {
    PlatformManager::instance().phoneListenerManager().hangUp(number);
    settle();
  };
  // The card is a message box, a window of its own, so its button is found among Qt's top-level
  // windows and not on the stage. FAIL() leaves just this lambda.
  const auto press = [](const QString& caption) {
    for (QWidget* const window : QApplication::topLevelWidgets())
      for (QPushButton* const button : window->findChildren<QPushButton*>())
        if (window->isVisible() && button->text() == caption) return button->click();
    FAIL() << "no card is shown";
  };
  // The number that begins with 400 and the one with six digits cause no request, while seven
  // digits are enough for one. The card comes for the caller whom the server knows.
  for (const QString& number : QStringList{"4001234567", "123456", "1234567", caller->Phone}) hangUp(number);
  press("查看简历");
  ASSERT_TRUE(ear().resume);
  EXPECT_EQ(ear().resume->ruserId, caller->ruserId);
  hangUp(caller->Phone);
  press("不再提醒");
  hangUp(caller->Phone);
  // After "不再提醒" the fourth call from a plausible number is not looked up any more.
  EXPECT_THAT(server["hire.getresumebyphone"].values("phone"), ElementsAre("1234567", caller->Phone, caller->Phone));

  Framework::getInstance().bean<ZPUserInfoManager>("zpUserInfoManager")->setPhoneListenerValue(1);
  hangUp(caller->Phone);
  const auto showsCard = [] {
    return std::ranges::any_of(QApplication::topLevelWidgets(), [](const QWidget* window) {
      return window->isVisible() && qobject_cast<const QMessageBox*>(window);
    });
  };
  EXPECT_TRUE(showsCard());
  // The card shows a résumé of the recruiter's, so it must not stay open for the next user.
  logIn(demo::BROKER);
  EXPECT_FALSE(showsCard());
}

TEST_F(RecruitersStream, PushMessagesLeadOnlyARecruiterToHisScreens) {
  const auto tapPush = [](const QString& type) {
    Framework::getInstance().broadcast(IMEvent::MIPUSH_CLICK, QString("mipush"), type);
  };
  enter();
  tapPush("zp_mgr");
  EXPECT_EQ(tab(), 1);
  tapPush("zp");
  EXPECT_EQ(tab(), 0);
  tapPush("zp_job");
  tapPush("zp_post");
  logIn(demo::BROKER);
  tapPush("zp_job");
  // One event for each of the two pushes he tapped. The broker's tap on "zp_job" added none.
  EXPECT_THAT(ear().heard, ElementsAre("showJobListView", "show_publish_view"));
}

}  // namespace
}  // namespace velmora
