// The strip of ready-made jobs, and the form that publishes one.
#include <QtCore/QJsonArray>
#include <QtCore/QJsonDocument>

#include "../company/CompanyStory.h"
#include "localserver/people/People.h"
#include "runtime/Limits.h"
#include "ui/component/Button.h"

namespace velmora {
namespace {

class QuickPublishing : public CompanyStory {
 protected:
  static constexpr char STRIP[] = "发布其他职位";

  void openForm() {
    openDesk();
    tap("发布");
    tap("面点师");
    arriveAt("ZPQuickJobPublishView");
  }
  // The text in shown is used twice: a tap on it opens the description, and it then finds the
  // field to type into. It must therefore stand on the form now, so after a first change pass the
  // changed text or its beginning.
  void describe(const QString& shown, const QString& text) {
    tap(shown);
    type(shown, text);
    tap("确定");
    arriveAt("ZPQuickJobPublishView");
  }
};

TEST_F(QuickPublishing, TheStripDropsOverBothTabsAndGoesAgain) {
  logIn(demo::RECRUITER);
  tap("收下了");
  tap("发布");
  see(STRIP);
  tap("发布");
  EXPECT_EQ(server["hire.canpublishjob"].count(), 1);
  tap("管理");
  tap("发布");
  tap("收起");
  EXPECT_FALSE(shows(STRIP));
  tap("发布");
  see(STRIP);
  EXPECT_EQ(texts().count("面点师"), 1);
  for (const char* tab : {"消息", "管理"}) {
    tap(tab);
    EXPECT_FALSE(shows(STRIP)) << tab;
  }
  // The strip came down at the first, third and fourth tap on 发布. The second tap found it already
  // shown, so it neither asked the server again nor counts as a showing.
  EXPECT_EQ(reported("onebatchpublish_jobitem_show_1").size(), 3);
}

TEST_F(QuickPublishing, OfThousandsOfReadyMadeJobsTheFirstHundredsAreOffered) {
  openDesk();
  // Each copy ends in a comma, so the empty object after the 3000 is needed to keep the array
  // valid JSON.
  server["hire.canpublishjob"].say(R"({"resultcode": 0, "result": {"canpublish": true, "jobdatas": [)" +
                                   QByteArray(R"({"jobtitle": "面点师"},)").repeated(3000) + "{}]}}");
  tap("发布");
  see(STRIP);
  const Element& rows = *get<Button>(Target("面点师").nth(0)).parent()->parent();
  EXPECT_LT(rows.numChildren(), limits::ROWS);
}

TEST_F(QuickPublishing, AnAnswerThatComesAfterHeHasLeftTheTabOpensNothing) {
  openDesk();
  const auto checks = server["hire.canpublishjob"];
  // This answer names no jobs and is used up by the first round, the one about the form. The
  // second round gets the server's usual answer, which would bring down the strip.
  checks.next().say(R"({"resultcode":0,"result":{"canpublish":true}})");
  for (const char* opened : {"the form", "the strip"}) {
    checks.next().hold();
    tap("发布");
    tap("消息");
    checks.release();
    // Without this pause the checks could pass merely because the released answer had not been
    // handled yet.
    wait(1);
    EXPECT_EQ(screen(), "MainInterface") << opened;
    tap("管理");
    EXPECT_FALSE(shows(STRIP)) << opened;
  }
}

TEST_F(QuickPublishing, OverTheJobListTheBackKeyHidesTheStripFirst) {
  openDesk();
  tap("职位管理");
  tap("发布");
  see(STRIP);
  back();
  EXPECT_FALSE(shows(STRIP));
  EXPECT_EQ(screen(), "ZPJobListView");
  tap("发布");
  tap(STRIP);
  arriveAt("ZPJobPublishView");
}

TEST_F(QuickPublishing, ADescriptionThatIsPublishedWhileHeReadsItAgainDoesNotComeBack) {
  const QString words = "早晚两班，包吃住";
  openForm();
  describe("制作包子", words);
  server["hire.batchpublishjob"].next().hold();
  tap("立即发布");
  back();
  for (const char* step : {"发布", "面点师", "制作包子"}) tap(step);
  see(words);
  server["hire.batchpublishjob"].release();
  wait(1);
  // The description was open when the success came, so it is left and opened anew to see what has
  // been kept.
  back();
  tap("制作包子");
  EXPECT_FALSE(shows(words));
}

TEST_F(QuickPublishing, ALateSuccessClosesTheFormThatStillSaysWhatWasSent) {
  openForm();
  const auto publishing = server["hire.batchpublishjob"];
  publishing.next().hold();
  tap("立即发布");
  see("发布还没有收到回复，请先查看结果，再决定是否重试", 91);
  // Moving the form is no edit: it still holds what was sent, so the late success may close it.
  drag("薪资水平", {0, -0.1});
  publishing.release();
  see("“面点师”发布成功");
  arriveAt("MainInterface");
}

TEST_F(QuickPublishing, AJobThatIsTakenWhileHeIsAskedAboutItIsPublishedOnce) {
  openForm();
  const auto publishing = server["hire.batchpublishjob"];
  publishing.next().hold();
  tap("立即发布");
  see("发布还没有收到回复，请先查看结果，再决定是否重试", 91);
  tap("立即发布");
  EXPECT_EQ(question(), "“面点师”的发布没有收到回复，可能已经成功。确定仍要发布吗？");
  publishing.release();
  see("“面点师”发布成功");
  tap("取消");
  tap("立即发布");
  // The success came while the question was open, so the next tap speaks of a published job, no
  // longer of a missing reply. Only the first request has been sent.
  EXPECT_EQ(alert(), "“面点师”已发布，确定再发布一条吗？");
  EXPECT_EQ(publishing.count(), 1);
}

TEST_F(QuickPublishing, AChangedJobOutlastsARefusalAndIsPublishedOnce) {
  // Plus, ampersand, percent and hash have a meaning in URL-encoded data, and a line feed must be
  // escaped in JSON. All of them have to reach the server unchanged.
  const QString typed = "懂C++ & 提成10%\n#急招";
  openForm();
  tap("薪资水平");
  tap("8000-12000/月");
  see("8000-12000");
  describe("制作包子", typed);
  server["hire.batchpublishjob"].next().refuse(-1, "职位描述含有敏感词");
  tap("立即发布");
  EXPECT_EQ(hint(), "职位描述含有敏感词");

  const qsizetype before = jobs().size();
  server["hire.batchpublishjob"].hold();
  tap("立即发布");
  wait(12);
  server["hire.batchpublishjob"].release();
  arriveAt("ZPFeedbackListView");
  ASSERT_EQ(jobs().size(), before + 1);
  EXPECT_EQ(jobs()[0].title + jobs()[0].salary, "面点师8000-12000");
  const localserver::Call sent = server["hire.batchpublishjob"].last();
  EXPECT_EQ(sent.value("check"), "0");
  EXPECT_EQ(QJsonDocument::fromJson(sent.value("jobs").toUtf8())[0]["jobinfo"].toString(), typed);
  EXPECT_EQ(server["hire.getjobseekerlist"].last().value("infoid"), QString::number(jobs()[0].id));
  back();
  arriveAt("MainInterface");
  EXPECT_EQ(reported("onebatchpublish_publishfail_show_1").size(), 1);
}

TEST_F(QuickPublishing, AnAnswerThatComesLateIsThatOfWhatWasSent) {
  const auto publishing = server["hire.batchpublishjob"];
  openForm();
  publishing.next().hold();
  tap("立即发布");
  see("发布还没有收到回复，请先查看结果，再决定是否重试", 91);
  // The form now differs from what was sent, so the late success must leave it open with the new
  // text.
  describe("制作包子", "会做馒头");
  tap("立即发布");
  EXPECT_EQ(question(), "“面点师”的发布没有收到回复，可能已经成功。确定仍要发布吗？");
  publishing.release();
  tap("取消");
  EXPECT_TRUE(shows("会做馒头"));
  wait(3);
  tap("立即发布");
  EXPECT_EQ(alert(), "“面点师”已发布，确定再发布一条吗？");
  tap("确定");
  arriveAt("ZPFeedbackListView");
  EXPECT_EQ(publishing.count(), 2);
}

TEST_F(QuickPublishing, LineFeedsDoNotCountTowardsTheLongestDescription) {
  // 2 characters, 2 line feeds and 1998 more make 2002, of which 2000 count. One further 人 makes
  // 2001 and is refused before anything is sent, so the server sees one request in the end.
  const QString longest = "招聘\n\n" + QString(1998, u'人');
  openForm();
  describe("制作包子", longest + "人");
  scrollTo("立即发布");
  tap("立即发布");
  EXPECT_EQ(hint(), "职位简介不能超过2000字，不要填写电话/QQ等联系方式哦");
  describe("招聘", longest);
  tap("立即发布");
  EXPECT_EQ(server["hire.batchpublishjob"].count(), 1);
}

}  // namespace
}  // namespace velmora
