/*
 * Drives the form that promotes listing A and compares what the broker reads with the requests
 * that reach the local server. A test first prepares answers on a route, for example held, silent
 * or refused ones, and then taps; releasing a held answer lets it arrive late, perhaps at a
 * changed or reopened form. The app reads the entry again before it commits, so a fault on that
 * route must stop the order. Many checks count the commits or compare their opType, which is 1 for
 * a new promotion and 2 for a change.
 */
#include "Paying.h"
#include "driver/Sight.h"
#include "forms/photos/ImageCubeThumbRenderer.h"
#include "localserver/web/WebServices.h"
#include "pictures/JpegFile.h"
#include "ui/component/TextInput.h"
#include "ui/component/ToggleSwitch.h"

namespace velmora {
namespace {

// Bids must lie between 0.1 and 5 yuan, daily budgets between 2 and 500.
class Promoting : public Paying {
 protected:
  void openSmart() { open(A, "智能推广"); }
  // Adds a photo to the album and picks it in the form. The caption 添加照片 is there while no picture
  // is chosen; afterwards the icon is the way to add one.
  void choosePicture(QRgb color) {
    album += photo(2000, 1000, color);
    tap(shows("添加照片") ? "添加照片" : icon("gallery_add.png"));
    tap("从相册选择");
    wait(1);  // a tap that follows at once in the same place would be ignored
  }
  QString amount(int row) { return get<TextInput>(a<TextInput>().nth(row)).text(); }
  localserver::Route commits() { return server["/business/advt/commitadvt"]; }
  localserver::Route entries() { return server["/business/advt/getentry/"]; }
  localserver::Route uploads() { return server["/"]; }
};

TEST_F(Promoting, AnAmountOutOfBoundsGoesBack) {
  openSmart();
  // Each row breaks one rule. In the last one, 3 and 2 are both within their own bounds, so what
  // fails is the comparison of the bid with the budget.
  const struct {
    const char *bid, *budget, *said;
  } cases[] = {{"0.505", "20", "请输入合法出价金额，0.01-9999.99"},
               {"10000", "20", "请输入合法出价金额，0.01-9999.99"},
               {"0.05", "20", "出价不能低于0.1元"},
               {"5.01", "20", "出价不能高于5元"},
               {"0.5", "1..1", "请输入合法预算金额，0.01-9999.99"},
               {"0.5", "1.99", "每日预算不能低于2元"},
               {"0.5", "501", "每日预算不能高于500元"},
               {"3", "2", "出价不能高于预算"}};
  const QString suggested = amount(0);
  const TextInput& bid = get<TextInput>(a<TextInput>().nth(0));
  // The touch must neither clear the suggested bid nor move the cursor into its middle: the digit
  // inserted next has to land at the end.
  touch(bid.toStage({15, 30}));
  bid.textField->insertText("1");
  EXPECT_EQ(amount(0), suggested + '1');
  type(a<TextInput>().nth(0), "0。5");  // with the full stop of a Chinese keyboard
  EXPECT_EQ(amount(0), "0.5");
  for (const auto& one : cases) {
    type(a<TextInput>().nth(0), one.bid);
    type(a<TextInput>().nth(1), one.budget);
    tap("马上推广");
    EXPECT_EQ(hint(), one.said);
    // A refused amount gives way to the last valid one, which was 0.5 for the bid and the
    // suggested 20 for the budget. The next row therefore starts from valid fields.
    EXPECT_EQ(amount(0) + ' ' + amount(1), "0.5 20") << one.said;
  }
  // Both amounts are valid again after the loop, so the missing picture is the remaining
  // objection.
  tap("马上推广");
  EXPECT_EQ(hint(), "请上传图片！");
  EXPECT_EQ(commits().count(), 0);
}

TEST_F(Promoting, ABrokenPictureSaysSoAtOnceAndTheStoredOneIsNotOnThisDevice) {
  openSmart();
  album += folder.filePath("broken.png");
  // The file has the name of a picture but holds plain text, so it cannot be read as one.
  ASSERT_TRUE(storeFile(album.last(), "no picture").isEmpty());
  tap("添加照片");
  tap("从相册选择");
  see("很抱歉您的图片上传失败，请再次尝试");

  tap("返回");
  // Set without next(), this answer holds for later calls too. It names a picture on the server
  // that has no file in the album of this device.
  server["/business/advt/getentry/"].say(
      R"({"respCode":0,"respData":{"subscribeId":7,"picUrl":"/bidding/big/a.jpg"}})");
  tap("智能推广");
  tap(a<ImageCubeThumbRenderer>());
  EXPECT_EQ(alert(), "图片不存在");
}

TEST_F(Promoting, WhatIsShownIsSentOnce) {
  openSmart();
  // The spaces must be gone when the bid is sent, while the final zero stays: the order below
  // carries "1.20".
  type(a<TextInput>().nth(0), " 1.20 ");
  tap("全部房产");
  tap("推广城市");
  tap("天津");
  tap("北京");
  EXPECT_FALSE(shows("取消")) << "a box opens no sheet";
  tap("推广城市");
  tap("廊坊");
  see("廊坊");
  tap("使用优惠劵");
  const localserver::Call coupons = server["/business/coupon/getlist"].last();
  EXPECT_EQ(QStringList({coupons.value("cateId"), coupons.value("localId"), coupons.value("adSource"),
                         coupons.value("couponType")}),
            QStringList({"8", "1", "2", "2"}));
  tap("20元");
  tap("确定");

  // Three pictures follow: a red one whose upload hangs, a green one whose upload fails, and the
  // green one again after 重试. The form must refuse to order during the first two.
  uploads().next().hold();
  choosePicture(0xFF0000);
  waitUntil([this] { return uploads().held() == 1; });
  tap("马上推广");
  EXPECT_EQ(hint(), "正在处理图片，请稍后！");
  tap(icon("delPhoto.png"));
  uploads().next().fail();
  choosePicture(0x00FF00);
  see("很抱歉您的图片上传失败，请再次尝试");
  tap("马上推广");
  EXPECT_EQ(hint(), "很抱歉您的图片上传失败，请再次尝试");
  tap("重试");

  // The order gets no answer. Neither the chat that covers the form nor another touch on the
  // button may send a second one while the first is pending.
  commits().next().silent();
  tap("马上推广");
  letAChatComeAndGo();
  touch(get<Button>("马上推广").toStage({10, 10}));
  see("设置推广还没有收到回复", 20);
  // Two minutes of waiting show that the app does not repeat a lost order by itself.
  wait(120);
  EXPECT_EQ(commits().count(), 1);
  tap("马上推广");
  tap("确定");  // the app asks before it orders again, as the first order may have succeeded
  see("推广设置成功");
  see("使用中");
  const localserver::Call sent = commits().last();
  EXPECT_EQ(QStringList({sent.values.value("bid"), sent.values.value("buget"), sent.values.value("cateIds"),
                         sent.values.value("localIds"), sent.values.value("opType")}),
            QStringList({"1.20", "20", "1", "772", "1"}));
  EXPECT_TRUE(sent.values.value("couponCodes").startsWith("YH"));
  const QImage stored =
      QImage::fromData(server.get<localserver::WebServices>().poolPicture(sent.values.value("picUrl")));
  // The photo of 2000 x 1000 is reduced to a longer side of 1024; the ratio of 2:1 gives the
  // height of 512.
  ASSERT_EQ(stored.size(), QSize(1024, 512));
  // Green proves that the retried picture was stored and not the deleted red one. The limit lies
  // below 255 because JPEG does not keep colours exactly.
  EXPECT_GT(qGreen(stored.pixel(9, 9)), 200);
}

TEST_F(Promoting, APromotionWhoseAnswerIsLostIsNotMadeTwice) {
  openSmart();
  choosePicture(0x00FF00);
  // The server carries out this order, but its answer is unreadable. Before the second order the
  // app finds the promotion that exists by now, and so sends opType 2, a change, instead of
  // another 1.
  commits().next().garble();
  tap("马上推广");
  see("设置推广还没有收到回复");
  tap("马上推广");
  tap("确定");
  see("使用中");
  EXPECT_EQ(commits().values("opType"), QStringList({"1", "2"}));
}

TEST_F(Promoting, WhoIsOfferedANewOneGetsTheBudgetThatHeReads) {
  openSmart();
  choosePicture(0x00FF00);
  // This is the budget that he agrees to when he taps. The entry read after the tap names 200, ten
  // times as much, and must not replace it.
  EXPECT_EQ(amount(1), "20");
  // Meanwhile the server has a promotion: from an earlier order that arrived late, or from another device.
  entries().next().say(
      R"({"respCode":0,"respData":{"subscribeId":7,"campaignId":8,"creativeId":9,"defaultBudget":200}})");
  tap("马上推广");
  waitUntil([this] { return commits().count() == 1; });
  EXPECT_EQ(commits().last().value("buget"), "20");
}

TEST_F(Promoting, NothingIsOrderedUntilItIsKnownWhatRunsAlready) {
  openSmart();
  choosePicture(0x00FF00);
  // Both a refusal and a missing answer leave it unknown whether a promotion exists. An order sent
  // in that state might start a second one.
  const auto entry = server["/business/advt/getentry/"];
  entry.refuse();
  tap("马上推广");
  see("设置推广失败");
  entry.mend();
  // Takes up the first failure message, so that the wait below can end with a new one only.
  readHints();
  entry.next().silent();
  tap("马上推广");
  see("设置推广失败", 20);
  EXPECT_EQ(commits().count(), 0);
}

TEST_F(Promoting, AFormThatHeHasChangedSinceStaysAndChangesThePromotion) {
  openSmart();
  tap("使用优惠劵");
  tap("20元");
  tap("确定");
  choosePicture(0x00FF00);
  commits().next().hold();
  tap("马上推广");
  see("设置推广还没有收到回复", 16);
  // He changes the bid while the first order is still unanswered. Its success must then leave the
  // form open, because the form no longer shows what was ordered.
  type(a<TextInput>().nth(0), "1.5");
  commits().release();
  see("推广设置成功");
  // The caption without a number of coupons is back: the first order has consumed the ticked one.
  see("使用优惠劵");
  tap("马上推广");
  see("修改成功");
  arriveAt("EstateDetailView");
  EXPECT_EQ(commits().values("opType"), QStringList({"1", "2"}));
  EXPECT_EQ(commits().last().value("bid"), "1.5");
  EXPECT_EQ(commits().last().value("couponCodes"), "");  // the first order has used the coupon
}

TEST_F(Promoting, ACouponThatIsSpentWhileItsListIsOpenTakesNothingOffTheNextVersion) {
  openSmart();
  for (const char* step : {"使用优惠劵", "20元", "确定"}) tap(step);
  choosePicture(0x00FF00);
  // The order is held so that the coupon list can be opened before the app knows whether the
  // coupon is spent. The list, where 2000 stands for 20元, offers that coupon once more.
  commits().next().hold();
  tap("马上推广");
  see("设置推广还没有收到回复", 16);
  // Answer with an outdated list of coupons: it still contains the coupon that the order has used.
  server["/business/coupon/getlist"].next().say(R"({"respCode":0,"respData":[{"couponCode":")" +
                                                commits().last().value("couponCodes").toUtf8() +
                                                R"(","parValue":2000,"overdueTime":4000000000000}]})");
  tap("您使用了1张优惠劵");
  see("20元");
  commits().release();
  see("推广设置成功");
  wait(READING);
  // Confirming the outdated list must not bring the coupon back into the form, although it was
  // ticked there when the success arrived.
  tap("确定");
  EXPECT_FALSE(shows("您使用了1张优惠劵")) << describe().toStdString();
}

