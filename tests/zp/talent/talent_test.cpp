// Tests the list of recommended job seekers, the invitations to them, and the way into their chat.
#include <QtCore/QRegularExpression>

#include "Inviting.h"
#include "chat/view/ChatView.h"
#include "events/NotificationEvents.h"
#include "localserver/zp/MessageStream.h"
#include "localserver/zp/Resumes.h"
#include "sql/proxy/FriendProxy.h"
#include "sql/proxy/ZPMessagesProxy.h"
#include "ui/lists/PullDropList.h"
#include "user/Profile.pb.h"
#include "utils/Json.h"
#include "zp/stream/Stream.h"

namespace velmora {
namespace {

using testing::ElementsAre;

// The stories of the list of recommended job seekers. Its tests queue a list with recommend()
// before they open the screen; without one, the server sends its own 36 job seekers.
class RecommendedSeekers : public Inviting {
 protected:
  // Also closes the guide, which appears on the first visit only. A test that opens the list again
  // must tap the row itself, because "知道了" is missing then.
  void openList() {
    tap("推荐求职者");
    tap("知道了");
  }
  static Target tick(const QString& name) { return a<TickArea>().near(name); }
  // Finds just these five one-letter names, in the order of the screen, so the rows of a test have
  // to use them.
  QStringList names() { return texts().filter(QRegularExpression("^[甲乙丙丁戊]$")); }
};

TEST_F(RecommendedSeekers, TheInvitedComeFirstAndEachRowTellsWhatIsKnown) {
  recommend({seeker(1, "甲", {{"sortid", 10}, {"distance", "999.5"}}),
             seeker(2, "乙", {{"sortid", 9}, {"distance", 1250}}),
             seeker(3, "丙", {{"sortid", 1}, {"ispush", false}, {"distance", "远"}, {"focusjob", ""}}),
             seeker(4, "丁",
                    {{"sortid", 10},
                     {"isresume", 1},
                     {"applyjob", "店长"},
                     {"position", "浦东"},
                     {"sex", "1"},
                     {"age", 28},
                     {"educational", "大专"}}),
             seeker(5, "戊", {{"uid", "1,2"}})});
  openList();
  // 丙 leads although his sortid is 1, being the one who counts as invited. Of the others, 9 stands
  // before 10, while 4 goes before 3 in another test; this fits a comparison as text, larger
  // first. 戊 is left out: his uid "1,2" is not one number, and a comma separates the uids of an
  // invitation.
  EXPECT_THAT(names(), ElementsAre("丙", "乙", "甲", "丁"));
  // Below 1000 the distance is given in metres, from there on in kilometres with one decimal, so
  // 1250 becomes 1.3. "远" is no number and gives no text.
  EXPECT_THAT(texts().filter("距您"), ElementsAre("距您1.3公里", "距您999.5米"));
  EXPECT_TRUE(shows("求职店长岗位") && shows("浦东 / 男 / 28 / 大专") && shows("共1位求职者收到邀请！"));
  EXPECT_FALSE(shows("关注岗位"));
  EXPECT_FALSE(server["hire.getjobseekerlist"].last().values.contains("infoid"));
}

TEST_F(RecommendedSeekers, WhoseResumeIsDeletedIsGone) {
  auto& resumes = server.get<localserver::Resumes>();
  // The number serves twice, as the seeker's and as the index of the résumé. The résumé is filed
  // with the recruiter first, so that he can open and delete it.
  const auto withResume = [&](int uid, const char* name) {
    const localserver::Resume& resume = resumes.all()[size_t(uid)];
    resumes.download(*server.get<localserver::People>().find(demo::RECRUITER.uid), resume);
    return seeker(uid, name, {{"isresume", 1}, {"resumeid", resume.id}, {"resumeurl", "http://127.0.0.1/1"}});
  };
  recommend({withResume(1, "甲"), withResume(2, "乙")});
  openList();
  const auto erase = [&](const char* name) {
    tap(name);
    tap("删除");
    tap("确定");
    // The deletion leads back to the list, which must have lost the row and lowered its count
    // without a new visit.
    arriveAt("ZPTalentSelectionListView");
  };
  erase("甲");
  EXPECT_THAT(names(), ElementsAre("乙"));
  see("为您优选公司附近1位适合的求职者");
  erase("乙");
  see("为您优选公司附近0位适合的求职者");
}

TEST_F(RecommendedSeekers, OnlyTheTickedAreInvitedAndARefusalKeepsTheTicks) {
  recommend({seeker(1, "甲", {{"sortid", 3}}), seeker(2, "乙", {{"sortid", 2}}), seeker(3, "丙", {{"sortid", 4}})});
  openList();
  see("为您优选公司附近3位适合的求职者");
  // Everybody is ticked at first, so this tap clears the ticks and the next one sets them again.
  tap("全选");
  tap("发送邀请");
  EXPECT_EQ(hint(), "至少选择一个求职者后才能发送邀请哦！");
  tap("全选");
  tap(tick("乙"));
  EXPECT_TRUE(shows(icon("radioNormal.png")));

  server["hire.pushjobseekerlist"].next().refuse(-2, "今日邀请次数已用完");
  tap("发送邀请");
  EXPECT_EQ(hint(), "今日邀请次数已用完");
  server["hire.pushjobseekerlist"].next().hold();
  tap("发送邀请");
  // The held answer makes the sending slow. It must not be given up or sent a second time
  // meanwhile.
  wait(10);
  server["hire.pushjobseekerlist"].release();
  arriveAt("ZPFeedbackListView");
  see("共2位求职者收到邀请！");
  // 丙 has sortid 4 and 甲 has 3, hence this order. The refused and the repeated request are equal,
  // which shows that the refusal has left the ticks alone.
  const QString ticked = uidOf(3) + "," + uidOf(1);
  EXPECT_THAT(server["hire.pushjobseekerlist"].values("to_uids"), ElementsAre(ticked, ticked));

  back();
  see("今日已向2位求职者发出邀请");
  // Three taps: without a tick, refused, and successful. The tap that sent nothing is reported
  // too.
  EXPECT_EQ(reported("zpclick_sendinvitation_button_1").size(), 3);
}

TEST_F(RecommendedSeekers, TheirRowInTheMessagesStandsWhereTheInvitationsWentOut) {
  const QString earlier = server.get<localserver::MessageStream>().apply(demo::RECRUITER.uid);
  see(earlier);
  // Before the invitation the newer application stands above the row. Sending renews the place of
  // the row, so the order is reversed at the end.
  EXPECT_GT(texts().indexOf("推荐求职者"), texts().indexOf(earlier));
  get<PullDropList>().list->scrollTo(9);
  tap("推荐求职者");
  tap("知道了");
  tap("发送邀请");
  while (screen() != "MainInterface") ASSERT_TRUE(back());
  see("位求职者发出邀请");
  EXPECT_LT(texts().indexOf("推荐求职者"), texts().indexOf(earlier));
}

TEST_F(RecommendedSeekers, NobodyIsInvitedToAMerchantWithoutAJob) {
  openList();
  // The jobs vanish after the list is open, so the condition has to be checked when he sends, not
  // when he enters.
  server.get<localserver::Jobs>().of(*server.get<localserver::People>().find(demo::RECRUITER.uid)).clear();
  tap("发送邀请");
  EXPECT_EQ(hint(), "发布职位后才能邀请求职者");
  EXPECT_EQ(screen(), "ZPTalentSelectionListView");
}

TEST_F(RecommendedSeekers, TheSamePeopleAreInvitedOnceThoughTheirListIsAnother) {
  const auto inviting = server["hire.pushjobseekerlist"];
  // The first invitation is still under way when the second is sent.
  inviting.next().hold();
  for (int time = 1; time <= 2; ++time) {
    // The second time, the two job seekers have changed places in the list.
    recommend({seeker(1, "甲", {{"sortid", time}}), seeker(2, "乙", {{"sortid", 3 - time}})});
    tap("推荐求职者");
    if (time == 1) tap("知道了");
    tap("发送邀请");
    if (time == 1) back();
  }
  inviting.release();
  arriveAt("ZPFeedbackListView");
  see("共2位求职者收到邀请！");
  EXPECT_EQ(inviting.count(), 1);
}

TEST_F(RecommendedSeekers, WhoStandsInTwoListsIsInvitedOnce) {
  const auto inviting = server["hire.pushjobseekerlist"];
  inviting.next().hold();
  recommend({seeker(1, "甲"), seeker(2, "乙")});
  openList();
  tap("发送邀请");
  back();
  recommend({seeker(2, "乙"), seeker(3, "丙")});
  tap("推荐求职者");
  tap("发送邀请");
  // 乙 is part of the invitation that is still on its way, so the app asks before it invites him
  // again. Without his tick no question comes, and 丙 is invited alone.
  waitUntil([this] { return alert().contains("确定仍要邀请吗？"); });
  tap("取消");
  tap(tick("乙"));
  tap("发送邀请");
  inviting.release();
  EXPECT_THAT(inviting.values("to_uids"), ElementsAre(uidOf(1) + "," + uidOf(2), uidOf(3)));
}

TEST_F(RecommendedSeekers, ANoticeLeavesTheOpenListAsHeHasTickedIt) {
  recommend({seeker(1, "甲"), seeker(2, "乙")});
  openList();
  tap(tick("乙"));
  // The push would open this same list. Loading it anew would bring the server's own job seekers
  // and set the ticks again.
  Framework::getInstance().broadcast(IMEvent::MIPUSH_CLICK, QString("mipush"), QString("zp_rencai"));
  wait(1);
  tap("发送邀请");
  see("共1位求职者收到邀请！");
  EXPECT_EQ(server["hire.pushjobseekerlist"].last().value("to_uids"), uidOf(1));
}

TEST_F(RecommendedSeekers, AResumeOpensWithoutLeavingACardAndItsInvitationShowsInTheList) {
  recommend({seeker(1, "甲"),
             seeker(2, "乙",
                    {{"isresume", 1},
                     {"resumeid", QString(localserver::ids::RESUMES[201])},
                     {"sortid", 1},
                     {"resumeurl", server.webAddress() + "/zhaopin/resume?rid=" + localserver::ids::RESUMES[201]}})});
  openList();
  const int cards = ZPMessagesProxy::getInstance().getTotalCount();
  tap("甲");
  EXPECT_EQ(hint(), "该求职者没有简历。发送邀请后，您可以和此求职者直接交谈哦~");
  tap("乙");
  arriveAt("TalentResumeView");
  // The answer comes after he has left the résumé, so the list has to learn of the invitation by
  // itself.
  server["hire.pushjobseekerlist"].hold();
  tap("发送邀请");
  back();
  server["hire.pushjobseekerlist"].release();
  see("共1位求职者收到邀请！");
  // 乙 moves to the top as the invited one, although his sortid of 1 is lower than the 5 of 甲.
  EXPECT_THAT(names(), ElementsAre("乙", "甲"));
  // Opening a résumé from this list neither adds a card to the messages nor reports it as read
  // there.
  EXPECT_EQ(ZPMessagesProxy::getInstance().getTotalCount(), cards);
  EXPECT_EQ(server["hire.resumeread"].count(), 0);
}

TEST_F(RecommendedSeekers, TalkingMakesAStrangerAContactWithTheJob) {
  recommend({seeker(1, "甲", {{"ispush", "true"}}), seeker(2, "乙", {{"ispush", "true"}, {"uid", "77"}}),
             seeker(3, "丙", {{"ispush", "true"}, {"isresume", 1}, {"applyjob", "店长"}})});
  openList();
  EXPECT_FALSE(shows("发送邀请"));
  // The server answers with somebody else's profile. It must be treated as a failure, so that 77
  // does not become a contact, which is checked below.
  proto::user::CUserQueryResp another;
  another.add_user_results()->set_uid(uidOf(9).toULongLong());
  server["user.query"].next().say(QByteArray::fromStdString(another.SerializeAsString()));
  tap(Target("交谈").near("乙"));
  EXPECT_EQ(hint(), "网络有问题，请稍后重试");
  tap(Target("交谈").near("丙"));
  arriveAt("ChatView");
  tap("返回");
  tap(Target("交谈").near("甲"));
  arriveAt("ChatView");
  see("对方已收到您的应聘邀请");
  type(a<TextField>(), "您好");
  tap("发送");
  tap("返回");
  tap(Target("交谈").near("甲"));
  see("您好");
  // The greeting about the invitation belongs to a chat without messages. As soon as he has
  // written something, it is gone.
  EXPECT_FALSE(shows("对方已收到您的应聘邀请"));

  const std::vector<FriendRow> contacts = FriendProxy::getInstance().check_FriendsList();
  EXPECT_EQ(std::ranges::count(contacts, "77", &FriendRow::uid), 0);
  // The job is stored with the contact. For 甲, who has no résumé, it is the focusjob; for 丙 it is
  // the job he applied for.
  for (const auto& [number, tag] : {std::pair(1, "zhaopin{;}保安员"), {3, "zhaopin{;}店长"}}) {
    const auto stored = std::ranges::find(contacts, uidOf(number), &FriendRow::uid);
    ASSERT_NE(stored, contacts.end());
    EXPECT_EQ(stored->tid, 2);
    EXPECT_EQ(stored->businessData, tag);
  }
  tap("返回");
  tap("甲");
  arriveAt("ChatView");

  // If the chat is opened from a screen that knows no job, the chat keeps the job that is stored with it.
  Framework::getInstance().broadcast(ZPMessageEvent::TO_CHAT_VIEW_FROM_RESUME, ZPChatVO{uidOf(1), {}});
  // A count of 1 means that the empty job has neither overwritten the stored one nor added a
  // second contact.
  EXPECT_EQ(
      std::ranges::count(FriendProxy::getInstance().check_FriendsList(), "zhaopin{;}保安员", &FriendRow::businessData),
      1);
}

TEST_F(RecommendedSeekers, AChatThatIsReadyLateDoesNotFollowTheRecruiter) {
  recommend({seeker(1, "甲", {{"ispush", "true"}})});
  openList();
  // The chat needs the looked-up profile before it can open. He has left the list by the time it
  // arrives, so it must open nothing.
  server["user.query"].hold();
  tap("交谈");
  back();
  server["user.query"].release();
  wait(2);
  EXPECT_EQ(screen(), "MainInterface");
}

TEST_F(RecommendedSeekers, OfTwoWhoAreLookedUpTheLastOneIsTalkedTo) {
  recommend({seeker(1, "甲", {}), seeker(2, "乙", {})});
  openList();
  server["user.query"].hold();
  // Broadcast directly, so that both lookups are under way at once, as the wait for two held calls
  // confirms.
  for (const int number : {1, 2})
    Framework::getInstance().broadcast(ZPMessageEvent::TO_CHAT_VIEW_FROM_RESUME, ZPChatVO{uidOf(number), {}});
  waitUntil([this] { return server["user.query"].held() == 2; });
  // Answers the older lookup first. It is out of date since the second request and must not open a
  // chat.
  server["user.query"].release(0);
  wait(1);
  EXPECT_NE(screen(), "ChatView");
  server["user.query"].release();
  arriveAt("ChatView");
  EXPECT_EQ(get<ChatView>().partner()->uid, uidOf(2));
}

TEST_F(RecommendedSeekers, AListThatFailsCanBeTriedAgainAndTheGuideComesOnce) {
  // The two unanswered requests count as one failure for the user. The list that is no list is the
  // second, which makes the two reports below, and the second "重试" succeeds.
  server["hire.getjobseekerlist"].next(2).silent();
  openList();
  see("网络有问题，请稍后重试", 16);
  server["hire.getjobseekerlist"].next().say(R"({"resultcode":0,"result":"none"})");
  tap("重试");
  tap("重试");
  see("为您优选公司附近36位适合的求职者");
  EXPECT_EQ(reported("zpshow_tanlantlist_fail_1").size(), 2);

  restart();
  tap("推荐求职者");
  see("发送邀请");
  EXPECT_FALSE(shows("知道了"));
}

TEST_F(RecommendedSeekers, AListThatIsHandedOverKeepsItsOrder) {
  const auto talent = [](const QJsonObject& row) { return ZPTalentSelectionVo::parse(Json(row)); };
  Framework::getInstance().broadcast(ZPEvent::SHOW_TALENTSELECTION_LIST_VIEW,
                                     Talents{talent(seeker(1, "丁")), talent(seeker(2, "甲"))});
  see("知道了");
  // Back closes the guide first and leaves the list open.
  EXPECT_TRUE(back());
  EXPECT_FALSE(shows("知道了"));
  see("为您优选2位适合的求职者");
  EXPECT_THAT(names(), ElementsAre("丁", "甲"));
  // The list came with the event, so nothing was asked of the server. Its title also leaves out
  // "公司附近".
  EXPECT_EQ(server["hire.getjobseekerlist"].count(), 0);
}

TEST_F(RecommendedSeekers, TheFeedbackAloneCountsAndMarksOnlyTheInvited) {
  recommend({seeker(1, "甲"), seeker(2, "乙", {{"ispush", "true"}}), seeker(3, "丙")});
  Framework::getInstance().broadcast(ZPEvent::SHOW_FEEDBACK_LIST_VIEW);
  see("共1位求职者收到邀请！");
  // Here the order stays as the server sent it: 乙 is the invited one and is not moved to the top.
  EXPECT_THAT(names(), ElementsAre("甲", "乙", "丙"));
  EXPECT_EQ(marks("pushedComplete.png"), 1);
}

}  // namespace
}  // namespace velmora
