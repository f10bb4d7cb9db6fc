/*
 * Plays a recruiter who works through applications, downloaded résumés, phone views and talks,
 * which are tabs of one screen. Most tests set the answers of the local server first, because
 * opening the screen already loads the list, then tap through the screen and compare what it shows
 * with the parameters the server received. Events broadcast through Framework stand for what
 * happens elsewhere in the app, such as a finished download. Negative checks follow a wait or a
 * visible text, so that they do not look at a screen that is still loading. One test needs no
 * screen and feeds JSON straight to the parser.
 */
#include "driver/Story.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/zp/MessageStream.h"
#include "localserver/zp/Resumes.h"
#include "runtime/TextField.h"
#include "screens/BusyCover.h"
#include "sql/proxy/ZPMessagesProxy.h"
#include "test_support/StandInWebEngine.h"
#include "ui/component/Label.h"
#include "zp/ZPEvents.h"
#include "zp/resumes/JobSeekerRows.h"
#include "zp/resumes/ZPResumeModel.h"

namespace velmora {
namespace {

using testing::Each;
using testing::ElementsAre;

// Answers on this path are wrapped differently from those of the hire commands: respCode tells
// whether the call worked, and respData holds the actual JSON as a string.
constexpr char PHONE_RECORDS[] = "/zhaopin/transimit/getphonenumber";

// The list begins with the applications of 陈小梅, 张伟强 and 林芳, all unread. The sixth job seeker has closed their
// résumé, so it cannot be opened.
class ResumeInbox : public Story {
 protected:
  void SetUp() override { logIn(demo::RECRUITER); }
  void open() {
    Framework::getInstance().broadcast(ZPEvent::SHOW_JOBSEEKER_VIEW_EVENT);
    see("投递简历");
  }
  // The assertion ends the loop when back() can go no further. It leaves only this helper, not the
  // test that called it.
  void returnToIt() {
    while (screen() != "ZPJobseekerView") ASSERT_TRUE(back());
  }
  // The filter is found by the text on its button, which is the chosen option once there is one,
  // as in choose("21-30岁", "16-20岁").
  void choose(const QString& filter, const QString& option) {
    tap(filter);
    tap(option);
  }
  localserver::Route lists() { return server["hire.resumelist"]; }
  localserver::Person& recruiter() { return *server.get<localserver::People>().find(demo::RECRUITER.uid); }
  // These are the server's own records, not copies: a test that changes one changes what later
  // requests are answered.
  QList<localserver::FiledResume>& filed() { return server.get<localserver::Resumes>().filedBy(recruiter()); }
  // Nothing on a row says in words that it is unread, so the text colour of its job line is
  // compared.
  bool looksUnread(const QString& name) { return get<Label>(Target("应聘职位").near(name)).style()->color == 0x40352D; }
};

TEST(ResumeRecord, IsReadLoosely) {
  // Numbers may come as strings and the other way round: "31.9" becomes the age 31, and the number
  // 12 the string "12". For isread the type matters, since the string "0" gives a read résumé and
  // the number 0 an unread one.
  const ZPResumePtr loose =
      parseResume(Json::parse(R"({"resumeid":7,"sex":"1","age":"31.9","isread":"0","sortid":"77","ruserid":12})"));
  EXPECT_EQ(std::tuple(loose->resumeID, loose->sex, loose->age, loose->sortDate, loose->ruserId),
            std::tuple(7, "男", 31, 77, "12"));
  EXPECT_TRUE(loose->isRead && loose->isGive && !loose->isClose);

  const ZPResumePtr plain = parseResume(Json::parse(R"({"isread":0,"isfree":null,"isdel":1})"));
  EXPECT_EQ(plain->sex, "女");
  EXPECT_TRUE(!plain->isRead && !plain->isGive && plain->isClose);
}

TEST_F(ResumeInbox, AFailedPageIsAskedForAgainAndNothingIsListedTwice) {
  lists().with("p", "2").next().fail();
  open();
  QStringList seen;
  // Each try overwrites seen, so the counts below are those of a single pass through the list, the
  // first that reaches the 65th applicant.
  waitUntil([&] { return (seen = scrollToEnd()).contains(filed()[64].resume->name); }, 60);
  for (const auto& one : filed().mid(0, 65)) EXPECT_EQ(seen.count(one.resume->name), 1) << one.id;
  // A closed résumé shows its notice in place of the job line, so the two together must make up
  // all 65 rows.
  EXPECT_EQ(seen.filter("应聘职位").size() + seen.count("该求职者已关闭简历"), 65);
  EXPECT_THAT(lists().values("p"), ElementsAre("1", "2", "2", "3", "4"));
}

TEST_F(ResumeInbox, ARefusalIsNoEmptyList) {
  lists().next().say(R"({"resultcode":-1,"result":[]})");
  open();
  EXPECT_EQ(hint(), RESUME_NETWORK_TROUBLE);
  readHints();
  tap("重试");
  see("陈小梅");
}

TEST_F(ResumeInbox, FiltersCombineAndTheLastChoiceCounts) {
  open();
  // The first list is still unanswered while both filters are chosen. Its late answer must not
  // replace the list for the last choice.
  lists().next().hold();
  choose("职位", "厨师长");
  choose("年龄", "21-30岁");
  lists().release();
  see("应聘职位：厨师长");
  EXPECT_EQ(lists().last().values.value("pid"), demo::CHEFS_JOB);
  EXPECT_EQ(lists().last().values.value("age"), "2");
  EXPECT_FALSE(lists().last().values.contains("edu"));
  EXPECT_THAT(texts().filter("岁 /"), testing::Each(testing::Truly([](const QString& line) {
                return line.contains(QRegularExpression(" (2[1-9]|30)岁"));
              })));

  tap("下载");
  tap("投递");
  choose("经验", "10年以上");
  choose("21-30岁", "16-20岁");
  see("没有满足条件的应聘简历，换个条件试下吧！");
  // Taking a condition back sends age as 0 rather than leaving it out, while a filter that was
  // never touched, such as edu above, is not sent. The experience chosen before stays.
  choose("16-20岁", "不限");
  see("年龄");
  EXPECT_EQ(lists().last().values.value("age"), "0");
  EXPECT_EQ(lists().last().values.value("exper"), "6");
}

TEST_F(ResumeInbox, OptionsAreKeptButHisJobsGoWithHim) {
  // The first request for these options never gets an answer, so 大专 can only be chosen if they are
  // asked for again. The ages did arrive and are kept across the login, whereas the jobs belong to
  // the recruiter and are loaded twice.
  server["hire.edulist"].next().silent();
  open();
  logIn(demo::RECRUITER);
  open();
  choose("学历", "大专");
  EXPECT_EQ(server["hire.agelist"].count(), 1);
  EXPECT_EQ(server["hire.deliverpositions"].count(), 2);
}

TEST_F(ResumeInbox, AJobThatHasItsFirstApplicantSinceCanBeChosen) {
  open();
  back();
  // The title changes between two visits, so the second must fetch the jobs again. A job is
  // offered by its work alone: 大宁店 店长 9000元 becomes 店长.
  for (localserver::FiledResume& one : filed())
    if (one.job.work() == "厨师长") one.job.title = "大宁店 店长 9000元";
  open();
  choose("职位", "店长");
}

TEST_F(ResumeInbox, TheSameWorkInTwoShopsIsToldApart) {
  // 陆家嘴店 has a 服务员 too. With the work alone both options would read the same, so the shop is put
  // in front.
  for (localserver::FiledResume& one : filed())
    if (one.job.work() == "厨师长") one.job.title = "大宁店 服务员 5000元";
  open();
  choose("职位", "大宁店 服务员");
  see("大宁店 服务员");
  tap("大宁店 服务员");
  see("陆家嘴店 服务员");
}

TEST_F(ResumeInbox, AFilterWithoutOptionsAsksForThemAgainWhenItIsOpened) {
  server["hire.edulist"].next(2).fail();
  open();
  tap("学历");
  wait(1);
  tap("学历");  // closes the empty list of options
  // The option without an id is left out because there would be nothing to send for it. The result
  // code 7 does not keep 大专 from being offered.
  server["hire.edulist"].next().say(
      R"({"resultcode":7,"result":[{"eduname":"小学"},{"eduid":4,"eduname":"大专"},{"eduid":5}]})");
  tap("学历");
  EXPECT_FALSE(shows("小学"));
  tap("大专");
  EXPECT_EQ(lists().last().values.value("edu"), "4");
}

TEST_F(ResumeInbox, AFilterThatIsOpenedEarlyShowsTheFirstOptionsThatCome) {
  server["hire.edulist"].hold();
  open();
  tap("学历");
  // Only the first request is answered here; the list that is already open must fill from it
  // without another tap.
  server["hire.edulist"].release(0);
  tap("硕士");
  EXPECT_EQ(lists().last().values.value("edu"), "6");
}

TEST_F(ResumeInbox, AFilterThatIsOpenedIsFilledThoughAnEarlierReadHasFailed) {
  server["hire.edulist"].next().fail();
  server["hire.edulist"].hold();
  open();
  tap("学历");
  server["hire.edulist"].release(0);
  wait(1);
  server["hire.edulist"].release();
  tap("硕士");
}

TEST_F(ResumeInbox, AFilterThatHasNothingToChooseOpensEmptyAndClosesByATap) {
  server["hire.deliverpositions"].next().say(R"({"resultcode":0,"result":[]})");
  server["hire.deliverpositions"].next().fail();
  open();
  tap("职位");
  wait(1);
  EXPECT_EQ(hint(), "");
  tap("职位");
  tap("陈小梅");
  see("简历详情");
}

TEST_F(ResumeInbox, OnlyAVipHasGroups) {
  open();
  tap("分组");
  see("操作：");
  EXPECT_EQ(lists().last().values.value("gid"), "0");
  tap(Target("分组").nth(0));
  tap("不合适");
  see("该分组下暂无简历");
  for (auto& one : filed()) one.group = 0;
  // An empty group and a recruiter who has grouped nobody have different notices, so every group
  // is cleared before the filter is lifted.
  choose("不合适", "不限");
  see("您没有已分组的简历哦");

  recruiter().recruiter["isvip"] = 0;
  // The changed status takes effect with a new login. Waiting for 交谈 then makes sure the tabs are
  // there before 分组 is found missing.
  logIn(demo::RECRUITER);
  open();
  see("交谈");
  EXPECT_FALSE(shows("分组"));
}

TEST_F(ResumeInbox, AnOpenedResumeIsReadUnlessTheServerWasNotTold) {
  open();
  server["hire.resumeread"].next().fail();
  tap("陈小梅");
  returnToIt();
  EXPECT_TRUE(looksUnread("陈小梅"));
  tap("陈小梅");
  returnToIt();
  EXPECT_FALSE(looksUnread("陈小梅"));
  EXPECT_TRUE(filed()[0].read);
  const ZPResumePtr card = ZPMessagesProxy::getInstance().getData().at(0);
  EXPECT_TRUE(card->name == "陈小梅" && card->isRead);

  tap("该求职者已关闭简历");
  tap(icon("call_normal.png").near("张伟强"));
  EXPECT_EQ(screen(), "ZPJobseekerView");
  EXPECT_THAT(opened, ElementsAre(QUrl("tel:" + filed()[1].resume->phone)));

  // A résumé can be marked as read without being in this list. The event must then not add an
  // entry for it.
  const auto talent = std::make_shared<ZPResumeVo>();
  talent->resumeID = 4711;
  Framework::getInstance().broadcast(ZPResumeListEvent::SET_READ, talent);
  settle();
  EXPECT_EQ(ZPMessagesProxy::getInstance().getDataCount(4711), 0);
  // Both requests come from opening 陈小梅, the failed one included. The closed résumé, the phone
  // call and the event send none.
  EXPECT_EQ(server["hire.resumeread"].count(), 2);
}

TEST_F(ResumeInbox, ANumberThatComesWithTheResumeIsOnEachOfItsRowsAndOnNoOther) {
  const auto& resumes = server.get<localserver::Resumes>();
  QJsonObject application = resumes.row(filed()[0]);
  application["phone"] = "";
  QJsonObject another = application;
  another["id"] = 4711;
  // This is the answer to every later request. The one set with next() below goes before it once,
  // so the three rows arrive on the first page and nothing follows.
  lists().say(R"({"resultcode":0,"result":[]})");
  const QJsonArray rows{application, another, resumes.row(filed()[1])};
  // The answer has no result code. Its rows are shown all the same: the code would only tell why there are none.
  lists().next().say(QJsonDocument(QJsonObject{{"result", rows}}).toJson());
  open();
  tap(Target("陈小梅").nth(0));
  returnToIt();
  for (const int row : {0, 1, 2}) tap(icon("call_normal.png").nth(row));
  const QUrl number("tel:" + filed()[0].resume->phone);
  EXPECT_THAT(opened, ElementsAre(number, number, QUrl("tel:" + filed()[1].resume->phone)));
}

TEST_F(ResumeInbox, TheNextApplicantIsNotOneWhoWasDeleted) {
  auto& stream = server.get<localserver::MessageStream>();
  const QString name = stream.apply(recruiter().uid);
  open();
  tap(name);
  tap("删除");
  tap("确定");
  returnToIt();
  const QString next = stream.apply(recruiter().uid);
  pull();
  see(next);
  EXPECT_NE(next, name);
}

TEST_F(ResumeInbox, FollowsDownloadsAndDeletionsBehindOtherTabs) {
  auto& resumes = server.get<localserver::Resumes>();
  open();
  tap("下载");
  see("求职意向");
  tap("电话");
  const auto downloaded = resumes.download(recruiter(), *filed()[1].resume);
  Framework::getInstance().broadcast(ZPResumeEvent::RESUME_DOWNLOAD_COMPLETE_EVENT);
  tap("下载");
  see("张伟强");

  // The event carries the downloaded record, yet the application of the same person must go from
  // the other tab as well.
  Framework::getInstance().broadcast(ZPResumeListEvent::GET_DEL_RESUME, parseResume(Json(resumes.row(downloaded))));
  EXPECT_FALSE(shows("张伟强"));
  tap("投递");
  see("陈小梅");
  EXPECT_FALSE(shows("张伟强"));
}

TEST_F(ResumeInbox, WhoReturnsFromADownloadedResumeIsWhereHeWas) {
  open();
  tap("下载");
  scrollToEnd();
  const QString lastOne = filed().last().resume->name;
  tap(lastOne);
  returnToIt();
  EXPECT_TRUE(shows(lastOne));

  // One more résumé was downloaded, so the list must be loaded again, but not scroll while the recruiter reads it.
  server.get<localserver::Resumes>().download(recruiter(), *filed()[1].resume);
  Framework::getInstance().broadcast(ZPResumeEvent::RESUME_DOWNLOAD_COMPLETE_EVENT);
  // Gives the reload time to finish; if it moved the list, the last row would be out of sight.
  wait(1);
  EXPECT_TRUE(shows(lastOne));
  scrollTo("张伟强");
}

TEST_F(ResumeInbox, AViewerWithoutANumberIsChattedWithAndKeepsHisJob) {
  server.get<localserver::ChatServer>().customers.pace = localserver::Pace::silent();
  open();
  tap("电话");
  server["user.query"].next().hold();
  tap("访客3189");
  EXPECT_TRUE(shows(a<BusyCover>()));
  server["user.query"].release();
  waitUntil([this] { return screen() == "ChatView"; });
  // The < must come through as text and not be taken for the start of markup.
  type(a<TextField>(), "您好，1<2 还在找工作吗");
  tap("发送");
  returnToIt();
  tap("交谈");
  see("访客3189(在线)");
  see(Target("关注职位：厨师长").near("访客3189(在线)"));
  see("您好，1<2 还在找工作吗");
  EXPECT_FALSE(shows("Velmora团队"));

  auto& customers = server.get<localserver::ChatServer>().customers;
  customers.say(demo::ZHANG_WEIQIANG, demo::RECRUITER.uid, "明天可以面试");
  see("明天可以面试");
  EXPECT_LT(texts().indexOf("明天可以面试"), texts().indexOf("您好，1<2 还在找工作吗"));

  customers.pace = localserver::Pace::instant();
  tap("访客3189(在线)");
  type(a<TextField>(), "方便来面试吗");
  tap("发送");
  see("好的，谢谢");
}

TEST_F(ResumeInbox, TheTalksStayWhereHeReadsThem) {
  auto& customers = server.get<localserver::ChatServer>().customers;
  for (const auto* const person : server.get<localserver::People>().all().first(20))
    if (!person->isMerchant()) customers.say(person->uid, demo::RECRUITER.uid, "您好");
  open();
  tap("交谈");
  drag(a<ZPJobseekerChatRenderer>().nth(4), {0, -0.4});
  const auto talk = texts().filter("线)").value(3);
  // The row is looked up by the text of the talk each time, since the talk may move to another row
  // when the list changes.
  const auto placeOfTalk = [&] { return get<ZPJobseekerChatRenderer>(talk).toStage({0, 0}).y(); };
  const double place = placeOfTalk();
  customers.say(demo::ZHANG_WEIQIANG, demo::RECRUITER.uid, "明天可以面试");
  wait(1);
  // The new message goes above this talk, so the list has to make up for the added height to keep
  // it at the same place.
  EXPECT_EQ(placeOfTalk(), place);
  drag(a<ZPJobseekerChatRenderer>().nth(2), {0, 0.7});
  see("明天可以面试");
}

TEST_F(ResumeInbox, AViewerWithANumberHasHisResumeOpened) {
  const auto& all = server.get<localserver::Resumes>().all();
  // Finds the first résumé whose closed is false; the first phone record is expected to be of that
  // person.
  const QString id = QString::number(std::ranges::find(all, false, &localserver::Resume::closed)->id);
  open();
  tap("电话");
  tap(Target("查看了您的电话").nth(0));
  EXPECT_TRUE(StandInWebEngine::newest->loaded.join(' ').endsWith(id));
  tap("删除");
  tap("确定");
  EXPECT_EQ(server["hire.delresume"].values("rid"), QStringList(id));
}

TEST_F(ResumeInbox, PhoneRecordsMayTakeAMinuteTellTheirFailuresAndSkipNoPage) {
  open();
  // The answer takes 50 seconds, so the wait below is given 55.
  server[PHONE_RECORDS].next().late(50'000);
  tap("电话");
  see("查看了您的电话", 55);
  // A refusal within respData is shown in the server's words. An outer error such as ppu means
  // nothing to the recruiter, and a null has no message, so both give the general text.
  const std::pair<const char*, const char*> answers[] = {
      {R"({"respCode":0,"respData":"{\"resultcode\":-2,\"resultmsg\":\"账号被冻结\"}"})", "账号被冻结"},
      {R"({"respCode":7,"errMsg":"ppu"})", RESUME_NETWORK_TROUBLE},
      {R"({"respCode":0,"respData":"null"})", RESUME_NETWORK_TROUBLE}};
  for (const auto& [page, said] : answers) {
    server[PHONE_RECORDS].next().say(page);
    pull();
    EXPECT_EQ(hint(), said);
    readHints();
  }
  server[PHONE_RECORDS].with("p", "2").next().fail();
  // 45 records in one pass prove that the failed second page was fetched again and not left as a
  // gap.
  waitUntil([this] { return scrollToEnd().filter("查看了您的电话").size() == 45; }, 60);
}

TEST_F(ResumeInbox, OneJobHasAListOfItsOwn) {
  for (auto& one : filed()) one.job = filed()[1].job;
  Framework::getInstance().broadcast(ZPEvent::SHOW_RESUME_LIST_VIEW, QString(demo::CHEFS_JOB),
                                     QString("浦东八佰伴店高级厨师长"));
  // The title has 11 characters, of which the first 10 are kept before the dots.
  see("浦东八佰伴店高级厨师...");
  see("张伟强");
  scrollToEnd();
  EXPECT_THAT(lists().values("pid"), Each(demo::CHEFS_JOB));
  back();
  Framework::getInstance().broadcast(ZPEvent::SHOW_RESUME_LIST_VIEW, QString(demo::WAITERS_JOB), QString("保洁"));
  see("还没有收到过该职位下的应聘简历哦！");
  for (auto& one : filed()) one.job.id = demo::WAITERS_JOB;
  tap("刷新");
  see("张伟强");
}

TEST_F(ResumeInbox, EachSelectionOfATabIsReported) {
  open();
  tap("投递");
  tap("电话");
  tap(icon("call_normal.png").nth(0));
  // Opening the screen already selects 投递, and the tap selects it again, which makes 2.
  const std::pair<const char*, int> expected[] = {{"zpclick_apply_tab_1", 2},
                                                  {"zpshow_apply_tab_1", 2},
                                                  {"zp_show_tab_view_phone", 1},
                                                  {"zpresumelist_call", 1},
                                                  {"zpclick_phone_detail_1", 1}};
  for (const auto& [key, count] : expected) EXPECT_EQ(reported(key).size(), count) << key;
  // Selecting the tab again is reported but does not load its list a second time.
  EXPECT_EQ(lists().count(), 1);
}

}  // namespace
}  // namespace velmora