TEST_F(Promoting, WhoLeavesBeforeTheOrderHasGoneOutReadsThatItHasNot) {
  openSmart();
  choosePicture(0x00FF00);
  // Holding the entry stops the order between the tap and the commit. Since nothing has gone out,
  // leaving the form can still cancel it, and he is told so.
  entries().next().hold();
  tap("马上推广");
  back();
  entries().release();
  see("设置推广没有发出");
  EXPECT_EQ(commits().count(), 0);
}

TEST_F(Promoting, ACouponThatAnEarlierVersionHasSpentIsNotSentAgain) {
  // With a promotion that runs already, the form opens for a change and its button reads 完成修改.
  server.get<localserver::Posts>().standing(broker().posts[0]).smart = localserver::Standing::RUNNING;
  openSmart();
  tap("使用优惠劵");
  tap("20元");
  tap("确定");
  type(a<TextInput>().nth(0), "1");
  commits().next().hold();
  tap("完成修改");
  see("设置推广还没有收到回复", 16);
  type(a<TextInput>().nth(0), "1.5");
  tap("完成修改");
  // The first change succeeds while the app asks whether to send the second. The coupon was ticked
  // when he tapped, yet the request sent after his yes must leave it out.
  commits().release();
  tap("确定");
  see("修改成功");
  arriveAt("EstateDetailView");
  EXPECT_EQ(commits().last().value("bid"), "1.5");
  EXPECT_EQ(commits().last().value("couponCodes"), "");
}

