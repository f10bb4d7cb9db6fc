/*
 * Plays a dealer who creates, changes, pauses, resumes and deletes click promotions, against a
 * local server that keeps the real state of each promotion. Three screens take part: the car's
 * detail leads to the form if nothing runs, or to the state screen, whose 修改 opens the form. Tests
 * compare the screen with the server's entry and with the requests sent. Many hold an answer, let
 * the dealer go on, and release it later, because a late or missing answer must neither repeat an
 * order nor undo a newer one. Amounts are typed in yuan and kept by the server in fen.
 */
#include "../posts/CarStory.h"
#include "car/promotion/CityGroupComponent.h"
#include "localserver/line/IMServer.h"
#include "localserver/posts/ClickPromotions.h"
#include "runtime/Limits.h"
#include "ui/component/Button.h"
#include "ui/component/TextInput.h"

namespace velmora {
namespace {

// Adds the steps that the promotion tests share. The helpers check little themselves and expect
// the right screen to be open already.
class ClickPromotion : public CarStory {
 protected:
  static constexpr char ENTRY[] = "vip.get_cpc_entry", CREATE[] = "vip.submit_to_cpc", UPDATE[] = "vip.update_cpc_info",
                        STOP[] = "vip.stop_cpc", BEGIN[] = "vip.begin_cpc", DELETE[] = "vip.delete_cpc";
  // Names as screen() returns them, for telling which screen is on top.
  static constexpr char STATE[] = "JingZhunStateView", FORM[] = "JingZhunView", DETAIL[] = "CarDetailView";
  // The values are positions: of the text field on the form, and of the amount in amounts() and in
  // the table of faults. Their order must match that of the fields.
  enum Amount { PRICE, BUDGET };

  void openDetail(const QString& id) {
    tap(title(id));
    see("车源详情");
  }
  // Ends on the form for a car without a promotion, and on the state screen for one that has it.
  void open(const QString& id) {
    openDetail(id);
    tap("精准推广");
  }
  // Goes back step by step. When back() reports false, the ASSERT ends this helper instead of
  // looping for ever, but the calling test goes on.
  void leaveFor(const QString& name) {
    while (screen() != name) ASSERT_TRUE(back());
  }
  void addCity(const QString& name) {
    tap("添加城市");
    see("全部城市");
    scrollTo(name);
    tap(Target(name).nth(0));
  }
  void fill(Amount field, const QString& text) { type(a<TextInput>().nth(field), text); }
  QStringList amounts() {
    return {get<TextInput>(a<TextInput>().nth(PRICE)).text(), get<TextInput>(a<TextInput>().nth(BUDGET)).text()};
  }
  void submit() { tap("确定推广"); }
  void removeIt() {
    tap("删除推广");
    EXPECT_EQ(popUp(), QStringList({"删除精准推广？", "取消", "确定"}));
    tap("确定");
  }
  // Needs an open prompt and a code already sent to this number. The code is returned so that a
  // test can find it again in the sms_code of the repeated request.
  QString typeCode() {
    const QString code = QString::fromStdString(server.get<localserver::SmsCodes>().sentTo(13800001003));
    type("请输入验证码", code);
    tap("提交");
    return code;
  }
  // Null if the post has no promotion. To serve an altered answer, tests change a copy of the
  // entry, which leaves the server's own promotion as it is.
  const localserver::ClickPromotions::Entry* entry(const QString& id) { return promotions.entryOf(id.toULongLong()); }

