/*
 * Follows a car post from the button to the site and checks that it is sent, paid for and reported
 * once, whatever goes wrong on the way. Photos are uploaded first, then the post goes to TRANSIT,
 * and its answer may be late, lost or a refusal while the dealer has already left the form,
 * corrected it or opened another. Tests create these moments with hold(), which keeps answers back
 * until release(), and with mend(), which ends a standing fault. What they compare is the number
 * of requests, the content of the last one, the drafts and the messages.
 */
#include "CarFormStory.h"
#include "car/form/ParmToggleSwitchComponent.h"
#include "contacts/ContactEvents.h"
#include "ershouche/ErShouChe.pb.h"
#include "forms/fields/ParmGroupRadioButton.h"
#include "forms/photos/ImageCubeThumbRenderer.h"
#include "forms/photos/PostTakePhoto.h"
#include "localserver/line/IMServer.h"
#include "model/Friend.h"
#include "model/Settings.h"
#include "sql/SQLConnect.h"

namespace velmora {
namespace {

using testing::ElementsAre;

// The first text is for a post whose fate is unknown. The second ends the question asked about a
// post that is known to be out, after its quoted title.
constexpr char UNANSWERED[] = "发布还没有收到回复，请先查看结果，再决定是否重试",
               IS_OUT[] = "”已发布，确定再发布一条吗？";
// These parameters are filled in from the chosen model. The test of the draft expects their values
// in this order.
const QStringList SIX{"ObjectType", "madein", "chexibieming", "displacement", "gearbox", "kucheid"};

class CarPublishing : public CarFormStory {
 protected:
  // A user without membership chooses the city before the form opens, and he has to enter his name
  // and phone number himself.
  void fillInWithoutMembership() {
    logIn(demo::OTHER);
    tap("发布");
    tap("二手车");
    tap("二手车");
    tap("北京");
    see("品牌:");
    fillIn();
    write("联系人:", "周经理");
    write("手机号:", "13800001006");
  }
  // Publishes a post whose answer comes late. Calls `goOn` when the form has reported that no answer has come, and lets
  // the server answer afterwards.
  void publishLate(const std::function<void()>& goOn) {
    enter();
    begin();
    fillIn();
    // The answer has to be held before the post goes out. The form then reports after about half a
    // minute that nothing has come.
    server[TRANSIT].next().hold();
    publish();
    see(UNANSWERED, 31);
    goOn();
    server[TRANSIT].release();
    see("信息已发布成功");
    readHints();
  }
};

TEST_F(CarPublishing, APostGoesOutInTheSitesFormat) {
  enter();
  begin();
  see("二手车VIP");
  // The number of free posts is asked for with the dealer's city and his kind of membership.
  const localserver::Call counted = server["ershouche.get_free_publish_count"].last();
  EXPECT_EQ(counted.value("city_id") + ',' + counted.value("identify"), "3,1");
  choose("添加照片", photo(1600, 1200));
  fillIn();
  // The percent sign shows whether the text is encoded properly on its way through the XML.
  write("标题:", "50%新");
  choose("行驶证:", photo(1500, 3000));
  scrollTo("含过户费:");
  tap(a<ParmToggleSwitchComponent>());
  openRow("详细信息:");
  EXPECT_FALSE(shows("品牌:") || shows("存为草稿"));
  openRow("使用性质:");
  tap("确定");

  const Sent post = publish();
  const QString model = QString("%1款 2.0L 自动 舒适型").arg(today().year() - 3);
  EXPECT_THAT(post.order, ElementsAre("Pic", "appmac", "Content", "DispCateID", "DispLocalID", "IsBiz", "PostSourceID",
                                      "Phone", "Source", "Title", "UserID", "Paras"));
  EXPECT_THAT((QStringList{post["DispLocalID"], post["IsBiz"], post["PostSourceID"], post["Phone"], post["Source"]}),
              ElementsAre("3", "1", "20", "13800001003", "6"));
  EXPECT_EQ(post["Title"], "若川江-3 " + model + "-50%新");
  EXPECT_EQ(post["Content"], DESCRIPTION);
  EXPECT_TRUE(post["Pic"].endsWith(".jpg?postsourceid=20"));
  // The photo of 1600 x 1200 is reduced to 640 x 480 before the upload.
  EXPECT_EQ(sizeInPool(post["Pic"]), QSize(640, 480));
  EXPECT_TRUE(post.parameter("xingshizheng").startsWith(Settings::instance().pictureSite + "/p1/big/"));
  // A licence keeps more detail so that it can be read: 1500 x 3000 becomes 512 x 1024, still in
  // its own proportions.
  EXPECT_EQ(sizeInPool(post.parameter("xingshizheng")), QSize(512, 1024));
  // The phone number has an element of its own and must not appear among the parameters as well.
  EXPECT_EQ(
      post.parameters({"baohanguohufei", "dingqibaoyang", "shiyongxingzhi", "goblianxiren", "cheshenyanse", "phone"}),
      "1,0,1,黄志强,absent,absent");
  // Compares the rest of the parameters with their order. The number after "kucheid" depends on
  // the chosen model, so it is cut out first. The month is sent as 515680 plus its number, which
  // makes 515687 for July.
  EXPECT_EQ(post["Paras"].section("$ObjectType", 1).replace(QRegularExpression("kucheid\\|\\d+"), "kucheid"),
            QString("|2$madein|1$chexibieming|江-3$displacement|2.0L$gearbox|自动$kucheid$xbsx|0$xinxibianhao|STHM26"
                    "$escqrnv2|0$type|0$erscpinpai|%1$shifoufufeifabu|0$buytime|%2$shangpaiyuefen|%3")
                .arg(model)
                .arg(today().year())
                .arg(515680 + today().month()));

  // Three posts were free before this one, so two are left.
  see("信息已发布成功，您还可免费发布2条信息。");
  tap("知道了");
  waitUntilClosed();
  EXPECT_EQ(server.get<localserver::CarStock>().carOf(dealer().posts.first()).title, post["Title"]);
  for (const char* key : {"carSureFaBuClick", "pub_upload_img", "upload_xingshi", "carPostSuccess"})
    EXPECT_EQ(reported(key).size(), 1) << key;
}

TEST_F(CarPublishing, APostIsPaidForOnlyAfterAYesAndOnlyOnce) {
  freePosts() = 0;
  const qsizetype posts = dealer().posts.size();
  enter();
  velmora::proto::ershouche::CErShouCheGetFreeCountResp quota;
  quota.set_count(0);
  quota.set_cost(3);  // the price when the form opens; later it is 2 yuan
  server["ershouche.get_free_publish_count"].next().say(QByteArray::fromStdString(quota.SerializeAsString()));
  begin();
  fillIn();
  // publish() would wait for a request here, but none may go out before he has agreed to the
  // price.
  tapPublish();
  // The question names 2 yuan and not the 3 from the opening of the form, so the price is asked
  // for again at the tap.
  EXPECT_THAT(popUp(), ElementsAre("您可免费发布的车源数量已用完，以后每发一条车源将花费2元，优先从推广余额中扣除。",
                                   "确定", "取消"));
  // Going back from the question counts as a no.
  back();
  wait(1);
  EXPECT_EQ(server[TRANSIT].count(), 0);

  server[TRANSIT].hold();
  tapPublish();
  tap("确定");
  waitUntil([this] { return server[TRANSIT].held() == 1; });
  // While the paid post is on its way, another tap must neither ask for money again nor send
  // anything.
  tapPublish();
  EXPECT_EQ(alert(), "");
  server[TRANSIT].release();
  see("信息已发布成功。");
  EXPECT_EQ(sent().parameter("shifoufufeifabu"), "1");
  back();
  waitUntilClosed();
  EXPECT_EQ(server[TRANSIT].count(), 1);
  EXPECT_EQ(dealer().posts.size(), posts + 1);
}

TEST_F(CarPublishing, APostThatIsTakenWhileHeReadsThePriceIsPaidForOnce) {
  freePosts() = 0;
  enter();
  begin();
  fillIn();
  server[TRANSIT].next().hold();
  tapPublish();
  tap("确定");
  see(UNANSWERED, 31);
  readHints();
  // The first post has no answer yet, so this tap starts a second one and asks for its price. The
  // first answer then arrives while the question is open.
  tapPublish();
  EXPECT_TRUE(alert().startsWith("您可免费发布的车源数量已用完")) << alert().toStdString();
  server[TRANSIT].release();
  see("信息已发布成功");
  tap("确定");
  // His yes to the price was given before he knew that the post is out. It must not send a second
  // one, so the app asks again with the new facts.
  EXPECT_TRUE(alert().endsWith(IS_OUT)) << alert().toStdString();
  tap("取消");
  EXPECT_EQ(server[TRANSIT].count(), 1);
}

TEST_F(CarPublishing, TheFirstMembershipCountsNothingAndAsksNothing) {
  freePosts() = 0;
  // With this type of membership the form does not ask for a number of free posts at all, so
  // having none left does not matter.
  dealer().membership.mutable_vip_infos(0)->set_qrn_type(7);
  enter();
  begin();
  fillIn();
  // The open-ended first entry of the picker has no month, so the month is left out of the post.
  form().setValueByID(CarParameter::FIRST_REGISTRATION, "2006前");
  EXPECT_EQ(publish().parameters({"shifoufufeifabu", "buytime", "shangpaiyuefen"}), "0,1994,absent");
  see("信息已发布成功。");
  EXPECT_EQ(server["ershouche.get_free_publish_count"].count(), 0);
}

TEST_F(CarPublishing, AFormThatCannotBeUsedSaysWhyAndCloses) {
  freePosts() = 0;
  enter();
  const auto setBalance = [this](double yuan) {
    // The whole amount lies on one account and the others are empty, so the form has to look at
    // all three.
    for (const int account : {1, 2, 3})
      server.get<localserver::Posts>().balance(dealer(), account) = account == 3 ? yuan : 0;
  };
  const auto templet = server["/template/templet_5.62/publicTemplet_29_vip.xml"];
  // Each fault is set for one opening of the form. Where both the units and the template fail, the
  // message about the units is the one he sees.
  const std::pair<std::function<void()>, const char*> faults[] = {
      {[&] { server["vip.get_unit_param"].next().fail(), templet.next().fail(); }, "单元参数加载失败！"},
      {[&] { templet.next().fail(); }, "模版数加载失败！"},
      {[&] { templet.next().say("<templet><item type='Socket'/></templet>"); }, "模版数加载失败！"},
      {[&] { server["ershouche.get_free_publish_count"].next().fail(); }, "信息加载失败，请重试"},
      {[&] { server["vip.get_account_balance"].next().say({}); }, "信息加载失败，请重试"},
      {[&] { setBalance(-1024); }, "暂未开放付费发布，敬请期待"},
      {[&] { setBalance(1.99); }, "您的账户余额不足，请充值后发布"},
  };
  for (const auto& [spoil, words] : faults) {
    spoil();
    tap("二手车");
    see(words, 90);
    waitUntilClosed();
    readHints();
  }
  // A post costs 2 yuan, so 1.99 was refused above and exactly 2 is enough.
  setBalance(2);
  server["ershouche.get_free_publish_count"].next().hold();
  begin();
  describe("只写了说明");
  // The number arrives after he has begun to write. With enough money on the account, the form has
  // to stay open.
  server["ershouche.get_free_publish_count"].release();
  wait(1);
  EXPECT_EQ(screen(), "CarPostView");
  back();
  tap("不保存");
  waitUntilClosed();

  // If the number of free posts cannot be loaded, the app saves a draft and closes the form. If a picker is open, the
  // app waits until the dealer has closed it.
  server["ershouche.get_free_publish_count"].silent();
  begin();
  describe("只写了说明");
  openRow("品牌:");
  // Long enough for the request to be given up, while the open picker still holds the message
  // back.
  wait(40);
  tap("傲雪");
  see("信息加载失败，请重试");
  EXPECT_EQ(drafts().size(), 1u);
}

TEST_F(CarPublishing, AFormWhosePostIsOnItsWayDoesNotCloseForWantOfTheFreePosts) {
  enter();
  // The number of free posts never comes, which would normally close the form. Here a post is
  // waiting for its answer, so the form must stay to report what becomes of it.
  server["ershouche.get_free_publish_count"].silent();
  begin();
  fillIn();
  server[TRANSIT].hold();
  publish();
  see(UNANSWERED, 31);
  EXPECT_EQ(screen(), "CarPostView");
}

TEST_F(CarPublishing, WhatGoesWrongIsSaidAndNoPhotoIsSentTwice) {
  enter();
  begin();
  choose("添加照片", photo(300, 200));
  fillIn();
  choose("行驶证:", photo(200, 300));
  for (const auto& [refusal, words] : {std::pair{"标题含有违禁词", "标题含有违禁词"}, {"", "服务异常，请稍后重试！"}}) {
    server[TRANSIT].next().refuse(-1, refusal);
    publish();
    see(words);
    // A refusal leaves the form filled in, so that he can correct it and try again.
    EXPECT_EQ(form().getValueByKey("description"), DESCRIPTION);
  }
  // The post went out twice with a photo and a licence, but each was uploaded once. The second
  // attempt uses the addresses from the first.
  EXPECT_EQ(uploads(), 2);

  server.get<localserver::IMServer>().gone();
  // The app needs a moment to notice that the line is gone. After that, a tap is answered at once
  // and nothing is sent.
  wait(3);
  tapPublish();
  EXPECT_EQ(hint(), "您已经掉线");
  EXPECT_EQ(server[TRANSIT].count(), 2);
}

TEST_F(CarPublishing, APostThatMayBeOutIsNotPaidForAgainUnasked) {
  enter();
  begin();
  fillIn();
  // A broken connection does not tell whether the site has taken the post, so the app treats it as
  // possibly published.
  server[TRANSIT].next().fail();
  publish();
  see(UNANSWERED);
  for (const char* answer : {"取消", "确定"}) {
    readHints();
    tapPublish();
    EXPECT_TRUE(alert().endsWith("的发布没有收到回复，可能已经成功。确定仍要发布吗？")) << alert().toStdString();
    // In the second round, this also proves that the "取消" of the first round sent nothing.
    EXPECT_EQ(server[TRANSIT].count(), 1);
    tap(answer);
  }
  see("信息已发布成功");
  EXPECT_EQ(server[TRANSIT].count(), 2);
}

TEST_F(CarPublishing, ALicenceThatDoesNotArriveHoldsThePostBack) {
  enter();
  begin();
  fillIn();
  choose("行驶证:", photo(200, 300));
  // The same photo a second time is turned down, so the licence stays as it was.
  choose("行驶证:", photo(200, 300));
  EXPECT_EQ(hint(), "该照片已选择");
  server["/"].fail();
  tapPublish();
  see("行驶证照片上传失败");
  EXPECT_EQ(server[TRANSIT].count(), 0);
  server["/"].mend();
  // The retry succeeds in uploading the licence, and the refusal then keeps the form open for the
  // second half of the test.
  server[TRANSIT].next().refuse();
  tap("重试");
  waitUntil([this] { return server[TRANSIT].count() == 1; });
  EXPECT_EQ(sizeInPool(sent().parameter("xingshizheng")), QSize(200, 300));

  // This file does not exist, so uploading it can never succeed. Removing the photo is the way to
  // get the post out.
  choose("行驶证:", folder.filePath("gone.jpg"));
  tapPublish();
  tap("删除照片");
  EXPECT_EQ(publish().parameter("xingshizheng"), "");
}

TEST_F(CarPublishing, APostThatIsGivenUpBeforeItsPhotosAreThereIsNotSent) {
  enter();
  begin();
  fillIn();
  choose("添加照片", photo(300, 200));
  choose("行驶证:", photo(200, 300));
  server["/"].hold();
  tapPublish();
  // The first upload must have begun, so that he leaves while the post is being prepared and not
  // before.
  waitUntil([this] { return uploads() == 1; });
  back();
  waitUntilClosed();
  // mend() lets later uploads through, and release() answers the one that is waiting. Even with
  // its photos there, a post that was given up must not go out.
  server["/"].mend();
  server["/"].release();
  see("发布没有发出");
  EXPECT_EQ(server["/ershouche/transitpost"].count(), 0);
  // What he wrote is not lost: it is kept as a draft without a question.
  EXPECT_EQ(drafts().size(), 1u);
}

TEST_F(CarPublishing, WhatIsCorrectedWhileItsPhotosAreOnTheirWayDoesNotGoOutAsItWas) {
  enter();
  begin();
  fillIn();
  choose("添加照片", photo(300, 200));
  server["/"].hold();
  tapPublish();
  waitUntil([this] { return uploads() == 1; });
  // The key is pressed directly and not through back(), so that the upload is answered before the
  // form has gone.
  stage().pressKey(KeyEvent::BACK);
  server["/"].mend();
  server["/"].release();  // the upload succeeds while the form slides away
  see("发布没有发出");
  waitUntilClosed();
  reopen("若川江-3");
  // The draft has to be free for a correction. If the first version still went out, the site would
  // show the old price.
  write("售价:", "9.6");
  EXPECT_EQ(server[TRANSIT].count(), 0);
  EXPECT_EQ(publish().parameter("minprice"), "9.6");
}

TEST_F(CarPublishing, AGuessThatComesWhileItsPhotosAreOnTheirWayKeepsNoFormOpen) {
  server["/misc/isbroker"].say(R"({"respCode":0,"respData":[4]})");
  server["/misc/isbroker"].hold();
  fillInWithoutMembership();
  choose("添加照片", photo(300, 200));
  server["/"].hold();
  tapPublish();
  waitUntil([this] { return uploads() == 1; });
  // The site's guess about the user arrives between the tap and the post. It changes the form, but
  // he has not changed anything himself, so the form must still count as sent and close after the
  // success.
  server["/misc/isbroker"].release();
  wait(1);
  server["/"].mend();
  server["/"].release();
  see("信息已发布成功");
  EXPECT_EQ(sent()["IsBiz"], "0");
  tap("知道了");
  waitUntilClosed();
}

TEST_F(CarPublishing, ADraftIsSavedWithoutALineAndComesBackWhole) {
  enter();
  begin();
  choose("添加照片", photo(800, 600));
  fillIn();
  choose("行驶证:", photo(600, 800));
  // Kept for comparison, since both have to be restored from the draft after the restart.
  const QString colour = form().getValueByID(CarParameter::MODEL_COLOR);
  const QStringList modelColours = colours();
  // Saving needs only the database on the device, so it has to work without a connection.
  server.get<localserver::IMServer>().gone();
  wait(3);
  // "|" and "$" separate the parameters and "-" the parts of the title, so all three have to
  // survive saving and reading.
  write("标题:", "a|b$c-d");
  back();
  tap("保存");
  EXPECT_EQ(hint(), "保存成功！");
  EXPECT_EQ(screen(), "CarPostView") << "until he has read it";
  waitUntilClosed();
  ASSERT_EQ(drafts().size(), 1u);

  ASSERT_TRUE(server.get<localserver::IMServer>().listen());
  restart();
  enter();
  reopen("若川江-3");
  for (const QString& text : {QString("若川"), QString("江-3"), colour}) see(text);
  EXPECT_EQ(form().getValueByKey("title"), "a|b$c-d");
  // The colours must again be those of the model, although he has not chosen it anew.
  EXPECT_EQ(colours(), modelColours);
  const Sent post = publish();
  EXPECT_TRUE(post["Title"].endsWith("舒适型-a|b$c-d"));
  EXPECT_EQ(post["Content"], DESCRIPTION);
  EXPECT_THAT(post.parameters(SIX).toStdString(), testing::MatchesRegex("2,1,江-3,2.0L,自动,[0-9]+"));
  EXPECT_EQ(sizeInPool(post["Pic"]), QSize(640, 480));
  EXPECT_EQ(sizeInPool(post.parameter("xingshizheng")), QSize(600, 800));
  see("信息已发布成功");
  EXPECT_EQ(server.get<localserver::CarStock>().carOf(dealer().posts.first()).colour, colour);
  // The draft goes once its post is accepted, or he could publish it a second time from there.
  EXPECT_TRUE(drafts().empty());
}

TEST_F(CarPublishing, ADraftThatCannotBeStoredIsAskedAboutAgain) {
  enter();
  // Without the template the form has no fields yet, so it has to close without offering a draft.
  server["/template/templet_5.62/publicTemplet_29_vip.xml"].next().hold();
  tap("二手车");
  waitUntil([this] { return screen() == "CarPostView"; });
  tap("返回");
  EXPECT_EQ(alert(), "") << "nothing could be written yet";
  waitUntilClosed();
  begin();
  wait(3);
  // Opening a picker or the details and leaving again changes nothing. The third step back
  // therefore closes the form without a question.
  openRow("颜色:");
  back();
  openRow("详细信息:");
  back();
  back();
  EXPECT_NE(screen(), "CarPostView") << "nothing was written";
  begin();
  // One photo is enough to make the form worth saving.
  choose("添加照片", photo(80, 60));
  back();
  EXPECT_EQ(alert(), "是否保存为草稿？");
  tap("不保存");
  waitUntilClosed();
  server["ershouche.get_free_publish_count"].silent();
  begin();
  describe("只写了说明");
  // The trigger makes each insert into the table fail, as a full disk would.
  ASSERT_TRUE(userTable().write("CREATE TRIGGER full BEFORE INSERT ON publish BEGIN SELECT RAISE(ABORT, 'no'); END"));
  scrollTo("存为草稿");
  tap("存为草稿");
  EXPECT_EQ(hint(), "保存失败");
  // The number of free posts has not come, so the form wants to save a draft and close. As the
  // draft cannot be stored, it must stay open, or his text would be lost.
  see("信息加载失败，请重试", 40);
  wait(3);
  log.errors.clear();
  back();
  EXPECT_EQ(alert(), "是否保存为草稿？");
}

TEST_F(CarPublishing, ALateAnswerTouchesOnlyItsOwnDraft) {
  enter();
  for (const char* title : {"甲", "乙"}) {
    begin();
    fillIn();
    write("标题:", title);
    back();
    tap("保存");
    waitUntilClosed();
  }
  server[TRANSIT].hold();
  tap("草稿箱");
  // Both drafts have the same car in their titles, so they are told apart by their place. The
  // newest is first, which puts "甲" at 1.
  const auto reopenNewest = [this](int place) {
    tap(Target("若川江-3").nth(place));
    see("品牌:");
  };
  reopenNewest(1);
  EXPECT_TRUE(publish()["Title"].endsWith("甲"));
  back();
  see("二手车  已提交发布，还没有收到回复");
  reopenNewest(1);
  tapPublish();  // joins the first request instead of sending another
  back();
  reopenNewest(0);
  server[TRANSIT].release();
  see("甲”信息已发布成功");
  // The answer belongs to "甲", so it must not close the form in which "乙" is open.
  EXPECT_EQ(screen(), "CarPostView");
  EXPECT_EQ(server[TRANSIT].count(), 1);
  ASSERT_EQ(drafts().size(), 1u);
  EXPECT_TRUE(drafts().front().title.endsWith("乙"));

  readHints();
  // hold() still applies after release(), so this answer waits as well.
  publish();
  const auto customer = std::make_shared<Friend>();
  customer->uid = demo::LIN;
  Framework::getInstance().broadcast(IMEvent::SHOW_CHAT_VIEW, customer);
  waitUntil([this] { return screen() == "ChatView"; });
  server[TRANSIT].release();
  see("乙”信息已发布成功");
  while (screen() == "ChatView") ASSERT_TRUE(back());
  // The success came while the chat covered the form. The form has to close by itself once he
  // returns to it.
  waitUntilClosed();
  EXPECT_EQ(alert(), "");
}

TEST_F(CarPublishing, ADraftThatIsTakenWhileItIsOpenAgainIsNotPublishedTwice) {
  enter();
  begin();
  fillIn();
  back();
  tap("保存");
  waitUntilClosed();
  reopen("若川江-3");
  server[TRANSIT].next().hold();
  publish();
  back();
  // The draft is opened again before the answer to its post has come, so the form on the screen is
  // not the one that sent it.
  reopen("若川江-3");
  server[TRANSIT].release();
  see("信息已发布成功");
  readHints();
  tapPublish();
  // The form has learnt from the late answer that its content is out, and warns him before it
  // sends the same again.
  EXPECT_TRUE(alert().endsWith(IS_OUT)) << alert().toStdString();
  tap("取消");
  EXPECT_EQ(server[TRANSIT].count(), 1);
}

TEST_F(CarPublishing, WhatWasWrittenAfterTheButtonOutlastsALateSuccess) {
  // The title is changed after the post has left, so the success is for an older version than the
  // one in the form.
  publishLate([this] { write("标题:", "准新"); });
  EXPECT_EQ(form().getValueByKey("title"), "准新");
  back();
  // The form must not close on its own or treat the new title as sent, so leaving it asks about a
  // draft.
  EXPECT_EQ(alert(), "是否保存为草稿？");
}

TEST_F(CarPublishing, ALateSuccessClosesTheFormThatStillSaysWhatWasSent) {
  publishLate([] {});  // the message that no answer has come is still open
  // Nothing was changed since the tap. Once he has read the message, the form closes and leaves no
  // draft behind.
  tap("知道了");
  waitUntilClosed();
  EXPECT_EQ(alert(), "");
  EXPECT_TRUE(drafts().empty());
}

TEST_F(CarPublishing, TheNextPostFromTheSameFormCostsWhatIsLeftFree) {
  freePosts() = 1;
  // The late post uses up the one free post, and the new title keeps the form open for another.
  publishLate([this] { write("标题:", "准新"); });
  tapPublish();
  EXPECT_TRUE(alert().startsWith("您可免费发布的车源数量已用完")) << alert().toStdString();
}

TEST_F(CarPublishing, WhoseFreePostsAreUsedUpElsewhereCanAgreeToThePrice) {
  enter();
  begin();
  fillIn();
  // The form has already loaded its number and still believes that posts are free. The site
  // refuses, and the next tap has to ask for the price instead of failing in the same way again.
  freePosts() = 0;
  publish();
  see("免费发布条数已用完");
  readHints();
  tapPublish();
  tap("确定");
  see("信息已发布成功");
}

TEST_F(CarPublishing, WhoCanPublishForFreeAgainIsAskedForNoMoney) {
  freePosts() = 0;
  enter();
  begin();
  fillIn();
  // The opposite case: the form opened with no free posts, but one is available by the time he
  // taps, so no question may appear.
  freePosts() = 1;
  publish();
  see("信息已发布成功");
}

TEST_F(CarPublishing, WhoCorrectsOnlyWhetherHeIsAMerchantIsNotTakenForTheFirstTap) {
  fillInWithoutMembership();
  server[TRANSIT].next().hold();
  publish();
  see(UNANSWERED, 31);
  scrollTo("商家");
  // This is the only difference from the post that is still waiting. If it were overlooked, the
  // tap would join the first request and the change would never be sent.
  tap("商家");
  tapPublish();
  EXPECT_TRUE(alert().endsWith("的发布没有收到回复，可能已经成功。确定仍要发布吗？")) << alert().toStdString();
  tap("确定");
  waitUntil([this] { return server[TRANSIT].count() == 2; });
  EXPECT_EQ(sent()["IsBiz"], "1");
}

TEST_F(CarPublishing, WhetherHePostsAsAMerchantIsWhatHeSays) {
  const auto who = [this] { return form().getValueByKey("identity"); };
  // Replaces the inherited choose() inside this test, which takes photos.
  const auto choose = [this](const char* box) {
    scrollTo(box);
    tap(box);
  };
  fillInWithoutMembership();
  choose("商家");
  back();
  tap("保存");
  waitUntilClosed();

  logIn(demo::OTHER);
  tap("发布");
  tap("二手车");
  reopen("若川江-3");
  // The choice comes back with the draft.
  EXPECT_EQ(who(), ParmGroupRadioButton::SELLER);
  choose("个人");
  EXPECT_EQ(who(), ParmGroupRadioButton::PERSONAL) << "he can take it back";
  choose("商家");
  EXPECT_EQ(publish()["IsBiz"], "1");
  tap("知道了");
  waitUntilClosed();

  // New posts stand at the front of the list, so this is the one just published.
  const quint64 id = server.get<localserver::People>().find(demo::OTHER.uid)->posts.first().id;
  server["/misc/isbroker"].next().say(R"({"respCode":0,"respData":[1,4]})");
  edit(id);
  see("江-3");
  wait(1);
  EXPECT_EQ(who(), ParmGroupRadioButton::SELLER) << "the site knows him as one";
  back();

  edit(id);
  see("江-3");
  write("售价:", "7.9");
  tapPublish();
  // An edit must not guess: without a word from the site, he has to choose before it is sent.
  EXPECT_EQ(hint(), "请选择个人或商家") << "the site does not say it";
  choose("商家");
  EXPECT_EQ(publish()["IsBiz"], "1");
  see("修改信息成功");
}

TEST_F(CarPublishing, AnEditOfThePriceChangesNothingElse) {
  enter();
  begin();
  choose("添加照片", photo(100, 100));
  // Different sizes make different photos, since the form turns down one that is chosen already.
  for (const int size : {200, 300}) choose(icon("gallery_add.png"), photo(size, size));
  fillIn();
  write("标题:", "一手-准新");
  choose("行驶证:", photo(200, 300));
  const Sent first = publish();
  tap("知道了");
  waitUntilClosed();
  ASSERT_EQ(first["Pic"].count('|'), 2);

  const quint64 id = dealer().posts.first().id;
  // An edit is free, so it has to go through without a question about money.
  freePosts() = 0;
  edit(id);
  see("修改信息");
  see("江-3");
  tap(a<ImageCubeThumbRenderer>().nth(0));
  EXPECT_EQ(alert(), "") << "it is not on this device";
  EXPECT_FALSE(scrollToEnd().contains("存为草稿"));
  write("售价:", "7.9");
  // When the app goes to the background, a new post is saved as a draft. An edit must not be.
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  EXPECT_TRUE(drafts().empty()) << "from there it would be published a second time";
  stage().dispatchEvent(EventObject(Stage::ACTIVATE));
  Sent second = publish();
  see("修改信息成功");
  waitUntilClosed();
  // The id and the price are the two intended differences. The id is taken out and the price set
  // back, so that the remaining elements can be compared with the first post as they are.
  EXPECT_EQ(second.info.take("InfoID"), QString::number(id));
  EXPECT_EQ(second.parameter("minprice"), "7.9");
  second.info["Paras"].replace("minprice|7.9", "minprice|8.6");
  for (const QString& element : first.order) EXPECT_EQ(second[element], first[element]) << element.toStdString();
  EXPECT_EQ(server.get<localserver::CarStock>().carOf(dealer().posts.first()).price, "7.9万元");
  EXPECT_EQ(reported("carUpdatePostSuccess").size(), 1);
}

TEST_F(CarPublishing, AnEditThatANewerOneReplacesBeforeItHasGoneOutIsNotLostWithoutAWord) {
  logIn(demo::DEALER);
  const auto open = [this] {
    edit(demo::HATCHBACK);
    see("品牌:");
  };
  open();
  choose(icon("gallery_add.png"), photo(300, 200));
  write("售价:", "7.9");
  server["/"].hold();
  tapPublish();
  waitUntil([this] { return uploads() == 1; });
  back();
  waitUntilClosed();
  // Later uploads pass again, while the one from the first edit stays held.
  server["/"].mend();
  open();
  write("行驶里程:", "5.1");
  tapPublish();
  // The second edit takes the place of the first, which is still waiting for its photo, so he has
  // to be told that the first was not sent.
  see("”修改没有发出");
  see("修改信息成功");
  // The photo of the replaced edit arrives now and must not send that edit after all.
  server["/"].release();
  wait(1);
  EXPECT_EQ(server[TRANSIT].count(), 1);
}

TEST_F(CarPublishing, WhatBecameOfAnEditIsToldAlsoAfterTheSuccessOfAnother) {
  logIn(demo::DEALER);
  const auto save = [this](const char* row, const char* value) {
    edit(demo::HATCHBACK);
    see("品牌:");
    write(row, value);
    return publish();
  };
  // Both rules apply to the same next request: it is refused, and the refusal is held back until
  // the second edit has succeeded.
  server[TRANSIT].next().refuse(-1, "价格过低");
  server[TRANSIT].next().hold();
  const QString title = save("售价:", "0.9")["Title"];
  back();
  save("行驶里程:", "5.1");
  see("修改信息成功");
  readHints();
  server[TRANSIT].release();
  // The refusal concerns the price and not the mileage saved since, so it still has to be told,
  // with the title of the post.
  see("“" + title + "”价格过低");
}

TEST_F(CarPublishing, AnEditWaitsForAllItsPartsAtOnceWhicheverComesFirst) {
  logIn(demo::DEALER);
  const char* const parts[] = {"/ershouche/getpostinfo", "vip.get_unit_param",
                               "/template/templet_5.62/publicTemplet_29_vip.xml"};
  for (const char* part : parts) server[part].next().hold();
  edit(dealer().posts.first().id);
  // All three requests have to be on their way before one is answered. Asking for them one after
  // another would never get this far.
  waitUntil([&] { return std::ranges::all_of(parts, [this](const char* part) { return server[part].held() == 1; }); });
  for (const char* part : parts) {
    // As long as a part is missing, the form must not show the car.
    EXPECT_FALSE(shows("春笋"));
    server[part].release();
  }
  see("春笋");
}

TEST_F(CarPublishing, ATitleFollowsAnEditOnlyWhereThatChangesTheCar) {
  logIn(demo::DEALER);
  for (const quint64 id : {quint64(demo::HATCHBACK), quint64(demo::SHOWROOM[0])}) {
    // Reads the title from the site at each call, so the same function serves before and after an
    // edit.
    const auto title = [&] {
      return server.get<localserver::CarStock>().carOf(*localserver::Posts::find(dealer(), id)).title;
    };
    const QString before = title();
    edit(id);
    see("品牌:");
    write("售价:", "7.9");
    publish();
    waitUntilClosed();
    // A new price does not change the car, so the title stays exactly as it was and is not put
    // together again.
    EXPECT_EQ(title(), before);
    readHints();

    edit(id);
    see("品牌:");
    write("标题:", "一手");
    EXPECT_TRUE(publish()["Title"].endsWith("-一手"));
    waitUntilClosed();
    readHints();
  }
}

TEST_F(CarPublishing, AnEditLeavesTheCarAndThePhotosThatHeHasChosenElsewhere) {
  enter();
  begin();
  choose("添加照片", photo(100, 100));
  fillIn();
  publish();
  tap("知道了");
  waitUntilClosed();
  const auto open = [this] {
    edit(dealer().posts.first().id);
    see("品牌:");
  };
  const auto save = [this] {
    const Sent post = publish();
    waitUntilClosed();
    readHints();
    return post;
  };
  open();
  save();
  // Saving without a change gives a request that can put the post back into its first state later.
  const localserver::Call asItWas = server[TRANSIT].last();
  open();
  pick("车型:", "精英型");
  pick("颜色:", Target(colours().last()));
  choose(icon("gallery_add.png"), photo(300, 300));
  const Sent there = save();
  const localserver::Call changed = server[TRANSIT].last();
  ASSERT_TRUE(there["Title"].endsWith("精英型"));

  for (const auto& [row, text] : {std::pair{"售价:", "7.9"}, {"标题:", "急售"}}) {
    // Sets the post back, opens the form with that old state, and then changes the car and the
    // photos behind the open form, as from another device.
    asItWas.again();
    open();
    changed.again();
    write(row, text);
    const Sent both = save();
    // The save must send what he changed here together with the newer car and photos. Sending the
    // whole form as it was loaded would undo them.
    EXPECT_EQ(both["Pic"], there["Pic"]);
    EXPECT_EQ(both["Title"], there["Title"] + (row == QString("标题:") ? "-急售" : ""));
    const QStringList car{"carchexing", "chexingyanse", "cheshenyanse", "kucheid", "erscpinpai"};
    EXPECT_EQ(both.parameters(car), there.parameters(car));
    // Where the title was edited, the price must still be the one from the start.
    EXPECT_EQ(both.parameter("minprice"), row == QString("售价:") ? text : "8.6");
  }
}

TEST_F(CarPublishing, WhoHasChosenACityReadsItAndEndsWhereHeBegan) {
  logIn(demo::OTHER);
  tap("发布");
  tap("二手车");
  const auto write = [this](const char* price) {
    tap("二手车");
    tap("成都");
    see("发布城市：成都");
    fillIn();
    // The lambda hides the inherited method of the same name, so the class has to be named.
    CarFormStory::write("售价:", price);
    CarFormStory::write("联系人:", "周德明");
    CarFormStory::write("手机号:", "13800001005");
  };
  const auto publish = [this] {
    CarFormStory::publish();
    see("信息已发布成功");
    tap("知道了");
    waitUntilClosed();
  };
  write("8.6");
  publish();
  // The form was opened from the list of categories, and publishing leads back there.
  EXPECT_EQ(screen(), "PostTypeListView");

  write("9.8");
  scrollTo("存为草稿");
  tap("存为草稿");
  waitUntilClosed();
  back();
  reopen("若川");
  publish();
  EXPECT_EQ(screen(), "DraftBoxView") << "other drafts wait there";
}

TEST_F(CarPublishing, TheDealersListShowsANewPostAndItsEdit) {
  logIn(demo::DEALER);
  tap("车源管理");
  tap("发布");
  begin();
  fillIn();
  write("售价:", "12.34");
  write("行驶里程:", "3");
  // A tap on the unit beside the field has to put the cursor into the field itself.
  tap("万元");
  const auto& price = get<ParmTextInput>(a<ParmTextInput>().near("售价:"));
  EXPECT_EQ(price.stage()->focus(), price.textField.get());
  const QString thisMonth = today().toString("yyyyMM");
  EXPECT_TRUE(shows(thisMonth));
  publish();
  tap("知道了");
  waitUntilClosed();
  // The list was open before the post was written and shows it by its price without being reloaded
  // by hand.
  tap("12.34万元");
  tap("修改");
  see(thisMonth);
  write("售价:", "11.11");
  publish();
  waitUntilClosed();
  readHints();
  back();
  see("11.11万元");
}

TEST_F(CarPublishing, AnEditTakesWhatTheSiteSaysWithCare) {
  logIn(demo::DEALER);
  const auto info = server["/ershouche/getpostinfo"];
  const quint64 id = dealer().posts[2].id;
  // A refusal, an answer without data and a page that is no JSON all end alike: the form closes
  // with a message, as there is nothing to edit.
  for (const char* page : {R"({"respCode":-1,"errMsg":"无权"})", R"({"respCode":0})", "<html>"}) {
    info.next().say(page);
    edit(id);
    see("获取帖子信息失败，请稍后再试");
    waitUntilClosed();
    readHints();
  }

  edit(id);
  see("傲雪");
  pick("品牌:", "白鹭");
  back();
  EXPECT_EQ(alert(), "") << "an edit keeps no draft";
  EXPECT_NE(screen(), "CarPostView");
  EXPECT_EQ(reported("carUpdatePostCancel").size(), 1);

  edit(dealer().posts.first().id);
  see("春笋");
  server[TRANSIT].hold();
  const QString title = publish()["Title"];
  back();
  server[TRANSIT].release();
  // He has left before the answer came, so the message names the post.
  see("“" + title + "”修改信息成功");
  waitUntilClosed();

  // The site's answer below gives a path on this device as if it were the photo of the licence.
  const QString own = photo(50, 50);
  const QJsonObject data{{"pic", QStringList(20, "/p1/tiny/a.jpg").join('|')},
                         {"title", "别的车-亮点-其他"},
                         {"phone", "13500000000"},
                         {"dispCity", 2},
                         {"params", QJsonArray{QJsonObject{{"I", 7064}, {"V", own}}}}};
  info.say(QJsonDocument(QJsonObject{{"respCode", 0}, {"respData", data}}).toJson());
  // The user's own data comes after the post, so it could overwrite the post's city and phone
  // number. Both are checked below.
  server["vip.get_user_info"].next().hold();
  edit(id);
  see(a<PostTakePhoto>());
  server["vip.get_user_info"].release();
  // The answer names 20 photos, and the form takes the first 16.
  EXPECT_EQ(get<PostTakePhoto>().images->count(), 16);
  fillIn();
  // Of the stored title, the form shows the part between the dashes, which are his own words, and
  // not the name of the car.
  EXPECT_EQ(form().getValueByKey("title"), "亮点");
  info.silent();  // the app reads the post again before saving it, and gets no answer
  EXPECT_TRUE(publish()["Pic"].startsWith("/p1/big/a.jpg?postsourceid=20|"));
  EXPECT_EQ(sent()["DispLocalID"] + ',' + sent()["Phone"], "2,13500000000");
  EXPECT_EQ(uploads(), 0) << "a file that the site names is not sent to it";
}

TEST_F(CarPublishing, APriceThatHeSetsBackWhileItsFirstAnswerIsLateIsSetBack) {
  logIn(demo::DEALER);
  const auto save = [this](const char* price) {
    edit(demo::HATCHBACK);
    see("品牌:");
    write("售价:", price);
    tapPublish();
  };
  server[TRANSIT].next().hold();
  save("9.8");
  waitUntil([this] { return server[TRANSIT].held() == 1; });
  back();
  waitUntilClosed();
  save("8.8");
  see("修改信息成功");
  readHints();
  // This edit says the same as the first, which still has no answer. If it joined that request as
  // a repeated tap, the price of 8.8 saved in between would remain.
  save("9.8");
  wait(1);
  server[TRANSIT].release();
  wait(1);
  const auto post = std::ranges::find(dealer().posts, quint64(demo::HATCHBACK), &localserver::Post::id);
  EXPECT_EQ(server.get<localserver::CarStock>().carOf(*post).price, "9.8万元");
}

}  // namespace
}  // namespace velmora
