/*
 * Checks what a recruiter can do with one résumé: delete it, invite the person, pay for the
 * number, call or write. The detail screen is reached from the inbox, from a search hit, or
 * directly by an event that carries the record. The tests set the server's next answer to a
 * refusal, a lost reply or a late one before they tap. A refusal must change nothing, a lost reply
 * leaves the result open, and a late success must still reach the screen and the list behind it.
 */
#include "../search/Searching.h"
#include "contacts/ContactEvents.h"
#include "model/Friend.h"
#include "mvc/Framework.h"
#include "sql/proxy/ZPMessagesProxy.h"
#include "zp/detail/ResumeDetail.h"

namespace velmora {
namespace {

class ResumeDetails : public Searching {
 protected:
  // Returns the newest application, as a list passes it to the detail screen.
  ZPResumePtr application() {
    auto& resumes = server.get<localserver::Resumes>();
    return parseResume(Json(resumes.row(resumes.filedBy(recruiter()).first())));
  }
  // Passes the shared record itself, so a test can see afterwards what the screen has written into
  // it.
  void open(const ZPResumePtr& resume) {
    Framework::getInstance().broadcast(ZPResumeEvent::SHOW_RESUME_INFO_EVENT, resume);
    arriveAt("ZPResumeInfoView");
  }
};

TEST_F(ResumeDetails, OnlyADeletionThatTheServerConfirmsTakesTheRowAndTheCard) {
  const ZPResumePtr resume = application();
  const auto cards = [&] { return ZPMessagesProxy::getInstance().getDataCount(resume->resumeID, resume->ruserId); };
  const auto deleteIt = [this] {
    tap("删除");
    tap("确定");
  };
  // The card must be stored first, so that its count can show whether a failed deletion removed it
  // too early.
  ASSERT_TRUE(ZPMessagesProxy::getInstance().insertData(*resume));
  openInbox();
  tap(resume->name);
  server["hire.delresume"].next().refuse(-2, "该简历正在审核");
  deleteIt();
  EXPECT_EQ(popUp(), QStringList({"该简历正在审核", "确定"}));
  tap("确定");
  // This time no reply comes, so the server may or may not have deleted the résumé. The app
  // therefore tells him to look first, and keeps both the row and the card.
  server["hire.delresume"].next().fail();
  deleteIt();
  EXPECT_EQ(hint(), "删除还没有收到回复，请先查看结果，再决定是否重试");
  readHints();
  back();
  EXPECT_EQ(cards(), 1);

  tap(resume->name);
  deleteIt();
  arriveAt("ZPJobseekerView");
  EXPECT_EQ(hint(), "");
  EXPECT_FALSE(shows(resume->name));
  EXPECT_EQ(cards(), 0);
  EXPECT_EQ(server["hire.delresume"].values("type").last(), "2");
}

TEST_F(ResumeDetails, ARecommendedJobSeekerIsInvitedOnce) {
  auto& resumes = server.get<localserver::Resumes>();
  // Takes someone whose résumé this recruiter has not filed yet, as only such a person can still
  // be invited. The test data must contain one, because the result is dereferenced unchecked.
  const auto& stranger = *std::ranges::find_if(
      resumes.all(), [&](const auto& one) { return one.isNear() && !resumes.filed(recruiter(), one.id); });
  const auto talent = std::make_shared<ZPTalentSelectionVo>();
  talent->id = QString::number(stranger.uid);
  talent->resumeid = stranger.id;
  talent->resumeurl = resumes.row(recruiter(), stranger)["url"].toString();
  Framework::getInstance().broadcast(ZPResumeEvent::SHOW_RESUME_INFO_EVENT_TALENT, talent);
  server["hire.pushjobseekerlist"].next().fail();
  tap("发送邀请");
  see("邀请还没有收到回复");
  tap("发送邀请");
  tap("确定");  // the app asks before it invites again, as the first invitation may have arrived
  EXPECT_EQ(popUp(), QStringList({"已发送邀请！", "确定"}));
  tap("确定");
  // The screen marks the invitation in the record that it was given, not in a copy.
  EXPECT_GT(talent->sortid, 0);
  EXPECT_TRUE(shows("在线沟通") && !shows("发送邀请"));

  // After the download of a résumé, its detail screen offers to call the job seeker. It must also do so when it is
  // opened from the recommendations, whose records do not show the download.
  tap("查看联系方式");
  tap("下载简历");
  tap("确定");
  back();
  Framework::getInstance().broadcast(ZPResumeEvent::SHOW_RESUME_INFO_EVENT_TALENT, talent);
  see("打电话");
}

TEST_F(ResumeDetails, ADeadPageCanBeTriedAgainThoughTheNumberHasCome) {
  const ZPResumePtr resume = application();
  // Takes the number out of the record, so the screen has to fetch it and write it back.
  const QString number = std::exchange(resume->Phone, {});
  StandInWebEngine::installSilent();
  open(resume);
  wait(1);
  EXPECT_EQ(resume->Phone, number);
  // The number has already come, but the screen shows neither it nor the buttons while the page is
  // still loading. They appear once the page has failed, within 31 seconds.
  EXPECT_FALSE(shows(number) || shows("删除"));
  see("页面加载失败", 31);
  see(number);
  StandInWebEngine::install();
  tap("重试");
  tap(number);
  tap("发短信");
  EXPECT_EQ(opened, QList({QUrl("tel:" + number), QUrl("sms:" + number)}));
  EXPECT_FALSE(reported("zp_show_resume_info_no_phone").isEmpty());
}

TEST_F(ResumeDetails, AnExtensionIsNoSecondRecipient) {
  const ZPResumePtr resume = application();
  // In an sms address a comma separates recipients, so the extension 801 would become a second
  // one. The number is cut at the comma.
  resume->Phone = "010-87654321,801";
  open(resume);
  tap("发短信");
  EXPECT_EQ(opened, QList({QUrl("sms:010-87654321")}));
}

TEST_F(ResumeDetails, OneThatIsFoundCanBeInvitedAndThenWrittenTo) {
  findCashiers();
  tap(hit(0));
  see("查看联系方式");
  server["hire.pushresume"].next().refuse(-2, "");
  tap("邀请投递");
  EXPECT_EQ(popUp(), QStringList({"邀请失败，请稍后重试", "确定"}));
  tap("确定");
  // The call succeeds, but the code 2 inside its result means that a job is needed first. It
  // applies to one call only, so the third tap invites normally.
  server["hire.pushresume"].next().say(R"({"resultcode":0,"result":{"code":2,"title":"t","content":"请先发布职位"}})");
  tap("邀请投递");
  EXPECT_EQ(popUp(), QStringList({"请先发布职位", "取消", "发布"}));
  tap("取消");
  tap("邀请投递");
  see("邀请成功 ! ");
  tap("确定");
  EXPECT_FALSE(shows("邀请投递"));
  tap("在线沟通");
  arriveAt("ChatView");
  while (screen() != "ZPResumeSearchView") ASSERT_TRUE(back());
  // The list must mark the person as invited without a new search.
  see(icon("invitastion.png"));
}

TEST_F(ResumeDetails, AnInvitationThatEndsElsewhereIsToldOnce) {
  findCashiers();
  tap(hit(0));
  server["hire.pushresume"].hold();
  tap("邀请投递");
  // Waits past the time-out for the reply, so the invitation ends while another screen is in
  // front.
  wait(16);
  const auto customer = std::make_shared<Friend>();
  customer->uid = QString::number(demo::LIN);
  Framework::getInstance().broadcast(IMEvent::SHOW_CHAT_VIEW, customer);
  arriveAt("ChatView");
  server["hire.pushresume"].release();
  EXPECT_NE(hint(), "");
  wait(6);
  back();
  // The result was already told by a hint over the chat, so no dialog may repeat it on the way
  // back. The button must be gone all the same.
  EXPECT_EQ(popUp(), QStringList());
  EXPECT_FALSE(shows("邀请投递"));
}

TEST_F(ResumeDetails, WhoIsInvitedLateIsNotOfferedAnotherInvitation) {
  findCashiers();
  tap(hit(0));
  see("查看联系方式");
  server["hire.pushresume"].hold();
  tap("邀请投递");
  see("邀请还没有收到回复，请先查看结果，再决定是否重试", 16);
  // Touching the page while the reply is overdue must not keep the late success from changing the
  // buttons.
  drag("查看联系方式", {0, -0.1});
  server["hire.pushresume"].release();
  see("邀请成功");
  EXPECT_FALSE(shows("邀请投递"));
}

TEST_F(ResumeDetails, AnInvitationThatNeedsAJobLeadsToTheFormIfHeMayPublish) {
  findCashiers();
  tap(hit(0));
  // Holds for both invitations, while the refusal below meets only the first question whether he
  // may publish. The second attempt therefore reaches the form.
  server["hire.pushresume"].say(R"({"resultcode":0,"result":{"code":2,"content":"请先发布职位"}})");
  server["hire.canpublishjob"].next().refuse(-2, "请先完成认证");
  tap("邀请投递");
  tap("发布");
  EXPECT_EQ(alert(), "请先完成认证");
  tap("确定");
  tap("邀请投递");
  tap("发布");
  arriveAt("ZPJobPublishView");
  EXPECT_FALSE(server["hire.canpublishjob"].last().values.contains("check"));
}

TEST_F(ResumeDetails, ALateDownloadShowsTheNumberToWhoReadsOn) {
  findCashiers();
  tap(hit(0));
  tap("查看联系方式");
  server["hire.downloadresume"].next().hold();
  tap("下载简历");
  see("下载简历还没有收到回复，请先查看结果，再决定是否重试", 20);
  readHints();
  // He scrolls on after the time-out, and the late download must still replace the offer by the
  // call button.
  stroke({360, 600}, {360, 400});
  server["hire.downloadresume"].release();
  see("打电话");
}

TEST_F(ResumeDetails, TheSearchFollowsALateDownloadAndItsDeletion) {
  findCashiers();
  tap(hit(0));
  tap("查看联系方式");
  server["hire.downloadresume"].next().hold();
  tap("下载简历");
  // He leaves before the reply, so the late success has to change the row in the search instead of
  // the detail screen.
  back();
  wait(1);
  server["hire.downloadresume"].release();
  see(icon("call_normal.png"));
  see("赠送简历点数：1");

  tap(hit(0));
  tap("删除");
  tap("确定");
  arriveAt("ZPResumeSearchView");
  // Wait until the hint has disappeared: it contains the name that must not be on the screen any more.
  readHints();
  // Takes the id from the deletion that was really sent, since the name of the first hit is not
  // known beforehand.
  const qint64 id = server["hire.delresume"].last().value("rid").toLongLong();
  const QString name = server.get<localserver::Resumes>().find(id)->name;
  EXPECT_FALSE(shows(name)) << name.toStdString();
}

TEST_F(ResumeDetails, ANumberThatWasPaidForIsSeenAgainForNothing) {
  const auto points = [this] { return server.get<localserver::ResumeSales>().pointsOf(recruiter()).given; };
  const int before = points();
  // The first round pays for the number and deletes the résumé. The second finds the same person
  // again and must show the number at once, so the two rounds cost one point together.
  for (int i = 0; i < 2; ++i) {
    findCashiers();
    tap(hit(0));
    if (i == 0) {
      tap("查看联系方式");
      tap("下载简历");
      tap("确定");
    }
    see("打电话");
    tap("删除");
    tap("确定");
    arriveAt("ZPResumeSearchView");
    readHints();
    while (screen() != "MainInterface") ASSERT_TRUE(back());
  }
  EXPECT_EQ(points(), before - 1);
}

TEST_F(ResumeDetails, WhoReadsThatItIsFreePaysNoPoint) {
  auto& points = server.get<localserver::ResumeSales>().pointsOf(recruiter());
  // One point that was given and five that were bought. This is a reference into the server's
  // data, so changing it here changes what the server will charge.
  points = {1, 5};
  findCashiers();
  tap(hit(0));
  tap("查看联系方式");
  see("下载将使用1个赠送简历点");
  points.given = 0;  // the recruiter has spent this point on the website meanwhile
  tap("下载简历");
  see("下载条件已变化，请重新确认");
  tap("确定");
  // He agreed to a free point, so the server must not take a bought one instead. Only the second
  // confirmation, made under the new terms, lowers the five to four.
  EXPECT_EQ(points.bought, 5);
  tap("查看联系方式");
  tap("下载简历");
  tap("确定");
  see("打电话");
  EXPECT_EQ(points.bought, 4);
}

TEST_F(ResumeDetails, ARecruiterWithoutAJobIsLedBackToPublishOne) {
  findCashiers();
  tap(hit(0));
  // Cleared only after the search, so that the lack of a job is noticed when he asks for the
  // number.
  server.get<localserver::Jobs>().of(recruiter()).clear();
  tap("查看联系方式");
  see("发布职位后才能下载简历");
  tap("确定");
  waitUntil([this] { return screen() != "FoundResumeView" && screen() != "ZPResumeSearchView"; });
  EXPECT_FALSE(reported("zp_have_no_job_button_click_1").isEmpty());
}

}  // namespace
}  // namespace velmora