TEST_F(Promoting, ACouponThatReachedNobodyIsStillHis) {
  server.get<localserver::Posts>().standing(broker().posts[0]).smart = localserver::Standing::RUNNING;
  openSmart();
  tap("使用优惠劵");
  tap("20元");
  const QPointF at = Sight(stage()).reached("确定").front().middle();
  // After the first touch closes the coupon list, the others hit whatever lies beneath, at
  // intervals of 0.35 seconds. They must not count as a tap that orders.
  for (int taps = 0; taps < 5; ++taps) {
    touch(at);
    wait(0.35);
  }
  EXPECT_EQ(commits().count(), 0) << "he has tapped on in one place";
  wait(1);
  // The connection ends before the server takes the order, so the coupon is unspent and the second
  // order has to carry it again.
  commits().next().hangUp();
  tap("完成修改");
  see("设置推广还没有收到回复");
  tap("完成修改");
  tap("确定");
  see("修改成功");
  EXPECT_EQ(commits().count(), 2);
  EXPECT_TRUE(commits().last().value("couponCodes").startsWith("YH"));
}

TEST_F(Promoting, TheSwitchShowsWhatTheServerDoes) {
  server.get<localserver::Posts>().standing(broker().posts[0]).smart = localserver::Standing::RUNNING;
  const localserver::Route changes = server["/business/advt/updatestate"];
  openSmart();
  see("完成修改");
  // Both settings apply to the same next call: its answer is held back and is a refusal once
  // released.
  changes.next().hold();
  changes.next().refuse(-1, "暂时不能暂停");
  tap(a<ToggleSwitch>());
  // A touch while the change is pending is ignored. The switch keeps showing what he asked for,
  // and the list of states below has no entry for this touch.
  touch(get<ToggleSwitch>().toStage({10, 10}));
  EXPECT_FALSE(get<ToggleSwitch>().selected());
  letAChatComeAndGo();
  changes.release();
  see("暂时不能暂停");
  // The refusal puts the switch back to on, since the promotion still runs.
  EXPECT_TRUE(get<ToggleSwitch>().selected());
  tap(a<ToggleSwitch>());
  EXPECT_EQ(hint(), "推广已暂停");
  tap(a<ToggleSwitch>());
  see("推广已开启");
  EXPECT_TRUE(get<ToggleSwitch>().selected());
  // State 1 pauses and 0 resumes: the refused pause, the one that worked, and the resumption.
  EXPECT_EQ(changes.values("state"), QStringList({"1", "1", "0"}));
  tap("返回");
  see("使用中");
}

