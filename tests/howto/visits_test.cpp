/*
 * Plays a broker who lists, opens and confirms visits, and checks that the screens cope with
 * refused, failed, unreadable and late answers. Each test calls `open` and scripts `server` before
 * the tap or scroll that sends the request in question. The full list has 45 customers, which the
 * expected counts start from.
 */
#include "Visits.h"
#include "contacts/ContactEvents.h"
#include "driver/Story.h"
#include "model/Friend.h"

namespace velmora {
namespace {

class Visits : public Story {
 protected:
  void SetUp() override {
    VisitsConfig().init();
    logIn(demo::BROKER);
  }
  void open() {
    Framework::getInstance().broadcast(VisitEvent::SHOW_VISITS);
    see("看房预约");
  }
  void letAChatCoverIt() {
    const auto customer = std::make_shared<Friend>();
    customer->uid = demo::LIN;
    Framework::getInstance().broadcast(IMEvent::SHOW_CHAT_VIEW, customer);
    waitUntil([this] { return screen() == "ChatView"; });
  }
  // A failed step back ends the loop instead of repeating it for ever, but the assertion leaves
  // just this helper, not the calling test.
  void goBackTo(const QString& name) {
    while (screen() != name) ASSERT_TRUE(back());
  }
  qsizetype customers() { return scrollToEnd().filter("客户").size(); }
};

TEST_F(Visits, OneThatIsConfirmedLeavesTheList) {
  open();
  tap("客户5");
  see("周六上午十点");
  server["/visits/confirm"].next().refuse(-1, "客户已取消");
  tap("确认");
  EXPECT_EQ(hint(), "客户已取消");
  tap("确认");
  see("客户6");
  EXPECT_FALSE(shows("客户5"));
  EXPECT_EQ(customers(), 44);
}

TEST_F(Visits, SurviveAFailedPageAndALateOne) {
  server["/visits/list"].next().fail();
  open();
  server["/visits/list"].with("page", "2").next().hold();
  tap("重试");
  scrollTo("加载更多");
  pull();
  server["/visits/list"].release();
  server["/visits/list"].with("page", "3").next().fail();
  waitUntil([this] { return customers() == 45; }, 60);
  // The pull starts again at page 1 while page 2 is held, so the late page must not add its rows
  // twice. In order: 1 fails, 1 again, 2 held, 1 after the pull, 2, 3 fails, 3 again.
  EXPECT_EQ(server["/visits/list"].values("page"), QStringList({"1", "1", "2", "1", "2", "3", "3"}));
}

TEST_F(Visits, APageThatIsNoListIsAFailure) {
  server["/visits/list"].next().say(R"({"respCode":0,"respData":"busy"})");
  open();
  tap("重试");
  see("客户5");
}

TEST_F(Visits, SurviveACoveringChat) {
  open();
  server["/visits/note"].next().silent();
  tap("客户5");
  letAChatCoverIt();
  goBackTo("VisitView");
  see("周六上午十点");

  server["/visits/confirm"].hold();
  tap("确认");
  letAChatCoverIt();
  server["/visits/confirm"].release();
  wait(1);
  EXPECT_EQ(screen(), "ChatView");
  goBackTo("VisitsView");
  EXPECT_FALSE(shows("客户5"));
  EXPECT_EQ(server["/visits/confirm"].count(), 1);
}

TEST_F(Visits, SurviveAChangeOfUser) {
  open();
  tap("客户5");
  see("周六上午十点");
  server["/visits/confirm"].hold();
  tap("确认");
  logIn(demo::OTHER);
  open();
  see("客户5");
  // This answer belongs to the first user's confirmation and must not take a row from the second
  // user's list.
  server["/visits/confirm"].release();
  EXPECT_EQ(customers(), 45);
}

}  // namespace
}  // namespace velmora
