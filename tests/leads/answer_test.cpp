/*
 * Plays a merchant who answers recommended customers: he picks a listing, perhaps a discount on
 * the fee, adds words and sends, while the local server records or spoils the requests. A test
 * logs in first and usually lets openDetails() bring in a customer and open his page. It then taps
 * by visible text and compares the hints, the requests at the server and the stored ispush mark.
 * That mark has to stay 0 until the sending has succeeded.
 */
#include <QtCore/QRegularExpression>

#include "LeadsStory.h"
#include "chat/leads/LeadEvents.h"
#include "events/ChatListEvent.h"
#include "events/NewDay.h"
#include "model/ClientRecommendData.h"
#include "mvc/Framework.h"
#include "runtime/Stage.h"

namespace velmora {
namespace {

using testing::ElementsAre;

class Answering : public LeadsStory {
 protected:
  void openDetails(quint64 customer) {
    leads.recommend(customer, BROKER);
    openFeed("智能推荐");
    tap("在关注");
  }
  // The values of msg.send come ahead of those of msg.send_tmp, whatever their order in time. An
  // index tells the order of sending only among messages of the same route.
  QStringList sent() { return server["msg.send"].values("msg_data") + server["msg.send_tmp"].values("msg_data"); }
};

TEST_F(Answering, ADiscountedRentalGoesOutAsACardBeforeTheWords) {
  logIn(demo::BROKER);
  openDetails(LIN);
  see("我在关注租房信息：");
  see("朝阳 - 国贸 - 建外SOHO 7200元");
  see("朝阳-国贸\u30007500元/月");
  tap("发送");
  EXPECT_TRUE(popUp().empty());
  tap("建外SOHO 一居室");
  tap("中介费折扣");
  tap("中介费7折");
  tap("确定");
  see("中介费7折");
  // The discount chosen above has to outlive a minute in the background; it is the 7 expected in
  // the card's co attribute.
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  wait(60);  // the broker leaves the app for a minute
  stage().dispatchEvent(EventObject(Stage::ACTIVATE));
  wait(3);
  // Six characters forty times make 240, so a long text has to arrive whole in one message.
  const QString words = QString("这套很合适，").repeated(40);
  type("对客户说点什么", words);
  tap("发送");
  waitUntil([this] { return sent().size() == 2; });
  for (const QString& part : QStringList{demo::STUDIO_TO_LET, R"(k="3")", R"(co="7")"})
    EXPECT_TRUE(sent()[0].contains(part)) << sent()[0].toStdString();
  EXPECT_TRUE(sent()[1].contains(words));
  EXPECT_EQ(screen(), "ChatView");
  back();  // closes the quick replies
  scrollTo("我在关注租房信息：");

  while (screen() == "ChatView") back();
  see("已推荐");
  see(" - 7200元");  // a label of its own, so that the price is never cut off
  tap("在关注租房 - 建外SOHO");
  EXPECT_EQ(screen(), "ChatView");
  // Still two: opening the chat again from the list must not repeat the card or the words.
  EXPECT_EQ(sent().size(), 2);
}

TEST_F(Answering, AListingKeepsItsDiscountWhileTheListIsReadAnewAndNothingElse) {
  logIn(demo::BROKER);
  openDetails(LIN);
  const auto pages = server["vip.get_fangchan_postlist"];
  // The hold leaves the refresh unanswered while he chooses. He sets 8折, reopens the discounts
  // through that label and changes to 7折, so the late answer must leave his second choice alone.
  pages.next().hold();
  tap("刷新");
  for (const char* const step :
       {"建外SOHO 一居室", "中介费折扣", "中介费8折", "确定", "中介费8折", "中介费7折", "确定"})
    tap(step);
  pages.release();
  wait(1);
  see("中介费7折");
  // Changes the post at the server, which the app learns when NEW_DAY makes it read the list
  // again. The title has to follow, the discount has to stay.
  for (localserver::Post& post : server.get<localserver::People>().find(BROKER)->posts)
    if (post.id == demo::STUDIO_TO_LET) post.text.replace("一居室", "大开间");
  Framework::getInstance().broadcast(NEW_DAY);
  see("建外SOHO 大开间");
  see("中介费7折");
  tap("发送");
  waitUntil([this] { return sent().size() == 1; });
  EXPECT_TRUE(sent()[0].contains("大开间") && sent()[0].contains(R"(co="7")")) << sent()[0].toStdString();
}

TEST_F(Answering, AChatThatComesBetweenClosesTheDiscountsAndKeepsTheWords) {
  logIn(demo::BROKER);
  openDetails(LIN);
  tap("建外SOHO 一居室");
  type("对客户说点什么", "这套很合适");
  tap("中介费折扣");
  server.get<localserver::ChatServer>().messages.write(WANG, BROKER, R"(<msg><text c="在吗"/></msg>)");
  tapNotification("王先生");
  see("在吗");
  EXPECT_THAT(popUp(), ElementsAre());
  back();
  see("这套很合适");
  see("发送");
}

TEST_F(Answering, WhoIsLeftOpenOverNightHasExpiredUnlessHeIsBeingWrittenTo) {
  logIn(demo::BROKER);
  openDetails(LIN);
  type("对客户说点什么", "这套很合适");
  // Moves the clock to the start of the next day and lets more than a minute pass. Expired means
  // both that the label is there and that the listing is gone.
  const auto isExpiredInTheMorning = [this] {
    Clock::instance().setManualTime(today().addDays(1).startOfDay().toMSecsSinceEpoch());
    wait(61);
    // The jump of the clock causes complaints, such as about missing keep-alives.
    server.calls.complaints.clear();
    return shows("已过期") && !shows("建外SOHO 一居室");
  };
  EXPECT_FALSE(isExpiredInTheMorning());
  // Empties the field, which is found by the text it holds. A selected listing and open discounts
  // do not count as writing, so now the page expires.
  type("这套很合适", "");
  for (const char* step : {"建外SOHO 一居室", "中介费折扣"}) tap(step);
  EXPECT_TRUE(isExpiredInTheMorning()) << describe().toStdString();
  back();
  EXPECT_FALSE(shows("发送")) << describe().toStdString();
}

TEST_F(Answering, WithoutAMembershipOrdinaryPostsAreOfferedAndNoDiscount) {
  // Done before the login, so that the session starts without a membership. The count of 0 below
  // shows that the members' list is not even asked for.
  server.get<localserver::People>().find(BROKER)->membership.Clear();
  logIn(demo::BROKER);
  openDetails(LIN);
  tap("建外SOHO 一居室");
  EXPECT_FALSE(shows("中介费折扣"));
  EXPECT_EQ(server["vip.get_fangchan_postlist"].count(), 0);
}

TEST_F(Answering, WithoutTheContactNothingIsMarked) {
  logIn(demo::BROKER);
  server["user.query"].fail();
  openDetails(CAO);
  see("初始化信息失败", 20);
  tap("次卧带阳台");
  server["user.query"].mend();
  // The server answers again, but the first tap is still refused because the contact is missing at
  // that moment. The second tap succeeds with nothing done in between, so the lookup has to be
  // repeated meanwhile.
  tap("发送");
  EXPECT_EQ(hint(), "初始化信息失败，无法进入聊天窗");
  EXPECT_EQ(recommendations().at(0).ispush, 0);
  tap("发送");
  EXPECT_EQ(screen(), "ChatView");
  waitUntil([] { return recommendations().at(0).ispush == 1; });
}

TEST_F(Answering, WhyNothingIsSentStaysToBeRead) {
  logIn(demo::BROKER);
  server["user.query"].say({});  // the server finds no such user
  openDetails(CAO);
  see("初始化信息失败", 20);
  tap("次卧带阳台");
  see("中介费折扣");
  tap("发送");
  wait(1);
  EXPECT_EQ(hint(), "初始化信息失败，无法进入聊天窗");
}

TEST_F(Answering, WhatEndsLaterDoesNotTakeItsPlace) {
  logIn(demo::BROKER);
  // The lookup stays open while he sends, so its own failure can only come after the reason for
  // the refusal is on the screen. Looking every second for a minute catches a hint that one look
  // at the end would miss.
  server["user.query"].hold();
  openDetails(CAO);
  tap("次卧带阳台");
  tap("发送");
  EXPECT_EQ(hint(), "初始化信息失败，无法进入聊天窗");
  for (int i = 0; i < 60; ++i) {
    wait(1);
    ASSERT_NE(hint(), "初始化信息失败") << i;
  }
}

TEST_F(Answering, ACustomerIsMarkedOnceTheHouseHasGone) {
  logIn(demo::BROKER);
  // Each of these spoils one request. In the first round the post's data cannot be fetched, so the
  // refusal of msg.send is left for the second round, and the third goes through.
  server["/misc/getpostinfo"].next().fail();
  server["msg.send"].next().refuse();
  openDetails(LIN);
  for (const char* const failure : {"发送消息失败", "消息发送失败，请重新发送"}) {
    tap("建外SOHO 一居室");
    tap("发送");
    see(failure);
    EXPECT_EQ(recommendations().at(0).ispush, 0);
    while (screen() == "ChatView") back();
    tap("在关注租房");
  }
  tap("建外SOHO 一居室");
  tap("发送");
  waitUntil([] { return recommendations().at(0).ispush == 1; });
}

TEST_F(Answering, TheListingsSurviveAFailureAndARefresh) {
  logIn(demo::BROKER);
  const auto pages = server["vip.get_fangchan_postlist"];
  // Both calls of next() mean the same request: it is held first and fails once released.
  pages.next().fail();
  pages.next().hold();
  openDetails(WANG);
  see("正在更新房源信息...");
  pages.release();
  see("更新房源信息失败");
  tap("刷新");
  see("\u3000860万");
  tap("满五唯一 860万");
  EXPECT_FALSE(shows("中介费折扣"));
  // The refresh drops the selection, so sending asks for a listing instead of using the one tapped
  // before.
  tap("刷新");
  tap("发送");
  EXPECT_EQ(alert(), "请选择要推荐的房源");
  tap("确定");
  scrollToEnd();
  // Page 1 is read on opening and again by each of the two refreshes; scrolling to the end then
  // brings 2 and 3.
  EXPECT_THAT(pages.values("pagenum"), ElementsAre("1", "1", "1", "2", "3"));
  EXPECT_THAT(pages.values("pagesize"), testing::Each("35"));
}

TEST_F(Answering, ARecommendedPostMarksItsCustomerOnceTheSiteHasIt) {
  logIn(demo::BROKER);
  leads.recommend(LIN, BROKER);
  leads.recommend(WANG, BROKER);
  settle();
  const auto customer = std::make_shared<ClientRecommendListData>();
  customer->uid = QString::number(LIN);
  // The uid and time of the stored recommendation tie this customer to its row. WANG's row is
  // there to show that no other one is marked.
  customer->time = recommendations().at(0).time;
  customer->businessArea = "朝阳 - 双井 - 富力城";
  customer->setPrice("");
  Framework::getInstance().broadcast(IMEvent::SHOW_INTEGRITY_HOUSE_VIEW, customer);
  see("Ta在找：朝阳 双井 富力城 - 面议");
  // The recommendation does not say which category of homes the customer wants. So the app offers ordinary posts, which
  // have no price.
  see("朝阳 - 双井\u3000面议");
  tap("次卧带阳台");
  const auto posts = server["web.recommend_post"];
  posts.next().refuse();
  tap("发送");
  EXPECT_EQ(hint(), "网络连接闹情绪啦，请您再试一下！");
  EXPECT_EQ(recommendations()[0].ispush, 0);
  // The hour runs from 01 to 12, so 13:05 has to be written as 01:05. Without words the reason is
  // an empty element.
  const QRegularExpression document(
      "^<info>\n  <id>" + demo::SHARED_ROOM +
      "</id>\n  <title>劲松五区.*</title>\n  <image.*>\n  <url>http.*</url>\n"
      R"(  <lastmod>\d{4}-\d\d-\d\d (0[1-9]|1[0-2]):\d\d:\d\d</lastmod>\n  <reason/>\n</info>$)");
  EXPECT_TRUE(posts.last().value("recommend_data").contains(document)) << posts.last().body.toStdString();

  // The outer spaces go, and so does the vertical tab, which XML 1.0 does not allow. The angle
  // brackets and the ampersand arrive escaped.
  type("对客户说点什么", " <急>\v&好 ");  // text as copied from another app
  tap("发送");
  EXPECT_EQ(hint(), "推荐成功");
  EXPECT_TRUE(posts.last().value("recommend_data").contains("<reason>&lt;急&gt;&amp;好</reason>"));
  EXPECT_EQ(posts.last().value("type"), "1");
  EXPECT_EQ(recommendations()[0].ispush, 1);
  EXPECT_EQ(recommendations()[1].ispush, 0);
  waitUntil([this] { return screen() == "MainInterface"; });
}

}  // namespace
}  // namespace velmora