TEST_F(Promoting, ASwitchThatIsLostIsThrownAgainAfterAnother) {
  server.get<localserver::Posts>().standing(broker().posts[0]).smart = localserver::Standing::RUNNING;
  const localserver::Route changes = server["/business/advt/updatestate"];
  changes.next().silent();
  openSmart();
  tap(a<ToggleSwitch>());
  see("切换推广还没有收到回复", 16);
  // After the lost pause the switch is on again, so the next tap asks for the same pause and the
  // one after it resumes.
  for (const char* told : {"推广已暂停", "推广已开启"}) {
    tap(a<ToggleSwitch>());
    see(told);
  }
  EXPECT_EQ(changes.values("state"), QStringList({"1", "1", "0"}));
}

TEST_F(Promoting, ALostSwitchThatHeHasThrownAgainIsNoNews) {
  server.get<localserver::Posts>().standing(broker().posts[0]).smart = localserver::Standing::RUNNING;
  server["/business/advt/updatestate"].next().silent();
  openSmart();
  tap(a<ToggleSwitch>());
  see("切换推广还没有收到回复", 16);
  tap(a<ToggleSwitch>());
  see("推广已暂停");
  // The first request stays without an answer beyond two minutes. Hints are looked at every second
  // because one could come and go between two distant checks.
  for (int second = 0; second < 130; ++second) {
    wait(1);
    ASSERT_FALSE(hint().contains("失败")) << hint().toStdString();
  }
}

