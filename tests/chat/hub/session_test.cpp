/*
 * Runs the merchant's message tab against a simulated chat server and a clock that the tests move
 * by hand. In the fixture for the list, a customer's message travels through the server into the
 * shared list of rows, and from there to the drawn rows and the unread total, so the tests compare
 * these stages with each other. Touches go to the stage at real coordinates, which makes their
 * timing and the place of a row matter. The tests at the end drive the whole app by the texts on
 * its screen instead, once for each demo merchant.
 */
#include "../Talk.h"
#include "chat/hub/ChatListView.h"
#include "chat/hub/NewTimeLst.h"
#include "chat/hub/RecentMessageListData.h"
#include "chat/hub/RecentMessageListModel.h"
#include "driver/Story.h"
#include "events/ChatEvent.h"
#include "imsocket/orders/OrdersItems.h"
#include "model/UnReadNews.h"
#include "runtime/UserInput.h"
#include "shell/main/MainInterface.h"
#include "sql/proxy/PushNotifyProxy.h"
#include "sql/proxy/UserRecommendProxy.h"
#include "ui/alerts/AlertView.h"

namespace velmora {
namespace {

using namespace RecentMessageType;
using Row = RecentMessageListData::Row;

// The message tab of a merchant to whom customers write.
class Hub : public Talk {
 protected:
  // The failing host is set up before the base set-up, so that it already fails while the app
  // starts. The tab can be chosen only afterwards, once the main screen exists. The clock is moved
  // after each step to let the app act on it.
  void SetUp() override {
    server["statis.velmora"].fail();  // else a notice of the Velmora team might come last and take the top row
    Talk::SetUp();
    const auto screen = ViewNavigator::instance().getViewByClass<MainInterface>();
    ASSERT_TRUE(screen);
    Clock::instance().advance(200);
    screen->tabs->setTabWithName("message");
    view = std::dynamic_pointer_cast<ChatListView>(screen->tabs->getViewWithName("message"));
    ASSERT_TRUE(view);
    Clock::instance().advance(200);
    // Rows that belong to no customer are there from the start, so the tests look for a customer
    // by his uid or at the top and do not count rows.
    ASSERT_GE(rows->count(), 3);
  }

  // Waits for the text to become the preview of the top row, so a true result also tells that the
  // customer's row has moved up in the list of rows. The text must differ from the preview now on
  // top; otherwise the wait would end before the message arrives.
  bool write(quint64 customer, const QString& text) {
    chatServer.customers.say(customer, BROKER, text);
    return waitFor([&] { return rows->value(0) && rows->at(0)->newMessageDis == text; });
  }
  // Rows without a partner, such as those of the news feeds, are passed over. The result is null
  // when the customer has no row, which the deletion test relies on.
  Row rowOf(quint64 customer) const {
    return rows->find(
        [&](const RecentMessageListVo& row) { return row.partner && row.partner->uid == QString::number(customer); });
  }

  // The length of the touch decides what it means: 1.1 seconds ask for deletion, 0.5 seconds count
  // as a tap. The place of the row is looked up after the first pause, because the row may still
  // be moving before it. A failed assertion here leaves just this method, and the test goes on.
  void hold(const Row& row, double seconds) {
    Clock::instance().advance(500);  // a tap on a row that has just moved would be ignored
    const auto shown = view->recentContactsList->rowAt(rows->indexOf(row.get()));
    ASSERT_TRUE(shown);
    const QPointF at = shown->toStage({200, 60});
    app->stage()->touchDown(at);
    Clock::instance().advance(qint64(seconds * 1000));
    app->stage()->touchUp(at);
    Clock::instance().advance(1000);
  }
  // The alert that is open, or null.
  std::shared_ptr<AlertView> alert() const {
    std::shared_ptr<AlertView> found;
    // A lambda cannot call itself by name, hence the std::function. The search goes through the
    // whole tree and keeps the last alert that it meets, so of several open ones the latest in
    // child order is returned.
    const std::function<void(const Element&)> look = [&](const Element& element) {
      for (int i = 0; i < element.numChildren(); ++i) {
        if (auto one = std::dynamic_pointer_cast<AlertView>(element.childAt(i))) found = one;
        look(*element.childAt(i));
      }
    };
    look(*app->stage());
    return found;
  }
  void confirm() {
    const auto open = alert();
    ASSERT_TRUE(open);
    const auto& buttons = *open->promptButtons;
    // Three quarters of the width lie in the middle of the right half, where the confirming button
    // is: in a bar 400 wide, the tap goes to 300.
    app->stage()->tap(buttons.toStage({buttons.width() * 3 / 4, buttons.height() / 2}));
    Clock::instance().advance(1000);
  }

