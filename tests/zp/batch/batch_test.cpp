// Tests how a recruiter publishes the ready-made jobs that the server proposes for a kind of shop, such as a
// restaurant, and how job seekers are invited to them.
#include "zp/batch/Batch.h"
#include "../talent/Inviting.h"
#include "driver/Sight.h"
#include "events/CompanyEvents.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/zp/Jobs.h"
#include "runtime/UserInput.h"

namespace velmora {
namespace {

using testing::ElementsAre;

class BatchPublishing : public Inviting {
 protected:
  // Two types of shops, for which the app offers different ready-made jobs.
  static constexpr int RESTAURANT = ZPShopType::cg, GYM = ZPShopType::jsf;

  // Opens the picker by the app's own event, on top of whatever screen is open. Jobs are already
  // selected then: for a restaurant 服务员 and 收银员.
  void openPicker(int shopType = RESTAURANT) {
    Framework::getInstance().broadcast(ZPEvent::BATCH_PUBLISH_VIEW_EVENT, shopType);
    arriveAt("ZPRecruitJobsView");
  }
  // Numbers the seekers from `first`, so two calls can propose different people: (4, 1) gives 1 to
  // 4 and (4, 5) gives 5 to 8.
  void recommendSeveral(int count, int first = 1) {
    QJsonArray rows;
    for (int i = first; i < first + count; ++i) rows.append(seeker(i, QString("求职者%1").arg(i)));
    recommend(rows);
  }
  // Refers to the list in the server itself, so it shows each newly published job. The newest
  // comes first.
  QList<localserver::Job>& jobs() {
    return server.get<localserver::Jobs>().of(*server.get<localserver::People>().find(demo::RECRUITER.uid));
  }
  void expectSuccessScreen() {
    waitUntil([this] { return screen() == "ZPJobPublishSucessView"; }, 20);
    tap("返回");
    see("推荐求职者");
  }
};

TEST_F(BatchPublishing, FourSeekersForTheFirstTwoJobsAreInvitedAndCounted) {
  openPicker();
  tap("厨师长");
  recommendSeveral(4);
  // Keeps the invitations unanswered, so that the requests can be checked before the screen starts
  // to count.
  server["hire.pushjobseekerlist"].hold();
  tap("发布职位");
  ASSERT_EQ(jobs()[0].title, "厨师长");
  // Three jobs went out, and the newest is at 0. The first two of the picker are therefore at 2
  // and 1, and seekers are sought for these alone.
  EXPECT_THAT(server["hire.getjobseekerlist"].values("infoid"),
              ElementsAre(QString("%1,%2").arg(jobs()[2].id).arg(jobs()[1].id)));
  EXPECT_THAT(server["hire.pushjobseekerlist"].values("to_uids"),
              ElementsAre(QStringList({uidOf(1), uidOf(2), uidOf(3), uidOf(4)}).join(',')));

  server["hire.pushjobseekerlist"].release();
  for (int count = 1; count <= 4; ++count) {
    see(QString("正在向%1位求职者发送邀请！").arg(count));
    EXPECT_EQ(marks("pushedComplete.png"), count);
    // The button for a chat appears only with the last of the four invitations.
    EXPECT_EQ(shows("交谈"), count == 4);
  }
  see("共4位求职者收到邀请！");
  tap("查看更多求职者");
  arriveAt("ZPResumeSearchView");
  back();
  back();
  see("今日已向4位求职者发出邀请");
}

// The phone is slow, so the app handles the second tap late.
TEST_F(BatchPublishing, ADoubleTapThatEndsADescriptionPublishesNothing) {
  openPicker();
  tap("管理后厨");
  // Found once and used for all three touches: when the description has closed, 发布职位 lies at the
  // same place.
  const QPointF at = Sight(stage()).reached("确定").front().middle();
  touch(at);
  wait(0.7);
  // Makes the second touch older than the moment at which it is handled. The app has to judge it
  // by its age to see that it still belongs to the first.
  setNextTouchAge(300);
  touch(at);
  wait(1);
  EXPECT_EQ(server["hire.batchpublishjob"].count(), 0);
  // A touch without that age does publish, which proves that the place was right and the zero
  // above no accident.
  touch(at);
  waitUntil([this] { return server["hire.batchpublishjob"].count() == 1; });
}

TEST_F(BatchPublishing, TheHeaderLeadsHomeAndTheBackKeyToTheShop) {
  Framework::getInstance().broadcast(ZPEvent::BATCH_SHOPINFO_VIEW_EVENT, RESTAURANT);
  arriveAt("ZPBatchShopInfoView");
  openPicker();
  back();
  EXPECT_EQ(screen(), "ZPBatchShopInfoView");
  openPicker();
  // The header skips the shop's screen, although the picker was opened on top of it.
  tap("返回");
  EXPECT_EQ(screen(), "MainInterface");
}

TEST_F(BatchPublishing, ThreeSeekersAreNotInvited) {
  openPicker();
  // One fewer than the four of the first test, which are enough for invitations.
  recommendSeveral(3);
  tap("发布职位");
  expectSuccessScreen();
  EXPECT_EQ(server["hire.pushjobseekerlist"].count(), 0);
}

TEST_F(BatchPublishing, TheJobsArePublishedWhateverBecomesOfTheInvitations) {
  for (const auto& [command, shop] :
       {std::pair("hire.getjobseekerlist", GYM), {"hire.pushjobseekerlist", RESTAURANT}}) {
    // Without an answer to the search, nobody can be invited; in the second round the invitation
    // itself stays unanswered. Both rounds must still end on the success screen.
    server[command].next().silent();
    openPicker(shop);
    tap("发布职位");
    expectSuccessScreen();
    EXPECT_EQ(server[command].count(), 1);
  }
  EXPECT_EQ(reported("zpshow_jobpublish_sucess_view_1").size(), 2);
}

TEST_F(BatchPublishing, WhatWasChangedOutlastsAFailureAndArrivesAsTyped) {
  // Holds characters with a meaning in an encoded form or address, such as +, &, %, # and =, and a
  // line break. Each would be changed or cut off if it were sent unescaped.
  const QString typed = "懂C++ & 提成10%\n#急招 a=b";
  openPicker();
  tap("全选");
  // The first tap selects all jobs and the second clears them, so nothing is left to publish.
  tap("全选");
  tap("发布职位");
  EXPECT_EQ(hint(), "至少选择一个职位才能发布哦！");

  server["hire.getsalarylevels"].next().garble();
  tap("12000-20000/月");
  EXPECT_EQ(hint(), "网络不稳定，请稍后再试");
  server["hire.getsalarylevels"].next().refuse(-97, "薪资正在更新");
  tap("12000-20000/月");
  EXPECT_EQ(hint(), "薪资正在更新");
  tap("12000-20000/月");
  tap("面议");
  tap(Target("面议").near("厨师长"));
  tap("8000-12000/月");
  // One garbled, one refused and one good answer. The second choice of a salary, for 厨师长, uses the
  // list that arrived and asks for none.
  EXPECT_EQ(server["hire.getsalarylevels"].count(), 3);

  tap("管理后厨");
  type("管理后厨", typed);
  tap("确定");
  tap("厨师长");
  server["hire.batchpublishjob"].next().refuse();
  tap("发布职位");
  EXPECT_EQ(hint(), "职位发布失败，请稍后重试");
  tap("发布职位");

  const auto sent = server["hire.batchpublishjob"].last().values;
  // 厨师长 is the only job sent, because all others were cleared above. Text and salary have survived
  // the refusal of the first attempt.
  EXPECT_EQ(QJsonDocument::fromJson(sent.value("jobs").toUtf8()).array(),
            QJsonArray({QJsonObject{{"jobid", "5007"}, {"jobinfo", typed}, {"salid", "6"}, {"jobtitle", "厨师长"}}}));
  EXPECT_EQ(sent.value("check") + sent.value("source") + sent.value("PostSourceID"), "1620");
  EXPECT_EQ(jobs()[0].salary, "8000-12000");
}

TEST_F(BatchPublishing, TheDescriptionThatHeHasBegunAsTheAppEndedIsInItsFieldAgain) {
  const QString words = "早晚两班，包吃住，有厨师证优先";
  openPicker();
  tap("管理后厨");
  type("管理后厨", words);
  // The description was not confirmed with 确定, so this event is all that the app gets before it
  // ends.
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  restart();
  wait(3);
  openPicker();
  tap("管理后厨");
  EXPECT_TRUE(shows(words));
}

TEST_F(BatchPublishing, ASlowSuccessIsWaitedFor) {
  server["hire.getcompanyjoblist"].next().fail();
  openPicker();
  EXPECT_EQ(hint(), "网络问题，请稍后重试");
  EXPECT_FALSE(shows("发布职位"));
  back();
  openPicker();
  server["hire.batchpublishjob"].hold();
  tap("发布职位");
  // Still within the time that the app waits in silence; another test sees its message about a
  // missing reply within 91.
  wait(80);
  EXPECT_EQ(hint(), "");
  server["hire.batchpublishjob"].release();
  arriveAt("ZPFeedbackListView");
  EXPECT_EQ(server["hire.batchpublishjob"].count(), 1);
}

TEST_F(BatchPublishing, WhoLeavesEarlyIsToldTheOutcomeAndDoesNotSendTheSameJobsAgain) {
  const auto publishing = server["hire.batchpublishjob"];
  const auto publishAndLeave = [this] {
    openPicker();
    tap("发布职位");
    back();
    EXPECT_EQ(screen(), "MainInterface");
  };
  publishing.hold();
  publishAndLeave();
  // The same jobs again while the first request is held: the app must join that request, as the
  // count of 1 shows below.
  publishAndLeave();
  publishing.release();
  see("“服务员、收银员”发布成功");
  EXPECT_EQ(publishing.count(), 1);
  wait(READING);

  publishing.next().refuse(-1, "今日发布已达上限");
  openPicker(GYM);
  tap("发布职位");
  back();
  publishing.release();
  see("“健身教练、前台接待”今日发布已达上限");
}

TEST_F(BatchPublishing, TheOutcomeIsToldOnceWhileThePickerSlidesAway) {
  server["hire.batchpublishjob"].next().hold();
  openPicker();
  tap("发布职位");
  // Pressed directly and followed at once by the answer, which so arrives while the picker is
  // still leaving.
  stage().pressKey(KeyEvent::BACK);
  server["hire.batchpublishjob"].release();
  see("“服务员、收银员”发布成功");
  wait(1);  // until the picker has gone
  EXPECT_EQ(hint(), "“服务员、收银员”发布成功");
}

TEST_F(BatchPublishing, AnotherChoiceForTheSameShopIsAskedAboutWhileTheFirstIsOpen) {
  const auto publishing = server["hire.batchpublishjob"];
  publishing.next().hold();
  openPicker();
  tap("发布职位");
  back();
  openPicker();
  tap("厨师长");
  tap("发布职位");
  EXPECT_TRUE(alert().startsWith("“服务员、收银员”")) << alert().toStdString();
  EXPECT_EQ(publishing.count(), 1);
  tap("取消");
  // Deselects the two jobs whose outcome is open, so that no question is needed for the remaining
  // one.
  for (const char* job : {"服务员", "收银员"}) tap(job);
  tap("发布职位");  // publishes only the new job
  arriveAt("ZPFeedbackListView");
  EXPECT_EQ(QJsonDocument::fromJson(publishing.last().value("jobs").toUtf8()).array().size(), 1);
}

TEST_F(BatchPublishing, TheSameJobsOfferedToAnotherKindOfShopAreNotSentTwice) {
  const auto publishing = server["hire.batchpublishjob"];
  publishing.next().hold();
  openPicker();
  tap("发布职位");
  back();
  // This kind of shop has the same two jobs selected. The app must recognise them by the jobs, not
  // by the shop, and lead to the result of the first request.
  openPicker(ZPShopType::jb);
  tap("发布职位");
  publishing.release();
  arriveAt("ZPFeedbackListView");
  EXPECT_EQ(publishing.count(), 1);
}

TEST_F(BatchPublishing, AThirdJobGoesOutAloneWhenTheFirstTwoAreTakenLate) {
  for (const auto& [third, isAsked] : {std::pair("厨师长", false), {"传菜员", true}}) {
    SCOPED_TRACE(third);
    const qsizetype before = jobs().size();
    server["hire.batchpublishjob"].next().hold();
    openPicker();
    tap("发布职位");
    // In the second round the first two jobs are already published from the first round, so the
    // app asks before it repeats them.
    if (!alert().isEmpty()) tap("确定");
    wait(91);
    tap(third);
    if (isAsked) {
      tap("发布职位");
      EXPECT_TRUE(alert().startsWith("“服务员、收银员”")) << alert().toStdString();
      tap("取消");
    }
    server["hire.batchpublishjob"].release();
    see("发布成功");
    wait(READING);
    tap("发布职位");
    arriveAt("ZPFeedbackListView");
    // Two jobs from the late answer and one from the last tap: the first two were not sent a
    // second time.
    EXPECT_EQ(jobs().size(), before + 3);
    EXPECT_EQ(jobs().first().title, third);
    back();
  }
}

TEST_F(BatchPublishing, OnceTwoOfThemAreOutHisYesToThreePublishesNone) {
  const auto publishing = server["hire.batchpublishjob"];
  publishing.next().hold();
  openPicker();
  tap("发布职位");
  see("发布还没有收到回复，请先查看结果，再决定是否重试", 91);
  tap("厨师长");
  tap("发布职位");
  EXPECT_TRUE(alert().endsWith("没有收到回复，可能已经成功。确定仍要发布吗？")) << alert().toStdString();
  // The success arrives while the question is open, so the 确定 below answers a question that is out
  // of date.
  publishing.release();
  see("“服务员、收银员”发布成功");
  tap("确定");
  see("上一次已经成功，这一次没有发布");
  EXPECT_EQ(publishing.count(), 1);

  // The success has deselected these two, so the taps select them again and all three go out.
  for (const char* job : {"服务员", "收银员"}) tap(job);
  tap("发布职位");
  EXPECT_EQ(alert(), "“服务员、收银员”已发布，确定再发布一条吗？");
  tap("确定");
  arriveAt("ZPFeedbackListView");
  EXPECT_EQ(QJsonDocument::fromJson(publishing.last().value("jobs").toUtf8()).array().size(), 3);
}

TEST_F(BatchPublishing, TheFirstBackTakesOnlyTheCoverAwayWhileSeekersAreLookedFor) {
  const auto looking = server["hire.getjobseekerlist"];
  for (const bool byKey : {true, false}) {
    // Each round has its own shop and its own seekers, since the app would ask about repeated
    // jobs.
    openPicker(byKey ? RESTAURANT : GYM);
    recommendSeveral(4, byKey ? 1 : 5);
    looking.next().hold();
    tap("发布职位");
    // Both branches of the operator need the same type, hence the cast to void.
    byKey ? void(back()) : tap("返回");
    EXPECT_EQ(screen(), "ZPRecruitJobsView");
    // Tap again where the button 发布职位 was tapped. This must not publish the jobs a second time.
    touch({360, stage().height() - 60});
    looking.release();
    arriveAt("ZPFeedbackListView");
    back();
    arriveAt("MainInterface");
  }
  EXPECT_EQ(server["hire.batchpublishjob"].count(), 2);
  EXPECT_EQ(server["hire.pushjobseekerlist"].count(), 2);
}

TEST_F(BatchPublishing, WhileThePeopleOfAnotherJobAreStillOpenItSaysThatItIsDone) {
  const auto publishFor = [this](int shop, int first) {
    openPicker(shop);
    recommendSeveral(4, first);
    tap("发布职位");
    arriveAt("ZPFeedbackListView");
  };
  publishFor(RESTAURANT, 1);
  publishFor(GYM, 5);
  // The list of the first shop stays as it was, with its 求职者1, so only this hint tells of the
  // second success.
  EXPECT_EQ(hint(), "职位发布成功");
  see("求职者1");
  back();
  EXPECT_EQ(screen(), "MainInterface");
}

TEST_F(BatchPublishing, AChatIsNotDisturbedByTheOutcomeAndLeavesNoWayToPublishAgain) {
  for (const auto& [command, shop] : {std::pair("hire.batchpublishjob", RESTAURANT), {"hire.getjobseekerlist", GYM}}) {
    openPicker(shop);
    recommendSeveral(3);
    server[command].next().hold();
    tap("发布职位");
    server.get<localserver::ChatServer>().customers.say(uidOf(9).toULongLong(), demo::RECRUITER.uid, "还招人吗");
    tapNotification("还招人吗");
    arriveAt("ChatView");
    server[command].release();
    wait(2);
    EXPECT_EQ(screen(), "ChatView") << command;
    back();
    if (screen() == "ZPRecruitJobsView") tap("发布职位");
    // Two endings are right: the picker is back with nothing selected, so its button only gives
    // the hint, or the success screen follows.
    shows("发布职位") ? see("至少选择一个职位才能发布哦！") : arriveAt("ZPJobPublishSucessView");
    back();
    see("推荐求职者");
  }
}

}  // namespace
}  // namespace velmora
