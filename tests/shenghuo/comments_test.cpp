/*
 * Checks the shop's customer comments: the list with its filters, the page on which a comment is
 * answered, the notice of a new comment, and the reader that turns the service's JSON into blocks
 * of text and pictures. The screen tests number the comments on the local server, so that a row
 * can be recognized by its text, and hold or replace answers to put them in an awkward order. A
 * written answer is tied to its comment and must survive failures, late receipts and leaving the
 * page. The reader's tests at the end need neither screen nor server.
 */
#include "ShopStory.h"
#include "model/Settings.h"
#include "model/UnReadNews.h"
#include "runtime/TextField.h"
#include "shenghuo/comments/CommentLevel.h"
#include "shenghuo/comments/CommentReaders.h"

namespace velmora {
namespace {

class ShopRatings : public ShopStory {
 protected:
  // Sets each comment's text to its number and its stars. The newest one has the number 0.
  void SetUp() override {
    // Runs before open() logs in, so the app reads these texts from the start.
    for (int number = 0; auto& comment : comments().of(SHOP))
      comment.first.text = QString("第%1条 %2星").arg(number++).arg(comment.stars);
  }
  void open() {
    logIn(demo::SHOP);
    tap("我的评价");
    see("全部");
  }
  QStringList listed() { return scrollToEnd().filter(QRegularExpression("^第\\d+条")); }
  void answer(const QString& text) {
    type("回复这位顾客", text);
    tap("提交");
  }
  // Checks that the screen shows the times of this comment and of the answers to it.
  void seeTimesOf(const localserver::ShopComments::Comment& comment) {
    QStringList times;
    for (const auto& words : {comment.first, comment.answer, comment.followUp, comment.secondAnswer})
      if (words.time) times += QDateTime::fromMSecsSinceEpoch(words.time).toString("yyyy-MM-dd HH:mm:ss");
    EXPECT_EQ(texts().filter(QRegularExpression("^20.*:")), times);
  }
};

TEST_F(ShopRatings, AFilterWithFewHitsLeavesAllOthersReachable) {
  open();
  see("综合评分:4.3");
  see("共34条评价");
  // The average and the total are asked for once, apart from the pages of the list.
  EXPECT_EQ(page("getshopplus").count(), 1);
  tap("3分及以下");
  // Seven hits fit on one page, which must not make the list believe that it has reached its end
  // for the other filters too: all 34 are back afterwards.
  EXPECT_THAT(listed(), testing::AllOf(testing::SizeIs(7), testing::Each(testing::Truly([](const QString& text) {
                                         return text.endsWith("3星") || text.endsWith("2星");
                                       }))));
  tap("全部");
  EXPECT_EQ(listed().size(), 34);
  // Counts the tap alone. That this filter is already chosen when the page opens is not reported.
  EXPECT_EQ(reported("sh_button_comment_centall").size(), 1);
}

TEST_F(ShopRatings, OnlyTheLastFilterCountsAndARowKeepsNothingOfAnother) {
  open();
  page("getshopcomment").with("condition", "4").hold();
  tap("4分");
  tap("5分");
  // The answer for four stars now arrives after another filter was chosen, and must be discarded.
  page("getshopcomment").release();
  EXPECT_EQ(listed().filter("5星"), listed());
  EXPECT_EQ(listed().size(), 19);  // more than one page: the list loads ten at a time

  page("getshopcomment").next().say(R"({"respCode":0,"respData":[{"id":1}]})");
  tap("5分");
  wait(1);
  // The first rating on the page is the shop's average, so the second belongs to the row. That row
  // came with nothing but an id and must not show the stars of the comment it showed before.
  EXPECT_EQ(get<CommentLevel>(a<CommentLevel>().nth(1)).rating(), 0);
  EXPECT_EQ(listed(), QStringList());
  // A refusal with code 1 means that there are no comments, as does an object instead of a list
  // further down. An unreadable answer is told as an error instead.
  page("getshopcomment").next().refuse(1, "没有数据");
  tap("5分");
  see("还没有这样的评价");
  page("getshopcomment").next().garble();
  tap("5分");
  see("服务异常，请稍后重试");
  page("getshopcomment").next().say(R"({"respCode":0,"respData":{}})");
  tap("5分");
  see("还没有这样的评价");
}

TEST_F(ShopRatings, SignsAndLineBreaksSurviveAndTheFollowUpIsAnswered) {
  auto& comment = comments().of(SHOP).first();
  comment.first = {"1<2", comment.first.time};
  comment.answer.text = "3>2";
  comment.followUp.text = "第一行\n第二行";
  open();
  // Until the comment has been read, the page cannot know whether the comment or its follow-up
  // awaits an answer, so it may not offer the button yet.
  page("loadcomment").next().hold();
  tap("1<2");
  EXPECT_FALSE(shows("提交"));
  page("loadcomment").release();
  EXPECT_THAT(texts(), testing::IsSupersetOf({"1<2", "3>2", "第一行\n第二行", "提交"}));

  tap("提交");
  EXPECT_EQ(hint(), "回复信息不能为空～");
  answer("谢谢 100% & a+b");
  // Type 2 answers the follow-up, while type 1 answers the first comment.
  EXPECT_EQ(page("transimit/sellerreply").values("type"), QStringList("2"));
  EXPECT_EQ(comment.secondAnswer.text, "谢谢 100% & a+b");
  EXPECT_EQ(texts().count("我的回复"), 2);
  // The variable refers to the server's data, so it now includes the second answer and its time.
  seeTimesOf(comment);
  EXPECT_FALSE(shows("提交"));
}

TEST_F(ShopRatings, AnAnswerThatFailsStaysInItsField) {
  open();
  // Without the comment there is nothing to answer, so the page offers no button. Opening it again
  // must read the comment anew.
  page("loadcomment").next().fail();
  tap("第1条");
  EXPECT_NE(hint(), "");
  EXPECT_FALSE(shows("提交"));
  back();
  tap("第1条");
  type("回复这位顾客", "欢迎再来");
  // The service refuses in two ways: with a respCode other than 0, or with respCode 0 and a code
  // inside the data. Both must show the service's words and keep the text in the field.
  for (const auto& [written, said] : {std::pair{R"({"respCode":-1,"errMsg":"店铺审核中"})", "店铺审核中"},
                                      {R"({"respCode":0,"respData":{"code":3,"msg":"含有敏感词"}})", "含有敏感词"}}) {
    page("transimit/sellerreply").next().say(written);
    tap("提交");
    EXPECT_EQ(hint(), said);
    EXPECT_FALSE(shows("我的回复"));
  }
  page("transimit/sellerreply").hold();
  tap("提交");
  answerBelowAChat(page("transimit/sellerreply"));
  see("我的回复");
  see("欢迎再来");
  seeTimesOf(comments().of(SHOP)[1]);
  // Three requests were sent, the two refused ones and the one held, and the failures did not
  // change the type.
  EXPECT_EQ(page("transimit/sellerreply").values("type"), QStringList(3, "1"));
}

TEST_F(ShopRatings, AnAnswerThatHeChangesMeanwhileIsThereForTheFollowUp) {
  open();
  tap("第1条");
  page("transimit/sellerreply").hold();
  answer("欢迎再来");
  see("请先查看结果，再决定是否重试", 16);
  // Changes the text after the first version has been sent. The late receipt confirms that
  // version, so the new text must be kept and appear when the follow-up can be answered.
  type(a<TextField>(), "欢迎再来，下次九折");
  page("transimit/sellerreply").release();
  see("我的回复");
  EXPECT_FALSE(shows("提交"));
  EXPECT_FALSE(stage().focus()) << "the keyboard would stay up for nothing";
  back();
  comments().of(SHOP)[1].followUp = {"用了一周，还是很好", Clock::instance().now()};
  tap("第1条");
  see("欢迎再来，下次九折");
}

TEST_F(ShopRatings, AnAnswerThatFailsAfterHeHasLeftIsToldAllTheSame) {
  open();
  tap("第1条");
  page("transimit/sellerreply").refuse(-1, "店铺审核中");
  page("transimit/sellerreply").hold();
  answer("欢迎再来");
  back();
  page("transimit/sellerreply").release();
  // He has left the page, so the hint names the comment in quotation marks before it gives the
  // reason.
  EXPECT_TRUE(hint().endsWith("”店铺审核中")) << hint().toStdString();
  tap("第1条");
  see("欢迎再来");
  back();
  tap("第2条");
  see("提交");
  EXPECT_FALSE(shows("欢迎再来")) << "it is for another customer";
}

TEST_F(ShopRatings, AnAnswerWhoseReceiptIsLateIsSentOnce) {
  const localserver::Route answers = page("transimit/sellerreply");
  open();
  tap("第2条");
  answers.hold();
  answer("谢谢");
  see("回复评价还没有收到回复，请先查看结果，再决定是否重试", 16);
  // A second tap while the first answer is outstanding may not send the text twice, as the count
  // below proves.
  tap("提交");
  back();
  answers.release();
  EXPECT_TRUE(hint().endsWith("”回复评价成功")) << hint().toStdString();
  EXPECT_EQ(answers.count(), 1);
}

TEST_F(ShopRatings, ANoticeOutlastsThePageThatWasCutBeforeIt) {
  // Holds the first page as it was before the new comment. Read after the notice, it must not
  // replace the list without that comment.
  page("getshopcomment").with("size", "10").next().hold();
  open();
  comments().receive(SHOP, 5, "第99条 5星");
  see("第99条");
  // The request need not be waiting any more once the notice has come, and there is nothing to
  // release then.
  if (page("getshopcomment").held()) page("getshopcomment").release();
  see("第0条");
  EXPECT_TRUE(shows("第99条"));
}

TEST_F(ShopRatings, ANoticeReachesStatusBarDeskAndList) {
  logIn(demo::SHOP);
  // Taken beforehand, because the test checks by how much the notice raises the counts and not
  // what they were.
  const int unread = UnReadNews::getInstance().notificationNum(), system = UnReadNews::getInstance().systemNewsNum;
  comments().receive(SHOP, 4, "刚做完 <很>满意");
  see(":4分 刚做完 <很>满意");
  EXPECT_EQ(notifications(), QStringList(QString("您有%1条未读消息: 您有一条新评价").arg(unread + 1)));
  EXPECT_EQ(UnReadNews::getInstance().systemNewsNum, system + 1);
  tapNotification("您有一条新评价");
  see("第0条");
  EXPECT_EQ(screen(), "CommentManagementView");

  // The list must take the new comment from the notice itself, so the number of page requests may
  // not grow.
  const int pages = page("getshopcomment").with("size", "10").count();
  comments().receive(SHOP, 2, "第99条 2星");
  see("第99条");
  EXPECT_EQ(texts().filter(QRegularExpression("^第|^刚")).mid(0, 2), QStringList({"第99条 2星", "刚做完 <很>满意"}));
  EXPECT_EQ(page("getshopcomment").with("size", "10").count(), pages);
  tap("第99条");
  see("提交");
  back();
  tap("5分");
  // Four stars do not match the chosen filter, so the row stays out of the list. Tapping the
  // notification must show it nevertheless.
  comments().receive(SHOP, 4, "第98条 4星");
  EXPECT_FALSE(shows("第98条"));
  tapNotification("您有一条新评价");
  see("第98条");
  // One step leads to the desk, so the notification has not opened a second list above the first.
  back();
  see("最新消息");
  see("第98条");
}

TEST_F(ShopRatings, TheStarOfAFractionIsLitFromItsLeft) {
  page("getshopplus").say(R"({"respCode":0,"respData":{"evalavg":3.5,"commentcount":12}})");
  open();
  const CommentLevel& stars = get<CommentLevel>(a<CommentLevel>().nth(0));
  QString halves;
  for (int i = 0; i < stars.numChildren(); ++i) {
    const QImage& star = dynamic_cast<const Picture&>(*stars.childAt(i)).image();
    // Samples each star at 35% and 65% of its width and takes a strong colour as lit. For 3.5 the
    // first three give "******", the fourth "*-" and the fifth "--".
    for (const double x : {0.35, 0.65})
      halves += star.pixelColor(int(x * star.width()), star.height() / 2).saturationF() > 0.5 ? '*' : '-';
  }
  EXPECT_EQ(halves, "*******---");
}

TEST(CommentTalks, ShowTheirPicturesSmallAndFromThePictureSiteOnly) {
  const auto talk =
      CommentReaders::convertToVo(Json::parse(R"({"date":1,"content":"a","pics":"/p/big/1.jpg,@evil/2.jpg",
      "additioncontent":"{\"c2\":\"b\",\"t2\":\"t\",\"p2\":\"/p/small/3.jpg\"}"})"));
  const QString site = Settings::instance().pictureSite;
  // Both sizes in the path become "tiny". The second path has no leading slash and gets one:
  // otherwise the site's name would be read as a user name before the "@", and evil as the host.
  EXPECT_EQ(talk->front().commentImages, QStringList({site + "/p/tiny/1.jpg", site + "/@evil/2.jpg"}));
  EXPECT_EQ(talk->back().commentImages, QStringList(site + "/p/tiny/3.jpg"));
}

TEST(CommentTalks, AreReadFromWhatTheServiceWrites) {
  // Without a date there is a talk with no blocks, without content no talk at all. Line-break tags
  // and <pp> become line breaks, other tags go, and a "<" that begins no tag stays. An empty
  // explain still gives a block, null gives none. The addition is JSON within a string: if it
  // cannot be read it is left out, but the line break inside c2, which is a bare one once the
  // outer text is decoded, must be accepted.
  const std::pair<const char*, std::optional<QStringList>> cases[] = {
      {R"({"content":"a"})", QStringList()},
      {R"({"date":1})", std::nullopt},
      {R"({"date":1,"content":"a<BR/>b<br />c<b>d</b>\r\t&LT;i&gt;&nbsp;&amp;<pp>e<2"})",
       QStringList("a\nb\ncd\t<i> &amp;\ne<2")},
      {R"({"date":1,"content":"1<2</b>, 3>2 <很>好"})", QStringList("1<2, 3>2 <很>好")},
      {R"({"date":1,"content":"a","explain":"","additioncontent":""})", QStringList({"a", ""})},
      {R"({"date":1,"content":"a","explain":null,"additioncontent":"{oops"})", QStringList("a")},
      {R"({"date":1,"content":"a","additioncontent":"{\"c2\":\"b\nc\",\"t2\":\"t\"}"})", QStringList({"a", "b\nc"})},
      {R"({"date":1,"content":"a","additioncontent":"{\"c2\":\"b\",\"t2\":\"t\",\"rc2\":\"c\",\"rt2\":\"t\"}"})",
       QStringList({"a", "b", "c"})}};
  for (const auto& [written, expected] : cases) {
    // Stays without a value if there is no talk, and becomes an empty list if there is a talk
    // without blocks, so that the two cases are told apart.
    std::optional<QStringList> texts;
    if (const auto talk = CommentReaders::convertToVo(Json::parse(written)))
      for (texts.emplace(); const CommentDetailInfoVO& block : *talk) texts->append(block.commentContext);
    EXPECT_EQ(texts, expected) << written;
  }
  // An answer that came without a time shows none, instead of a date made from 0.
  EXPECT_EQ(CommentReaders::convertToVo(Json::parse(R"({"date":1,"content":"a","explain":""})"))->back().commentTime,
            "");
}

}  // namespace
}  // namespace velmora