  std::shared_ptr<ChatListView> view;
  // This is fetched when the fixture is built, before SetUp. It stays valid because the data
  // object refills the same list, both when the rows are built anew and when the user is
  // forgotten.
  const std::shared_ptr<ListOf<RecentMessageListVo>> rows = RecentMessageListData::getInstance().recentMessageListArrC;
};

// Two messages from one customer and one from another make a total of 3. Reading the first
// customer's chat takes away his 2 and leaves 1.
TEST_F(Hub, TheRowOfACustomerWhoWritesMovesUpAndFallsWithTheTotalWhenRead) {
  ASSERT_TRUE(write(LI, "在吗？"));
  ASSERT_TRUE(write(WANG, "580万能谈吗？"));
  ASSERT_TRUE(write(LI, "还能再便宜点吗？"));
  EXPECT_EQ(rows->at(0), rowOf(LI));
  EXPECT_EQ(rowOf(LI)->newMessageCount, 2);
  EXPECT_EQ(rows->at(1), rowOf(WANG));
  EXPECT_EQ(unread(), 3);

  Clock::instance().advance(100);
  // The drawn row is kept across the reading, so the checks below also show that this same row is
  // refreshed.
  const auto shown = std::dynamic_pointer_cast<NewTimeLst>(view->recentContactsList->rowAt(0));
  ASSERT_TRUE(shown);
  EXPECT_EQ(shown->disInfoTextView->text(), "还能再便宜点吗？");
  tell(IMEvent::READ_MESSAGE, rowOf(LI)->partner);
  Clock::instance().advance(100);
  EXPECT_EQ(shown->chatImg->count(), 0);
  EXPECT_EQ(unread(), 1);

  // Building the rows anew changes neither their order nor their numbers of unread messages.
  view->initData();
  Clock::instance().advance(100);
  EXPECT_EQ(rows->at(0), rowOf(LI));
  EXPECT_EQ(rowOf(WANG)->newMessageCount, 1);
}

TEST_F(Hub, ADeletedRowTakesItsCountAlong) {
  ASSERT_TRUE(write(WANG, "580万能谈吗？"));
  ASSERT_TRUE(write(LI, "在吗？"));
  hold(rowOf(LI), 0.5);  // short enough to count as a tap
  EXPECT_FALSE(alert());
  // The short touch may have opened the chat, so the list must be brought back before the next row
  // can be held.
  ViewNavigator::instance().popToFirstView();
  Clock::instance().advance(2000);

  hold(rowOf(WANG), 1.1);
  ASSERT_TRUE(alert());
  EXPECT_EQ(alert()->alertText(), "是否删除最近联系人中的" + rowOf(WANG)->title);
  // Both numbers are taken before the deletion, since the row cannot be asked for its count
  // afterwards. The check that his count is 1 keeps the comparison of the totals from passing with
  // a difference of zero.
  const int before = unread(), his = rowOf(WANG)->newMessageCount;
  EXPECT_EQ(his, 1);
  confirm();
  EXPECT_FALSE(rowOf(WANG));
  EXPECT_EQ(unread(), before - his);
  // Building the rows anew shows that the deletion reached the data they are built from, and not
  // just the list.
  view->initData();
  Clock::instance().advance(100);
  EXPECT_FALSE(rowOf(WANG));

  PushNotifyRow customer{0, 7, 0, "<push><uName>欧阳建国</uName></push>"};
  PushNotifyProxy::getInstance().insert_Notify(customer);
  UserRecommendRow selected{0, QString::number(LI), 7, "求租一居室", "小林"};
  UserRecommendProxy::getInstance().insert_UserRecommend(selected);
  UnReadNews& news = UnReadNews::getInstance();
  // One feed's counter is set by hand to 3. The other is expected to be 1, which matches the
  // single recommendation stored above.
  news.recommendNewsNum = 3;
  // Each counter is passed as a pointer, so that the last check of a round reads its value after
  // the deletion.
  for (const auto& [type, counter, count] :
       {std::tuple(int(RECENT_MESSAGE_ZHINENGTUIJIAN), &news.recommendNewsNum, 3),
        std::tuple(int(RECENT_MESSAGE_YONGHUTUIJIAN), &news.userRecommendNewsNum, 1)}) {
    // The type is copied into a variable of the lambda's own, because a structured binding cannot
    // be captured by every compiler. The row is searched anew at each call, as it comes and goes
    // during the round.
    const auto feed = [&, type = type] { return rows->find([type](const auto& row) { return row.type == type; }); };
    tell(ChatListEvent::RECEIVE_NEW_MESSAGE, NewMessageNotice{type, {}});
    ASSERT_TRUE(feed());
    EXPECT_EQ(feed()->newMessageCount, count);
    hold(feed(), 1.1);
    confirm();
    view->initData();
    Clock::instance().advance(100);
    EXPECT_FALSE(feed());
    EXPECT_EQ(*counter, 0);
  }

  // Holding the system row opens an alert too, but one that refuses instead of asking.
  hold(rows->find([](const auto& row) { return row.type == RECENT_MESSAGE_SYSTEMMESSAGE; }), 1.1);
  ASSERT_TRUE(alert());
  EXPECT_EQ(alert()->alertText(), "无法删除系统模块");
}

// While a finger is down, the list of rows may change, but the drawn rows must keep their places,
// or the finger would end up on another customer.
TEST_F(Hub, TheRowsStayUnderTheFinger) {
  // Asks the drawn row for its data, after a pause that lets the view redraw. Reading the list of
  // rows instead would miss the difference that this test is about.
  const auto shownAt = [this](int place) {
    Clock::instance().advance(100);
    return std::dynamic_pointer_cast<NewTimeLst>(view->recentContactsList->rowAt(place))->data();
  };
  ASSERT_TRUE(write(LI, "在吗？"));
  // This touch closes the guide, a picture that may cover the list. Without a guide, it opens the chat, which is then
  // closed again.
  hold(rowOf(LI), 0.5);
  ViewNavigator::instance().popToFirstView();
  Clock::instance().advance(2000);
  ASSERT_TRUE(write(WANG, "580万能谈吗？"));
  const Row wang = rowOf(WANG);
  ASSERT_EQ(shownAt(0), wang);
  const QPointF at = view->recentContactsList->rowAt(0)->toStage({200, 60});
  app->stage()->touchDown(at);
  Clock::instance().advance(100);
  // A true result means that this customer is already first in the list of rows, while the next
  // check still finds the other one drawn there.
  ASSERT_TRUE(write(LI, "还在吗？"));
  EXPECT_EQ(shownAt(0), wang);
  // A removal must not shift the drawn rows either. The next message then brings the removed
  // customer back to the top of the list.
  rows->removeAt(rows->indexOf(rowOf(LI).get()));
  EXPECT_EQ(shownAt(0), wang);
  ASSERT_TRUE(write(LI, "还在吗？？"));
  app->stage()->touchMove(at + QPointF(0, 300));  // moves too far to count as a tap
  app->stage()->touchUp(at + QPointF(0, 300));
  Clock::instance().advance(2000);
  // With the finger gone, the view catches up with the list of rows.
  EXPECT_EQ(shownAt(0), rowOf(LI));
}

TEST_F(Hub, ATapThatTheAppHearsOfLateOpensTheChatThatHeSaw) {
  ASSERT_TRUE(write(LI, "在吗？"));
  // This touch closes the guide, a picture that may cover the list. Without a guide, it opens the chat, which is then
  // closed again.
  hold(rowOf(LI), 0.5);
  ViewNavigator::instance().popToFirstView();
  Clock::instance().advance(2000);
  ASSERT_TRUE(write(WANG, "580万能谈吗？"));
  Clock::instance().advance(1000);
  // The spot is measured while WANG is on top. The next message puts LI there, so the same point
  // then belongs to another row.
  const QPointF at = view->recentContactsList->rowAt(0)->toStage({200, 60});
  ASSERT_TRUE(write(LI, "还在吗？"));
  Clock::instance().advance(50);
  // The merchant taps at this moment, but the app is busy: it handles the tap only after this time.
  Clock::instance().advance(2 * REACTION_MS);
  // The touch is marked as being this old when the app handles it. It therefore began before the
  // app could expect the merchant to have reacted to the move, and must count for the row that was
  // there earlier.
  setNextTouchAge(2 * REACTION_MS);
  app->stage()->tap(at);
  Clock::instance().advance(1000);
  // WANG's chat was opened and read, while both messages from LI are still unread.
  EXPECT_EQ(rowOf(WANG)->newMessageCount, 0);
  EXPECT_EQ(rowOf(LI)->newMessageCount, 2);
}

TEST_F(Hub, AFingerThatScrollsDeletesNothing) {
  ASSERT_TRUE(write(LI, "在吗？"));
  Clock::instance().advance(100);
  app->stage()->touchDown({300, 700});
  // Twenty steps of 10 pixels and 100 ms move the finger from 700 to 500 in 2 seconds. That is
  // longer than the 1.1 seconds that open the alert on a resting finger, so the movement alone
  // must prevent it. The check comes before the finger is lifted.
  for (int i = 1; i <= 20; ++i) {
    app->stage()->touchMove({300, 700.0 - 10 * i});
    Clock::instance().advance(100);
  }
  EXPECT_FALSE(alert());
  app->stage()->touchUp({300, 500});
}

// The row data lives in a singleton that outlasts the session, so forgetting the user has to empty
// the rows, the reminder marks and the total.
TEST_F(Hub, NothingOfAMerchantShowsToTheNextOne) {
  ASSERT_TRUE(write(LI, "在吗？"));
  RecentMessageListData::getInstance().updataNewMsgRmaind(RECENT_MESSAGE_FANGKEZUJI, true);
  const Row former = rowOf(LI);
  bean<SessionCloser>("sessionCloser")->forgetUser();
  EXPECT_TRUE(rows->empty());
  EXPECT_FALSE(RecentMessageListData::getInstance().isNeedNewMsgRmaind(RECENT_MESSAGE_FANGKEZUJI));
  EXPECT_EQ(unread(), 0);
}

TEST_F(Hub, AnOrderFollowsItsStateOnTheServer) {
  ASSERT_TRUE(write(LI, "在吗？"));
  const Row row = rowOf(LI);
  const QString order = "<msg><text c=\"两居室\"/><isDjj>true</isDjj><oid>17</oid>%1</msg>";
  // Puts the same text into the row and into its partner, hands the handler a server answer and
  // checks that both texts are still alike. It returns the digit behind the tag, which is 9
  // characters long, or -1 if the text has no such tag.
  const auto stateAfter = [&](int state, const QString& stored) {
    row->newMessageDis = row->partner->recentChatMessage = order.arg(stored);
    OrdersGetResp answer;
    answer.state = state;
    bean<RecentMessageListModel>("recentMessageListModel")->myOrdersGetRespHandler(row, answer);
    EXPECT_EQ(row->newMessageDis, row->partner->recentChatMessage);
    const auto at = row->newMessageDis.indexOf("<djjtype>");
    return at < 0 ? -1 : row->newMessageDis.mid(at + 9, 1).toInt();
  };
  // State 1 turns a stored 1 into 3 but leaves a stored 2 as it is. State 2 turns either into 4,
  // and state 0 leaves the 2.
  EXPECT_EQ(stateAfter(1, "<djjtype>1</djjtype>"), 3);
  EXPECT_EQ(stateAfter(2, "<djjtype>1</djjtype>"), 4);
  EXPECT_EQ(stateAfter(0, "<djjtype>2</djjtype>"), 2);
  EXPECT_EQ(stateAfter(1, "<djjtype>2</djjtype>"), 2) << "he is among them";
  EXPECT_EQ(stateAfter(2, "<djjtype>2</djjtype>"), 4);
  // A text without the tag does not get one.
  EXPECT_EQ(stateAfter(2, ""), -1);
}

class EachList : public Story, public testing::WithParamInterface<Merchant> {};

// The answer is written in a chat opened from the notification, not from the list. The list must
// still show his words afterwards instead of the customer's question.
TEST_P(EachList, HasHisOwnWordAsTheLastOneWhereverHeWroteIt) {
  logIn(GetParam());
  if (shows("收下了")) tap("收下了");
  tap("消息");
  server.get<localserver::ChatServer>().customers.say(demo::LIN, GetParam().uid, "在吗？");
  wait(1);
  tapNotification("在吗？");
  type(a<TextField>(), "明天两点见");
  tap("发送");
  while (screen() == "ChatView") ASSERT_TRUE(back());
  scrollTo("明天两点见");
}

// The customer's app is newer, and sends content that this version cannot show.
TEST_P(EachList, TellsOfAMessageThatItCannotShow) {
  logIn(GetParam());
  if (shows("收下了")) tap("收下了");
  tap("消息");
  auto& chat = server.get<localserver::ChatServer>();
  chat.customers.say(demo::LIN, GetParam().uid, "在吗？");
  wait(1);
  // The body goes into the message store as raw XML, since the customer's usual way of writing
  // takes a plain text. The uids are given as numbers here.
  chat.messages.write(QString(demo::LIN).toULongLong(), QString(GetParam().uid).toULongLong(),
                      R"(<msg n="林"><font n="宋体"/><sticker id="7"/><text c="&#xA;"/></msg>)");
  wait(1);
  // The list and the notification must both carry this text, and in the chat it stands beside the
  // earlier message, which stays readable.
  const char* const told = "[当前版本无法显示此内容]";
  scrollTo(told);
  tapNotification(told);
  EXPECT_EQ(screen(), "ChatView");
  see("在吗？");
  see(told);
}

// The account becomes part of the test's name, so it must be unique and consist of letters, digits
// and underscores.
INSTANTIATE_TEST_SUITE_P(Of, EachList, testing::ValuesIn(demo::MERCHANTS),
                         [](const auto& one) { return one.param.account; });

}  // namespace
}  // namespace velmora