TEST_F(Promoting, OneThatMayRunShowsSoUntilHeSwitchesItOff) {
  server.get<localserver::Posts>().standing(broker().posts[0]).smart = localserver::Standing::OVER;
  openSmart();
  // The switch is off at first, and the request to turn it on is lost. It must show on both
  // shortly after the warning and long after it, because the server may have started the
  // promotion.
  for (const int seconds : {1, 130}) {
    server["/business/advt/updatestate"].next().silent();
    tap(a<ToggleSwitch>());
    see("切换推广还没有收到回复", 16);
    wait(seconds);
    EXPECT_TRUE(get<ToggleSwitch>().selected()) << "it may cost";
    tap(a<ToggleSwitch>());
    see("推广已暂停");
    // The lost request must not turn the switch on again once he has paused.
    wait(130);
    EXPECT_FALSE(get<ToggleSwitch>().selected());
  }
}

TEST_F(Promoting, TheSwitchWaitsAlsoOnAScreenThatIsOpenedAnew) {
  server.get<localserver::Posts>().standing(broker().posts[0]).smart = localserver::Standing::RUNNING;
  const localserver::Route changes = server["/business/advt/updatestate"];
  changes.next().hold();
  changes.next().refuse(-1, "暂时不能暂停");
  openSmart();
  tap(a<ToggleSwitch>());
  back();
  tap("智能推广");
  // The reopened form must know of the change that is still pending. Its switch takes no second
  // request, and it receives the refusal meant for the first.
  tap(a<ToggleSwitch>());
  changes.release();
  see("暂时不能暂停");
  EXPECT_TRUE(get<ToggleSwitch>().selected());
  EXPECT_EQ(changes.count(), 1);
}

TEST_F(Promoting, ARefusalClosesOnlyTheFormThatWasSent) {
  // The cities mark their use once with true and once with "true"; both must count, which gives
  // localIds "1,772". 天津 has no mark and is left out.
  server["/business/advt/getentry/"].say(
      R"({"respCode":0,"respData":{"subscribeId":7,"campaignId":8,"creativeId":9,"defaultBid":1,"defaultBudget":9,
          "picUrl":"/bidding/big/a.jpg","localList":[{"localId":1,"localName":"北京","isUse":true},
          {"localId":18,"localName":"天津"},{"localId":772,"localName":"廊坊","isUse":"true"}]}})");
  // Every commit is refused, and the first refusal is also held until the form has been left and
  // opened again.
  commits().refuse(-1, "出价过低");
  commits().next().hold();
  openSmart();
  tap("完成修改");
  back();
  tap("智能推广");
  type(a<TextInput>().nth(0), "1.5");
  commits().release();
  // The refusal belongs to the form with the bid of 1. The new form, with 1.5, must stay until its
  // own refusal comes.
  see("出价过低");
  tap("完成修改");
  arriveAt("EstateDetailView");
  EXPECT_EQ(commits().values("bid"), QStringList({"1", "1.5"}));
  QStringList kept;
  for (const char* name : {"picUrl", "subscribeId", "campaignId", "creativeId", "localIds", "opType"})
    kept += commits().last().values.value(name);
  // What he did not touch goes back to the server as it came, including the stored picture.
  EXPECT_EQ(kept, QStringList({"/bidding/big/a.jpg", "7", "8", "9", "1,772", "2"}));
}

}  // namespace
}  // namespace velmora