  // Bound when the fixture is constructed, so server has to exist before this member.
  localserver::ClickPromotions& promotions = server.get<localserver::ClickPromotions>();
};

TEST_F(ClickPromotion, TheFormStaysUnderHisFingersWhileItIsReadAnew) {
  enter();
  open(FIRST);
  tap("我已阅读并同意");
  addCity("成都");
  server[CREATE].hold();
  submit();
  see("设置精准推广还没有收到回复", 35);
  fill(PRICE, "0.7");
  server[ENTRY].hold();
  server[CREATE].release();
  wait(2);
  // Proves that the form is being read anew at this moment; otherwise the checks around it would
  // pass without testing anything.
  ASSERT_GT(server[ENTRY].held(), 0);
  EXPECT_EQ(amounts().first(), "0.7");
  server[ENTRY].release();
  EXPECT_EQ(amounts().first(), "0.7");
}

TEST_F(ClickPromotion, OfThousandsOfCitiesTheFirstHundredsAreShown) {
  proto::vip::CGetCpcEntryResp answer;
  // Each city has its own id and name, so the shorter list can only come from the limit and not
  // from merged duplicates.
  for (int id = 1; id <= 3000; ++id) {
    auto& city = *answer.add_city_info_list();
    city.set_displocal_id(id);
    city.set_displocal_name("第" + std::to_string(id) + "城");
  }
  server[ENTRY].say(QByteArray::fromStdString(answer.SerializeAsString()));
  enter();
  open(FIRST);
  EXPECT_EQ(get<CityGroupComponent>(a<CityGroupComponent>()).ids().size(), limits::ROWS);
}

// The checks come one at a time: consent, city, price, budget, price against budget, and last the
// server's own minimum. Each step mends just the fault reported before, so that the next one
// shows.
TEST_F(ClickPromotion, TheFormJudgesInItsOrderAndSendsWholeFen) {
  enter();
  open(FIRST);
  EXPECT_EQ(amounts(), QStringList({"0.5", "20"}));
  submit();
  EXPECT_EQ(told(), "请您勾选确定同意Orvane推广规则！");
  tap("《Orvane推广规则》");
  EXPECT_THAT(opened, testing::ElementsAre(QUrl(server.webAddress() + "/316.html")));
  tap("我已阅读并同意");
  submit();
  EXPECT_EQ(told(), "请选择一个推广城市！");
  for (const char* city : {"成都", "北京", "杭州"}) addCity(city);
  EXPECT_EQ(amounts(), QStringList({"0.5", "20"}));
  // Tapping a chosen city removes it, which is why the entry at the end holds two cities and not
  // three.
  tap("北京");
  // The city list was opened three times but fetched once.
  EXPECT_EQ(server["vip.get_displocal"].count(), 1);

  // A rejected amount is replaced by the one suggested for three cities: 0.9 yuan per click, 36 per day.
  const struct {
    QStringList typed;
    const char* hint;
    QStringList left;
  } faults[] = {{{"10000", "50"}, "点击出价仅可设置0.01~9999.99数字", {"0.9", "50"}},
                {{"", "50"}, "点击出价仅可设置0.01~9999.99数字", {"0.9", "50"}},
                {{"9999.99", "."}, "每日预算仅可设置0.01~9999.99数字", {"9999.99", "36"}},
                {{"5.01", "5"}, "单次点击出价不能大于每日预算", {"0.9", "36"}}};
  // An amount that is fine by itself stays: with 9999.99 and a lone point, the price is kept and
  // the budget becomes 36. With 5.01 against 5 both are valid but do not fit together, so both are
  // replaced.
  for (const auto& [typed, words, left] : faults) {
    fill(PRICE, typed[PRICE]);
    fill(BUDGET, typed[BUDGET]);
    submit();
    EXPECT_EQ(told(), words);
    EXPECT_EQ(amounts(), left);
  }
  // A third decimal is judged as soon as the field loses the focus, here by touching the budget,
  // and also when the form is submitted straight from the field.
  fill(PRICE, "1.234");
  touch(get<TextInput>(a<TextInput>().nth(BUDGET)).toStage({10, 10}));
  EXPECT_EQ(told(), "请输入合法金额，0.01-9999.99");
  EXPECT_EQ(amounts().first(), "0.9");
  fill(PRICE, "1.234");
  submit();
  EXPECT_EQ(told(), "请输入合法金额，0.01-9999.99");
  EXPECT_EQ(server[CREATE].count(), 0) << "at a price that he has not chosen";

  // 0.29 times 100 is slightly less than 29 in floating point, so cutting off the decimals would
  // send 28. The value sent must be 29.
  fill(PRICE, "0.29");
  fill(BUDGET, "50");
  submit();
  EXPECT_EQ(told(), "出价不能低于0.3元");
  EXPECT_EQ(server[CREATE].last().value("bid"), "29");
  // A price equal to the budget is allowed; only a higher one is refused.
  fill(PRICE, "50");
  submit();
  EXPECT_EQ(told(), "操作成功");
  EXPECT_EQ(screen(), DETAIL);
  see("使用中");
  ASSERT_TRUE(entry(FIRST));
  EXPECT_EQ(entry(FIRST)->budget(), 5000);
  QList<std::pair<int, int>> cities;
  for (const auto& city : entry(FIRST)->city_info_list()) cities += {city.displocal_id(), city.percent()};
  EXPECT_EQ(cities, (QList<std::pair<int, int>>{{14, 100}, {12, 100}}));
  EXPECT_EQ(reported("carCreatJingZhunSuccess").size(), 1);
}

TEST_F(ClickPromotion, TermsThatAreCorrectedAfterSilenceReachThePromotionThatIsThere) {
  enter();
  open(FIRST);
  tap("我已阅读并同意");
  addCity("成都");
  fill(PRICE, "9");
  // Holds back the answer, not the effect: the promotion exists on the server while the form hears
  // nothing. The corrected price must therefore change that promotion, so CREATE stays at one
  // request and the bid becomes 90.
  server[CREATE].next().hold();
  submit();
  see("还没有收到回复", 32);
  fill(PRICE, "0.9");
  submit();
  tap("确定");  // confirms sending again after the missing answer
  waitUntil([this] { return entry(FIRST)->bid() == 90; });
  EXPECT_EQ(server[CREATE].count(), 1);
  server[CREATE].release();
  wait(5);
  EXPECT_EQ(entry(FIRST)->bid(), 90);
}

// If a promotion already runs, created on another device, a second one would make the dealer pay twice.
TEST_F(ClickPromotion, NoneIsMadeWhileNobodyTellsWhetherOneRuns) {
  enter();
  open(FIRST);
  tap("我已阅读并同意");
  addCity("成都");
  // The form is open by now, so what goes unanswered is the check made when submitting.
  server[ENTRY].silent();
  submit();
  see("失败", 45);
  EXPECT_EQ(server[CREATE].count(), 0);
}

TEST_F(ClickPromotion, WhoIsOfferedANewOneGetsTheBudgetThatHeReads) {
  enter();
  open(FIRST);
  EXPECT_EQ(amounts().last(), "20");
  tap("我已阅读并同意");
  addCity("成都");
  promotions.promote(person(), QString(FIRST).toULongLong(), 1);  // created on another device
  localserver::ClickPromotions::Entry dearer = *entry(FIRST);
  // 200 yuan in fen. The form still shows 20, and this is what has to be ordered: 2000 fen,
  // whatever the other device has set.
  dearer.set_budget(20'000);
  server[ENTRY].next().say(QByteArray::fromStdString(dearer.SerializeAsString()));
  submit();
  see("操作成功");
  EXPECT_EQ(entry(FIRST)->budget(), 2000);
}

TEST_F(ClickPromotion, WhoLeavesBeforeTheOrderHasGoneOutReadsThatItHasNot) {
  enter();
  open(FIRST);
  tap("我已阅读并同意");
  addCity("成都");
  fill(PRICE, "9");
  // Submitting reads the entry before it orders. Leaving during that read must cancel the order,
  // and the dealer has to be told.
  server[ENTRY].next().hold();
  submit();
  leaveFor(DETAIL);
  server[ENTRY].release();
  see("没有发出");
  EXPECT_EQ(server[CREATE].count(), 0);
}

TEST_F(ClickPromotion, WhatHeDoesNotTouchStaysAsItRuns) {
  enter();
  open(PROMOTED);
  const auto change = [this](const std::function<void()>& type) {
    tap("修改");
    tap("我已阅读并同意");
    type();
    submit();
    EXPECT_EQ(told(), "操作成功");
  };
  change([this] {
    fill(PRICE, "1.5");
    fill(BUDGET, "50");
  });
  // Touches neither amount, so the 1.5 and 50 of the change before must still be running
  // afterwards, as 150 and 5000 fen.
  change([this] { addCity("成都"); });
  EXPECT_EQ(entry(PROMOTED)->bid(), 150);
  EXPECT_EQ(entry(PROMOTED)->budget(), 5000);

  // If the server does not answer the update, the app must not tell the dealer that the city was added. After a
  // success, the form would close.
  server[UPDATE].next().silent();
  tap("修改");
  tap("我已阅读并同意");
  addCity("杭州");
  submit();
  wait(125);
  EXPECT_EQ(screen(), FORM);
}

TEST_F(ClickPromotion, RefusedAmountsGoBackToThoseThatRunByNow) {
  enter();
  open(PROMOTED);
  tap("修改");
  tap("我已阅读并同意");
  localserver::ClickPromotions::Entry lowered = *entry(PROMOTED);
  lowered.set_budget(300);
  server[ENTRY].say(QByteArray::fromStdString(lowered.SerializeAsString()));
  fill(PRICE, "5");
  // The budget was not touched and so follows the server to 300 fen, shown as 3. The typed price
  // of 5 survives the first refusal; the second one puts back the running price, 0.5.
  for (const QStringList& left : {QStringList({"5", "3"}), QStringList({"0.5", "3"})}) {
    submit();
    EXPECT_EQ(told(), "单次点击出价不能大于每日预算");
    EXPECT_EQ(amounts(), left);
  }
}

TEST_F(ClickPromotion, NewTermsBeginNoPromotionThatWasDeletedElsewhere) {
  enter();
  open(PROMOTED);
  tap("修改");
  tap("我已阅读并同意");
  localserver::ClickPromotions::Entry deleted = *entry(PROMOTED);
  // An id of 0 stands for a promotion that is gone. The form was opened to change one, so it must
  // report the refusal and not turn the change into a new order.
  deleted.set_subscribe_id(0);
  server[ENTRY].next().say(QByteArray::fromStdString(deleted.SerializeAsString()));
  server[UPDATE].next().refuse(400001, "推广不存在或已删除");
  submit();
  EXPECT_NE(told(), "操作成功");
  EXPECT_EQ(server[CREATE].count(), 0);
}

TEST_F(ClickPromotion, OnlyTheRepeatCarriesTheSmsCode) {
  enter();
  open(PROMOTED);
  promotions.asksForCode = true;
  tap("暂停");
  const QString code = typeCode();
  see("暂停中");
  EXPECT_EQ(screen(), DETAIL);
  // The first request goes out with an empty code, and the repeat carries the typed one.
  EXPECT_EQ(server[STOP].values("sms_code"), QStringList({"", code}));
  readHints();

  // Changing the terms leaves the promotion paused.
  tap("精准推广");
  tap("修改");
  tap("我已阅读并同意");
  fill(PRICE, "12.34");
  submit();
  EXPECT_EQ(told(), "操作存在风险");
  const QString second = typeCode();
  EXPECT_EQ(told(), "操作成功");
  EXPECT_EQ(server[UPDATE].values("sms_code"), QStringList({"", second}));
  EXPECT_EQ(screen(), STATE);
  see("12.34");
  promotions.asksForCode = false;
  tap("开启精准");
  see("使用中");
  EXPECT_EQ(screen(), DETAIL);
  // With no code asked for, the parameter is missing altogether, so the last code has not leaked
  // into this request.
  EXPECT_FALSE(server[BEGIN].last().values.contains("sms_code"));
}

TEST_F(ClickPromotion, AnEmptySmsCodeIsNotSentAndAWrongOneAskedForAgain) {
  enter();
  open(PROMOTED);
  promotions.asksForCode = true;
  tap("暂停");
  tap("提交");
  EXPECT_TRUE(hint().isEmpty());
  type("请输入验证码", "000000");
  tap("提交");
  EXPECT_TRUE(told().endsWith("操作存在风险"));
  typeCode();
  see("暂停中");

  // The next operation needs an SMS code of its own, even if the dealer has left without typing the last one.
  readHints();
  tap("精准推广");
  for (int taps = 0; taps < 2; ++taps) {
    tap("开启精准");
    EXPECT_EQ(told(), "操作存在风险");
    back();
  }
}

TEST_F(ClickPromotion, NothingIsSentWithTheIdsOfAnotherPost) {
  promotions.promote(person(), QString(SECOND).toULongLong(), 2);
  enter();
  open(PROMOTED);
  see("暂停");
  leaveFor("CarListView");

  openDetail(SECOND);
  // The promotion of the other car was on screen just before. When this read fails, nothing may
  // open, as it could only show the data of that car.
  server[ENTRY].next().fail();
  tap("精准推广");
  wait(1);
  EXPECT_EQ(hint(), "");
  EXPECT_EQ(screen(), DETAIL);
  // Lets one read pass and fails the one after it, so the state screen opens but has no data to
  // show.
  server[ENTRY].after(1).next().fail();
  tap("精准推广");
  see("重试");
  tap("修改");
  // Touches the screen from top to bottom at steps of 60, to hit whatever button may be there.
  // Without data none of them may send a request or ask a question.
  for (double y = 200; y < stage().height(); y += 60) touch({60, y});
  wait(1);
  EXPECT_EQ(screen(), STATE);
  EXPECT_EQ(alert(), "");
  EXPECT_EQ(server[STOP].count() + server[BEGIN].count() + server[DELETE].count(), 0);

  tap("重试");
  see("上海");
  server[ENTRY].next().fail();
  tap("修改");
  tap("重试");
  tap("我已阅读并同意");
  submit();
  EXPECT_EQ(told(), "操作成功");
  // After the retry the update must carry the subscription of SECOND, not that of the car opened
  // first.
  EXPECT_EQ(server[UPDATE].values("subscribe_id"), QStringList(QString::number(entry(SECOND)->subscribe_id())));
}

TEST_F(ClickPromotion, ALateAnswerOpensNothingOverAnotherScreen) {
  promotions.promote(person(), QString(SECOND).toULongLong(), 2);
  enter();
  openDetail(PROMOTED);
  server[ENTRY].next().hold();
  tap("精准推广");
  back();
  server[ENTRY].release();
  wait(1);
  EXPECT_EQ(screen(), "CarListView");

  // The dealer pauses the promotion of one post, and opens a second post before the server asks for an SMS code. The
  // prompt for the code must not open over the second post: the code would pause the promotion of that post.
  open(PROMOTED);
  promotions.asksForCode = true;
  server[STOP].hold();
  tap("暂停");
  leaveFor("CarListView");
  open(SECOND);
  server[STOP].release();
  wait(1);
  EXPECT_EQ(screen(), STATE);
}

TEST_F(ClickPromotion, WhileItOpensTheDetailTakesNoOtherTap) {
  enter();
  openDetail(PROMOTED);
  // Taken before the promotion is opened, so that touch() can hit this spot directly while the
  // answer is held.
  const QPointF deleteButton = get<Button>("删除车源").toStage({40, 40});
  server[ENTRY].next().hold();
  tap("精准推广");
  touch(deleteButton);
  server[ENTRY].release();
  see("删除推广");
  EXPECT_EQ(alert(), "");
}

TEST_F(ClickPromotion, OnlyALapsedLinkIsMarked) {
  enter();
  open(PROMOTED);
  EXPECT_FALSE(shows("推广链接已失效"));
  back();
  auto lapsed = *entry(PROMOTED);
  // The only field that differs from the entry served before, so the mark depends on it alone.
  lapsed.set_creative_state(8);
  server[ENTRY].say(QByteArray::fromStdString(lapsed.SerializeAsString()));
  tap("精准推广");
  see("推广链接已失效");
}

TEST_F(ClickPromotion, TheBalanceIsRoundedToTheFen) {
  auto& posts = server.get<localserver::Posts>();
  // The gift account is emptied so that the balance shown comes from cash alone.
  posts.balance(person(), proto::vip::ACCOUNT_GIFT) = 0;
  enter();
  // 0.3 - 0.1 is slightly less than 0.2 in floating point and would show as 0.19 if it were cut
  // off. A whole amount is shown without decimals.
  for (const auto& [yuan, shown] : {std::pair(12.345, "12.35"), {0.3 - 0.1, "0.2"}, {20, "20"}}) {
    posts.balance(person(), proto::vip::ACCOUNT_CASH) = yuan;
    open(PROMOTED);
    EXPECT_EQ(texts().value(texts().indexOf("推广余额") + 1), shown);
    leaveFor("CarListView");
  }
}

TEST_F(ClickPromotion, AChangeWhoseAnswerIsLateIsMadeOnceAndToldAsItEnded) {
  const auto seeSilence = [this] {
    see("还没有收到回复，请先查看结果", 16);
    readHints();
  };
  enter();
  open(FIRST);
  tap("我已阅读并同意");
  addCity("成都");
  fill(PRICE, "3");
  // The second submit happens while this order is still unanswered. It must not send another one,
  // so CREATE is counted once and the price stays at 300 fen.
  server[CREATE].next().hold();
  submit();
  seeSilence();
  submit();
  server[CREATE].release();
  EXPECT_TRUE(told().endsWith("”操作成功"));
  tap("取消");  // answers the question whether to promote the car again
  back();
  EXPECT_EQ(server[CREATE].count(), 1);
  EXPECT_EQ(entry(FIRST)->bid(), 300);
  see("使用中");

  tap("精准推广");
  server[STOP].next().hold();
  tap("暂停");
  back();
  // The dealer is back on the detail screen when the answer arrives, and must still learn the
  // result and see the new state.
  server[STOP].release();
  see("”暂停精准推广成功");
  see("暂停中");
  readHints();

  // If the dealer changes the price while the form is being sent, the form keeps the new price, which can be sent next.
  tap("精准推广");
  tap("修改");
  tap("我已阅读并同意");
  fill(PRICE, "4");
  server[UPDATE].next().hold();
  submit();
  seeSilence();
  fill(PRICE, "5");
  server[UPDATE].release();
  EXPECT_TRUE(told().endsWith("”操作成功"));
  EXPECT_EQ(screen(), FORM);
  submit();
  EXPECT_EQ(told(), "操作成功");
  EXPECT_EQ(screen(), STATE);
  EXPECT_EQ(entry(FIRST)->bid(), 500);
  EXPECT_EQ(server[UPDATE].count(), 2);
}

TEST_F(ClickPromotion, OneThatMayRunShowsSoAndCanBePaused) {
  enter();
  open(PROMOTED);
  tap("暂停");
  see("暂停中");
  tap("精准推广");
  // Both settings apply to the same request: it is refused, but the refusal is held back. Until it
  // arrives the promotion may be running and costing money, so it shows as running; then it goes
  // back to paused.
  server[BEGIN].next().refuse();
  server[BEGIN].next().hold();
  tap("开启精准");
  see("还没有收到回复", 16);
  readHints();
  see("使用中");
  server[BEGIN].release();
  see("开启精准推广失败");
  see("暂停中");

  tap("精准推广");
  // Here no answer comes at all. The promotion has to keep showing as running, because that is
  // what lets the dealer pause it.
  server[BEGIN].next().silent();
  tap("开启精准");
  see("还没有收到回复", 16);
  wait(130);
  see("使用中");
  tap("暂停");
  see("暂停中");
  EXPECT_EQ(server[STOP].count(), 2);
}

TEST_F(ClickPromotion, ALateAnswerDoesNotUndoWhatCameAfterIt) {
  // Holds the answer to a change, deletes the promotion meanwhile, and then releases the answer.
  // It tells of a promotion that no longer exists, so the car must stay unused.
  const auto removeBefore = [this](const char* answer, const char* button) {
    tap("精准推广");
    server[answer].next().hold();
    tap(button);
    back();
    tap("精准推广");
    removeIt();
    see("未使用");
    server[answer].release();
    wait(1);
    EXPECT_TRUE(shows("未使用")) << answer;
  };
  const auto promote = [this] {
    tap("精准推广");
    tap("我已阅读并同意");
    addCity("成都");
    submit();
    see("使用中");
  };
  enter();
  openDetail(PROMOTED);
  removeBefore(STOP, "暂停");
  promote();
  tap("精准推广");
  tap("暂停");
  see("暂停中");
  removeBefore(BEGIN, "开启精准");
  promote();
  tap("精准推广");
  // The reverse case: the late answer belongs to a deletion, and a new promotion has been made
  // since, which must keep showing as running.
  server[DELETE].next().hold();
  removeIt();
  back();
  promote();
  server[DELETE].release();
  wait(1);
  EXPECT_TRUE(shows("使用中"));

  leaveFor(DETAIL);
  back();
  open(FIRST);
  tap("我已阅读并同意");
  addCity("成都");
  server[CREATE].next().hold();
  submit();
  // Leaving before the order has gone out would cancel it, so the test waits until the server
  // really holds its answer.
  waitUntil([this] { return server[CREATE].held() == 1; });
  leaveFor(DETAIL);
  tap("精准推广");
  removeIt();
  waitUntil([this] { return !entry(FIRST); });
  server[CREATE].release();
  wait(1);
  EXPECT_FALSE(shows("使用中"));
}

TEST_F(ClickPromotion, ALateAnswerTakesNoQuestionFromHim) {
  enter();
  openDetail(PROMOTED);
  tap("精准推广");
  server[STOP].next().hold();
  tap("暂停");
  see("还没有收到回复，请先查看结果", 16);
  tap("删除推广");
  // The question about deleting is open when this answer arrives. It may show its hint but not
  // close the question, which 确定 answers afterwards.
  server[STOP].release();
  see("暂停精准推广成功");
  wait(2);
  tap("确定");
  see("未使用");
}

TEST_F(ClickPromotion, AnOlderAnswerDoesNotUndoAPause) {
  enter();
  // These reads begin before the pause and are answered after it, so what they tell is older than
  // what the screen shows.
  server[ENTRY].next(3).hold();
  tap("精准推广");
  open(PROMOTED);
  tap("暂停");
  see("暂停中");
  server[ENTRY].release();
  wait(1);
  EXPECT_EQ(screen(), DETAIL);
  EXPECT_TRUE(shows("暂停中"));
}

TEST_F(ClickPromotion, AChangeThatFailsSaysWhyAndCanBeTriedAgain) {
  enter();
  tap("精准推广");
  tap(title(PROMOTED));
  tap(Target("使用中").near("刷新车源"));
  server[STOP].next().fail();
  tap("暂停");
  EXPECT_EQ(told(), "暂停精准推广还没有收到回复，请先查看结果，再决定是否重试");

  // Meanwhile, the promotion has been set up anew on another device.
  promotions.promote(person(), QString(PROMOTED).toULongLong(), 1);
  // The state screen still holds the ids of the ended subscription, so this deletion is refused
  // and the server notes one complaint. Opening the promotion again reads the new ids, and the
  // second attempt succeeds.
  removeIt();
  EXPECT_EQ(told(), "推广不存在或已删除");
  EXPECT_EQ(server.calls.complaints.size(), 1) << "of the subscription that has ended";
  server.calls.complaints.clear();
  back();
  tap("精准推广");
  // Read before the deletion, as the entry is gone afterwards.
  const QString creative = QString::number(entry(PROMOTED)->creative_id());
  removeIt();
  see("未使用");
  EXPECT_EQ(server[DELETE].last().value("creative_id"), creative);
  EXPECT_FALSE(entry(PROMOTED));
  // With the list unanswered, the car can only disappear from the tab because the app itself takes
  // it out.
  server[LIST].silent();
  back();
  EXPECT_FALSE(shows(title(PROMOTED)));

  tap("暂停中");
  tap("暂停中");
  server.get<localserver::IMServer>().gone();
  wait(3);
  tap("开启精准");
  EXPECT_EQ(told(), "您已经掉线");
}

TEST_F(ClickPromotion, ABudgetThatHeLowersAfterSilenceIsLowered) {
  enter();
  open(PROMOTED);
  tap("修改");
  tap("我已阅读并同意");
  fill(BUDGET, "200");
  server[UPDATE].next().hold();
  submit();
  see("还没有收到回复，请先查看结果", 35);
  readHints();
  fill(BUDGET, "30");
  // Holds the read that comes before the second change, so the late success of the first one, 200
  // yuan, arrives in between. It must not count as the answer to the second: the budget has to end
  // at 30 yuan, 3000 fen.
  server[ENTRY].next().hold();
  submit();
  tap("确定");
  wait(1);
  server[UPDATE].release();
  wait(1);
  server[ENTRY].release();
  wait(3);
  EXPECT_EQ(entry(PROMOTED)->budget(), 3000) << describe().toStdString();
}

}  // namespace
}  // namespace velmora
