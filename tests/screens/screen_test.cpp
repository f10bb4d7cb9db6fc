/*
 * Drives a screen with taps, requests and simulated time, and checks what it sends, shows and
 * hears. Shop records taps and results, and the fixture opens one before each test. Requests wait
 * until asked() or a passing frame sends them, so tests call asked() just to send. The list it
 * returns keeps growing, oldest first, so an index names the same request throughout a test.
 * takeHint() returns the current hint and clears it, so a bare call discards earlier words.
 */
#include "ScreenTest.h"

namespace velmora {
namespace {

constexpr ReadRequest<int, QString> GET_NAME{"get_name"};
constexpr Request<int> BUY{"buy"};
constexpr Event<int> SOLD{"sold"};

// The two controls that count taps lie in different places, one in the body and one among the
// actions. So taps == 2 proves that both can be reached, and 0 that both are blocked.
struct Shop : Screen {
  Shop() : Screen("商店") {
    body->add<Button>(Style{}, "购买")->addEventListener(TouchEvent::CLICK, [this](EventObject&) { ++taps; });
    addAction("提交", [this] { ++taps; });
    hear(SOLD, [this](int id) { heard << QString("sold %1").arg(id); });
  }
  PendingRequest& read(int id, Cover cover = Cover::BUSY) {
    return ask(GET_NAME, id, cover, [this](const QString& name) { heard << name; });
  }
  // The answer to BUY carries no content, so the callback keeps its own copy of the id to tell
  // which purchase succeeded.
  PendingRequest& buy(int id, Cover cover = Cover::BUSY) {
    return ask(BUY, id, cover, [this, id] { heard << QString("bought %1").arg(id); });
  }
  QString leaveQuestion() const override { return question; }

  QString question;
  QStringList heard;
  int taps = 0;
};

class Screens : public ScreenTest {
 protected:
  // Returns the requests that were sent, each as "buy 1".
  static QStringList sent() {
    QStringList all;
    // Reading with BUY also fits "get_name", since both requests carry a single int.
    for (const auto& token : asked()) all << QString("%1 %2").arg(token->eventType).arg(token->carried(BUY));
    return all;
  }
  // Another view lies beneath the shop, so one view remains after the shop has gone.
  const std::shared_ptr<Shop> shop = open<Shop>();
};

// After a "取消", the header's button must ask again. The last back() comes during the slide and
// must neither open a new question nor close another view.
TEST_F(Screens, TheHeaderAndTheBackKeyAskTheSameQuestion) {
  shop->question = "放弃编辑？";
  goBack();
  tap("取消");
  tap("返回");
  seconds(1);
  EXPECT_TRUE(labelOf("放弃编辑？", *stage));
  goBack();  // closes only the question
  EXPECT_EQ(navigator->currentView(), shop);
  goBack();
  tap("确定");
  back();  // while the screen slides out
  seconds(1);
  EXPECT_TRUE(shop->destroyed());
  EXPECT_EQ(PopUpManager::getInstance().numWindows(), 0);
}

TEST_F(Screens, TheQuestionGoesWithTheScreenThatClosesByItself) {
  shop->question = "放弃编辑？";
  goBack();
  ASSERT_EQ(PopUpManager::getInstance().numWindows(), 1);
  // close() does not ask, so the open question has to disappear together with its screen.
  shop->close();
  seconds(1);
  EXPECT_EQ(PopUpManager::getInstance().numWindows(), 0);
}

TEST_F(Screens, ClosesItselfAndNoOther) {
  const auto middle = open<Screen>("中间"), top = open<Screen>("上面");
  middle->close();
  // The second close() must do nothing. If it closed whatever is on top, `top` would be lost here.
  middle->close();
  EXPECT_TRUE(middle->destroyed());
  EXPECT_EQ(navigator->currentView(), top);
  top->close();
  top->close();
  seconds(1);
  EXPECT_EQ(navigator->currentView(), shop);

  const auto coming = std::make_shared<Screen>();
  navigator->pushView(coming);
  frames(5);
  shop->close();  // while the new screen slides over it
  seconds(1);
  EXPECT_TRUE(shop->destroyed());
  EXPECT_EQ(navigator->currentView(), coming);
  // The two views are the one beneath the shop and `coming`.
  EXPECT_EQ(navigator->numViews(), 2);
}

// closeAfter() runs its function only if the screen has not been left yet, and once even if called
// twice. So of three calls, just the first one on `chosen` adds a title.
TEST_F(Screens, GivesItsAnswerOnceAndNoneWhenHeHasLeft) {
  QStringList answers;
  const auto answer = [&answers](Screen& screen) { screen.closeAfter([&] { answers << screen.headerBar->title(); }); };
  const auto left = open<Screen>("离开");
  left->leave();
  answer(*left);  // while the screen slides out
  seconds(1);
  const auto chosen = open<Screen>("选择");
  answer(*chosen);
  answer(*chosen);
  seconds(1);
  EXPECT_EQ(answers, QStringList("选择"));
  EXPECT_EQ(navigator->currentView(), shop);
}

TEST_F(Screens, HearsEventsWhileItIsCoveredAndNoneOnceItIsClosed) {
  open<Screen>("上面");
  Framework::getInstance().broadcast(SOLD, 1);
  // The test's own pointer keeps the closed shop in memory, so `heard` can still be read below.
  shop->close();
  Framework::getInstance().broadcast(SOLD, 2);
  EXPECT_EQ(shop->heard, QStringList{"sold 1"});
}

TEST_F(Screens, IsReplacedWhereItStands) {
  const auto result = std::make_shared<Shop>(), next = std::make_shared<Shop>();
  shop->replaceWith(result);
  shop->replaceWith(std::make_shared<Screen>());  // ignored: `shop` was replaced already
  seconds(1);
  EXPECT_TRUE(shop->destroyed());
  EXPECT_EQ(navigator->currentView(), result);

  const auto chat = open<Screen>("聊天");
  result->replaceWith(next);
  seconds(1);
  EXPECT_EQ(navigator->currentView(), chat);
  // The replacement must take its place beneath the chat: a touch in the middle still hits the
  // chat.
  EXPECT_TRUE(chat->contains(stage->hit({300, 600})));
  goBack();
  tap("购买");
  EXPECT_EQ(next->taps, 1);
  next->buy(1);
  EXPECT_EQ(sent(), QStringList{"buy 1"});
  goBack();
  EXPECT_EQ(navigator->numViews(), 1);
}

TEST_F(Screens, ACoverEndsWithItsRequestInEveryWay) {
  // Five ways for a request to end: success, a refusal with the server's words, a failure without
  // words, a destroyed token, and 15 seconds of silence. The server's words take precedence over
  // those of orSay(), which fill in where there are none.
  const struct {
    std::function<void(HandleToken&)> end;
    QString hint;
  } ways[] = {{[](HandleToken& token) { token.result(BUY, Nothing{}); }, ""},
              {[](HandleToken& token) {
                 token.result(Failure{ResultCode::FAIL_OTHER_SERVER, "余额不足"});
               },
               "余额不足"},
              {[](HandleToken& token) { token.result(Failure{ResultCode::FAIL_NETWORK}); }, "购买失败"},
              {[](HandleToken& token) { token.destory(); }, ""},
              {[](HandleToken&) { seconds(15); }, "购买失败"}};
  for (const auto& way : ways) {
    shop->taps = 0;
    shop->buy(1).orSay("购买失败");
    // A hint from elsewhere comes and goes, which must not lift the cover.
    TinyAlertView::instance().showHint("新消息", TinyAlertMode::STATE_SUCCESS);
    takeHint();
    tap("购买");
    tap("提交");
    EXPECT_EQ(shop->taps, 0);
    way.end(*asked().back());
    EXPECT_EQ(takeHint(), way.hint);
    tap("购买");
    tap("提交");
    EXPECT_EQ(shop->taps, 2);
  }
  // Five rounds leave one entry, because only the first way is a success.
  EXPECT_EQ(shop->heard, QStringList{"bought 1"});
}

TEST_F(Screens, ACoverStaysForTheOtherRequestAndLeavesTheWayOut) {
  int code = 0;
  shop->read(1).orElse([&](const Failure& failure) { code = failure.code; });
  shop->buy(2);
  // Request 0 is the read and request 1 the purchase. orElse() handles this failure, so no hint
  // appears, while the purchase keeps the cover up.
  asked()[0]->result(Failure{ResultCode::FAIL_OFFLINE});
  EXPECT_EQ(code, ResultCode::FAIL_OFFLINE);
  EXPECT_EQ(takeHint(), "");
  EXPECT_TRUE(shop->busy());
  tap("返回");
  seconds(1);
  asked()[1]->result(BUY, Nothing{});
  // The screen is closed by now: the late result is dropped, and this purchase is not sent, so the
  // count stays at 2.
  shop->buy(3);
  EXPECT_TRUE(shop->destroyed());
  EXPECT_TRUE(shop->heard.empty());
  EXPECT_EQ(asked().size(), 2u);
}

TEST_F(Screens, OnReturnItRepeatsItsReadsAndNeverItsWrites) {
  shop->read(1);
  shop->buy(2);
  shop->buy(3);
  asked();
  open<Screen>("聊天");
  // This answer comes while the screen is covered. It is dropped, since the read will be repeated
  // on return.
  asked()[0]->result(GET_NAME, QString("late"));
  EXPECT_FALSE(shop->busy());
  goBack();
  // "buy 3" is missing because it was still waiting behind "buy 2" when the screen was covered.
  EXPECT_EQ(sent(), (QStringList{"get_name 1", "buy 2", "get_name 1"}));
  EXPECT_TRUE(shop->busy());
  asked()[2]->result(GET_NAME, QString("王女士"));
  EXPECT_EQ(shop->heard, QStringList{"王女士"});
  EXPECT_FALSE(shop->busy());
  open<Screen>("聊天");
  shop->buy(4);  // as if the merchant had chosen something on the covering screen
  EXPECT_EQ(asked().size(), 4u);
  goBack();
  // Neither the answered read nor the purchase made under cover is repeated.
  EXPECT_EQ(asked().size(), 4u);
}

TEST_F(Screens, OfSeveralReadsTheLastChoiceCounts) {
  shop->read(0);  // never sent, since the next request replaces it first
  shop->read(1);
  asked();
  shop->read(2);
  shop->read(3);
  EXPECT_EQ(sent(), (QStringList{"get_name 1", "get_name 3"}));
  // Loops over a copy, so that the loop stays valid even if an answer changes the list.
  for (const HandleTokenPtr& token : std::vector(asked()))
    token->result(GET_NAME, QString::number(token->carried(GET_NAME)));
  EXPECT_EQ(shop->heard, QStringList{"3"});
}

TEST_F(Screens, WhatCameUnderHisFingerIsDroppedOnceHeHasChosenAnother) {
  shop->read(7, Cover::NONE);
  asked();
  // While a finger is down, a result is held back. Asking for 8 before the finger lifts discards
  // the held result for 7.
  stage->touchDown({360, 900});
  asked()[0]->result(GET_NAME, QString("七号"));
  frames(2);
  EXPECT_TRUE(shop->heard.empty()) << "what he reads stays as it is";
  shop->read(8, Cover::NONE);
  stage->touchUp({360, 900});
  asked()[1]->result(GET_NAME, QString("八号"));
  EXPECT_EQ(shop->heard, QStringList("八号"));
}

TEST_F(Screens, WritesKeepTheirOrderAndASecondTapBuysNothing) {
  // A repeat directly after the same id is swallowed, but the last 1 counts since a 2 lies
  // between: five calls make three purchases.
  for (const int id : {1, 1, 2, 2, 1}) shop->buy(id, Cover::NONE);
  // The size must be read anew in each round, since each answer lets the next write go out.
  for (size_t i = 0; i < asked().size(); ++i) asked()[i]->result(BUY, Nothing{});
  EXPECT_EQ(shop->heard, (QStringList{"bought 1", "bought 2", "bought 1"}));
}

TEST_F(Screens, ContentThatFailedToLoadSaysSoAndCanBeTriedAgain) {
  shop->read(7, Cover::LOADING);
  asked()[0]->result(Failure{ResultCode::FAIL_NETWORK});
  EXPECT_FALSE(shop->busy());
  open<Screen>("聊天");
  // Coming back keeps the notice and does not repeat the read: after "重试", just two requests have
  // been sent.
  goBack();
  EXPECT_TRUE(labelOf("网络不给力，请重试", *shop));
  tap("购买");
  tap("提交");
  EXPECT_EQ(shop->taps, 0);
  tap("重试");
  EXPECT_EQ(sent(), (QStringList{"get_name 7", "get_name 7"}));
  asked()[1]->result(GET_NAME, QString("王女士"));
  tap("购买");
  tap("提交");
  EXPECT_EQ(shop->taps, 2);
}

// The first read fails, and the returning line sends a second. That one fails too while the line
// is down, and the third waits until the screen is visible again.
TEST_F(Screens, WhatHasFailedIsAskedForAgainWhenTheLineIsBack) {
  UserSession& session = UserSession::instance();
  session.lineChanged(true);
  shop->read(7, Cover::LOADING);
  asked().back()->result(Failure{ResultCode::TIMEOUT});
  session.lineChanged(false);
  frames(2);
  EXPECT_TRUE(labelOf("重试", *shop));
  session.lineChanged(true);
  ASSERT_EQ(asked().size(), 2);
  seconds(1);
  session.lineChanged(false);
  seconds(1);
  EXPECT_TRUE(labelOf("您已掉线，正在重新连接", *shop));
  asked().back()->result(Failure{ResultCode::TIMEOUT});

  open<Screen>("上面");
  session.lineChanged(true);
  EXPECT_EQ(asked().size(), 2) << "nobody looks at it";
  goBack();
  ASSERT_EQ(asked().size(), 3);
  asked().back()->result(GET_NAME, QString("七号"));
  EXPECT_EQ(shop->heard, QStringList("七号"));
  // The session is a shared instance that outlives this test, so its state is ended here.
  session.end();
}

TEST_F(Screens, WhatComesAfterItsTimeOutStillFillsTheScreenUnlessHeHasChosenAnother) {
  for (const Cover cover : {Cover::LOADING, Cover::BUSY, Cover::NONE}) {
    shop->read(7, cover);
    // Keeps the token, so that the request can still be answered after its time-out at 15 seconds.
    const HandleTokenPtr late = asked().back();
    seconds(15);
    EXPECT_FALSE(shop->busy());
    if (cover == Cover::LOADING)
      EXPECT_TRUE(labelOf("重试", *shop));
    else
      EXPECT_EQ(takeHint(), "请求超时，请重试");
    seconds(5);
    late->result(GET_NAME, QString("七号"));
    // Empties `heard` as well, so that each round starts afresh.
    EXPECT_EQ(std::exchange(shop->heard, {}), QStringList("七号"));
    EXPECT_FALSE(labelOf("重试", *shop));

    shop->read(7, cover);
    const HandleTokenPtr former = asked().back();
    seconds(15);
    takeHint();
    shop->read(8, cover);
    asked().back()->result(GET_NAME, QString("八号"));
    // The older read answers last, but 8 was chosen after it, so its name must not overwrite the
    // newer one.
    former->result(GET_NAME, QString("七号"));
    EXPECT_EQ(std::exchange(shop->heard, {}), QStringList("八号"));
  }
  shop->buy(1);
  const HandleTokenPtr bought = asked().back();
  seconds(15);
  bought->result(BUY, Nothing());
  EXPECT_TRUE(shop->heard.empty()) << "it may lead elsewhere";
}

TEST_F(Screens, WhatABrokenLineHasCutOffIsReadOnceMoreAndNothingIsBought) {
  UserSession& session = UserSession::instance();
  session.lineChanged(true);
  shop->read(7, Cover::NONE);
  shop->buy(1);
  asked();
  session.lineChanged(false);
  for (const HandleTokenPtr& token : std::vector(asked())) token->result(Failure{ResultCode::TIMEOUT});
  takeHint();
  // Both requests failed while the line was down, but just the read is sent again, because
  // repeating "buy 1" could buy twice.
  session.lineChanged(true);
  EXPECT_EQ(sent(), (QStringList{"get_name 7", "buy 1", "get_name 7"}));
  takeHint();
  // The repeated read fails for good: it gives no hint, and another return of the line sends
  // nothing more.
  asked().back()->result(Failure{ResultCode::FAIL_SERVER});
  EXPECT_EQ(takeHint(), "");
  session.lineChanged(false);
  session.lineChanged(true);
  EXPECT_EQ(asked().size(), 3);
  session.end();
}

TEST_F(Screens, ARefusalCanBeReadWhateverItsWordsAre) {
  shop->buy(1).orSay("购买失败");
  // Words made of blanks alone count as none, so those of orSay() appear instead.
  asked().back()->result(Failure{ResultCode::FAIL_OTHER_SERVER, " \n"});
  EXPECT_EQ(takeHint(), "购买失败");
  shop->buy(2);
  asked().back()->result(Failure{ResultCode::FAIL_OTHER_SERVER, QString("余额不足\n").repeated(100)});
  seconds(0.5);
  ASSERT_TRUE(TinyAlertView::instance().showing());
  // Even a hundred lines of refusal must leave the hint lower than the stage.
  EXPECT_LT(TinyAlertView::instance().height(), stage->height());
}

// Unlike a screen's own requests, those of a panel stay alive when another screen covers it. A
// failed read then remains silent, while a failed write is reported.
TEST_F(Screens, APanelGoesOnUnderAnotherScreenAndDisturbsItOnlyForAWrite) {
  struct Figures : Panel {
    using Panel::ask;
  };
  const auto panel = shop->body->add<Figures>();
  panel->ask(GET_NAME, 1, Cover::BUSY);
  panel->ask(BUY, 2);
  open<Screen>("聊天");
  asked().at(0)->result(Failure{ResultCode::FAIL_NETWORK});
  EXPECT_EQ(takeHint(), "");
  EXPECT_FALSE(panel->busy());
  asked().at(1)->result(Failure{ResultCode::FAIL_NETWORK});
  EXPECT_EQ(takeHint(), "网络不给力，请重试");
}

}  // namespace
}  // namespace velmora
