/*
 * Checks how the rows of the recent-message list are made, ordered and put into words. The tests
 * write messages, notices and visits through the SQL proxies, or change the lists of a UserInfo,
 * and RecentMessageRows turns these into rows for feeds and chats. RecentMessageListData keeps the
 * shown list in order of time, and also holds the reminder flags that some feeds need before they
 * count anything as new. The last test does without the tables and renders single rows with
 * NewTimeLst.
 */
#include "../../sql/Databases.h"
#include "chat/cards/ChatCards.h"
#include "chat/hub/NewTimeLst.h"
#include "chat/hub/RecentMessageListData.h"
#include "chat/hub/RecentMessageRows.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "contacts/KeptMessage.h"
#include "model/UnReadNews.h"
#include "model/UserSession.h"
#include "sql/proxy/ClientFootprintProxy.h"
#include "sql/proxy/PushNotifyProxy.h"
#include "sql/proxy/UserRecommendProxy.h"
#include "sql/proxy/VelmoraTeamProxy.h"

namespace velmora {
namespace {

using namespace RecentMessageType;
using Row = RecentMessageListData::Row;

class HubRows : public Databases {
 protected:
  // Resets what the app of an earlier test has set.
  HubRows() {
    ReportLog::industryId = [] { return -1; };
  }
  ~HubRows() override { UserSession::instance().end(); }

  // Every visit gets the same time in its row, so only the order of the calls makes one visit
  // newer than another.
  static void visit(const QString& uid, const QString& notice, int markread = -1) {
    ClientFootprintRow row{0, uid, "1400000000", notice, "访客" + uid, markread};
    ClientFootprintProxy::getInstance().insert_Footprint(row);
  }
  // The title goes into the XML unescaped, so it must not contain markup. The post time is in
  // milliseconds. The visitor feed reports this value, not the time column of the row.
  static QString notice(const QString& title, const QString& post = "1") {
    return QString("<remind><title>%1</title><postTime>1400000000123</postTime><postID>%2</postID></remind>")
        .arg(title, post);
  }
  // The list and the caller share the returned object, so a test can still change a contact after
  // adding it. The time is kept as decimal text in reserve1.
  std::shared_ptr<Friend> partner(const QString& uid, const QString& name, qint64 time) {
    const auto one = std::make_shared<Friend>();
    one->uid = uid;
    one->showName = name;
    one->reserve1 = QString::number(time);
    user.RecentContactsListData->append(one);
    return one;
  }
  QStringList titles() const {
    QStringList all;
    for (const Row& row : data.recentMessageListArrC->toVector()) all.append(row->title);
    return all;
  }

  UserInfo user;
  // Is initialised with user, so user must stay declared above it.
  RecentMessageRows rows{user, sql};
  RecentMessageListData& data = RecentMessageListData::getInstance();
};

TEST_F(HubRows, AreThreeForANewUser) {
  const auto all = rows.all();
  QStringList texts;
  for (const Row& row : all) {
    texts << row->title << row->newMessageDis;
    EXPECT_EQ(row->time, 0);
    EXPECT_EQ(row->newMessageCount, 0);
  }
  EXPECT_EQ(texts, QStringList({"Velmora团队", "欢迎您来到Velmora。", "系统消息", "暂无系统消息", "访客足迹",
                                "暂无最新访客，有访客会及时提醒。"}));
}

TEST_F(HubRows, TellWhenTheLastWordsWereWritten) {
  const auto lin = partner("7", "林女士", 5000);
  EXPECT_EQ(KeptMessage::timeOf(*lin), 5000) << "none of them is stored";
  UiyFKZJChatVo visit;
  visit.postID = "1";
  const auto store = [&](const char* msgid, qint64 time, const BaseChatVo* card) {
    sql.msglog_insert({"7", msgid, MsgXMLAnalysis::createMsgXml("在吗", "林女士", nullptr, card), false, time});
  };
  store("1", 1000, nullptr);
  // This message is newer, but it carries a visit card, so the answer below is 1000 and not 3000.
  // It is not 5000 either, since the contact's own time served only as long as no message was
  // stored.
  store("2", 3000, &visit);
  EXPECT_EQ(KeptMessage::timeOf(*lin), 1000) << "a note of a visit is none";
}

TEST_F(HubRows, SumUpTheFeeds) {
  VelmoraTeamProxy& team = VelmoraTeamProxy::getInstance();
  team.insert_VelmoraTeamMsgs({"1400000000", "1", "<p>旧</p>", "0", "旧消息", "1400000000"});
  team.insert_VelmoraTeamMsgs({"1400000500", "1", "<p>新</p>", "1", "本周成交排行", "1400000500"});
  const auto request = std::make_shared<SystemMessage>();
  request->showname = "冯磊";
  request->addState = "0";
  request->recvTime = 42;
  user.systemMsgListData->prepend(request);
  PushNotifyRow customer{0, 7, 0, "<push><uName>欧阳建国</uName><catentryName>二手房</catentryName></push>"};
  PushNotifyProxy::getInstance().insert_Notify(customer);
  UserRecommendRow selected{0, "5", 9, "想租一居室", "孙先生"};
  UserRecommendProxy::getInstance().insert_UserRecommend(selected);

  const Row news = rows.feed(RECENT_MESSAGE_VELMORATUANDUI);
  EXPECT_EQ(news->newMessageDis, "本周成交排行");
  // The table holds seconds, the row milliseconds: 1400000500 becomes 1400000500000.
  EXPECT_EQ(news->time, 1400000500000);
  EXPECT_EQ(news->newMessageCount, 1);
  EXPECT_EQ(UnReadNews::getInstance().velmoraTeamNewsNum, 1);
  EXPECT_EQ(rows.feed(RECENT_MESSAGE_SYSTEMMESSAGE)->newMessageDis, "冯磊请求添加您为好友.");
  EXPECT_EQ(rows.feed(RECENT_MESSAGE_ZHINENGTUIJIAN)->newMessageDis, "欧阳建国在关注二手房信息");
  EXPECT_EQ(rows.feed(RECENT_MESSAGE_YONGHUTUIJIAN)->newMessageDis, "孙先生: 想租一居室");
  EXPECT_EQ(rows.feed(RECENT_MESSAGE_YONGHUTUIJIAN)->newMessageCount, 0);
  // The stored recommendation alone does not count as new. The count rises from 0 to 1 once this
  // flag is set.
  data.updataNewMsgRmaind(RECENT_MESSAGE_YONGHUTUIJIAN, true);
  EXPECT_EQ(rows.feed(RECENT_MESSAGE_YONGHUTUIJIAN)->newMessageCount, 1);
}

TEST_F(HubRows, CountEachVisitorOnceAmongTheNewestThirty) {
  // Visitors 0 to 30 make 31 rows, one more than the feed looks at, so the count below is 30.
  for (int i = 0; i < 31; ++i) visit(QString::number(i), notice("望京 两居室 - 北京"));
  EXPECT_EQ(rows.feed(RECENT_MESSAGE_FANGKEZUJI)->newMessageCount, 0) << "nobody came since the list was open";
  data.updataNewMsgRmaind(RECENT_MESSAGE_FANGKEZUJI, true);
  const Row row = rows.feed(RECENT_MESSAGE_FANGKEZUJI);
  EXPECT_EQ(row->newMessageCount, 30);
  // The title is cut before " - ", which leaves out the city.
  EXPECT_EQ(row->newMessageDis, "访客30访问了  望京 两居室");
  EXPECT_EQ(row->time, 1400000000123);
  // Together with the first visit, visitor 30 now has thirty rows. They push the other visitors
  // out of the newest thirty, and still count as one.
  for (int i = 0; i < 29; ++i) visit("30", notice("国贸 一居室"));
  // This newest notice is broken XML and has markread 1. It adds nothing to the count, but the row
  // then shows the placeholder instead of the text of the visit before it.
  visit("7", "cut off <", 1);
  EXPECT_EQ(rows.feed(RECENT_MESSAGE_FANGKEZUJI)->newMessageCount, 1);
  EXPECT_EQ(rows.feed(RECENT_MESSAGE_FANGKEZUJI)->newMessageDis, "暂无最新访客，有访客会及时提醒。");
}

TEST_F(HubRows, TellTheChatWhatThePartnerLookedAt) {
  EXPECT_FALSE(RecentMessageRows::visitsOf("5"));
  visit("5", notice("旧房 - 北京", "1"));
  visit("6", notice("别人看的", "2"));
  visit("5", "cut off <");
  visit("5", notice("新房", "3"));
  // The visit of partner 6 and the broken notice are left out. The newest of the rest becomes
  // last, and extendData gets the older one.
  const auto visits = RecentMessageRows::visitsOf("5");
  ASSERT_TRUE(visits);
  EXPECT_EQ(visits->last.title, "新房");
  ASSERT_EQ(visits->extendData.size(), 1u);
  EXPECT_EQ(visits->extendData[0].postID, "1");
  EXPECT_EQ(visits->extendData[0].title, "旧房");
}

TEST_F(HubRows, StandNewestFirstAndMoveWithEachMessage) {
  const auto li = partner("1", "李梦洁", 100), wang = partner("2", "王先生", 200);
  li->status = 1;
  data.setRows(rows.all());
  // The feeds have time 0 while their tables are empty, so they stand below the chats, and only
  // the first rows are compared.
  EXPECT_EQ(titles().first(2), QStringList({"王先生(离线)", "李梦洁(在线)"}));

  li->reserve1 = "300";
  li->msgNum = 2;
  li->recentChatMessage = "在吗";
  // Time 300 now beats 200, so the row moves to the top. With unread messages and a last text, its
  // title no longer shows the status.
  data.updateListData(RecentMessageRows::chat(li));
  EXPECT_EQ(titles().first(2), QStringList({"李梦洁", "王先生(离线)"}));
  EXPECT_EQ(data.recentMessageListArrC->at(0)->newMessageCount, 2);
  EXPECT_EQ(data.recentMessageListArrC->at(0)->newMessageDis, "在吗");
  // Time 250 lies between 300 and 200, so the new row goes to the second place.
  data.updateListData(RecentMessageRows::chat(partner("3", "刘海涛", 250)));
  EXPECT_EQ(titles().first(3), QStringList({"李梦洁", "刘海涛(离线)", "王先生(离线)"}));

  // updateListData() adds a missing row only for a chat, for recommended customers (who look for a house), or for
  // customers whom the site has selected for the merchant. All other rows are in the list from the start.
  data.setRows({});
  data.updateListData(rows.feed(RECENT_MESSAGE_SYSTEMMESSAGE));
  data.updateListData(nullptr);
  EXPECT_EQ(titles(), QStringList());
  const auto customers = std::make_shared<RecentMessageListVo>();
  customers->type = RECENT_MESSAGE_ZHINENGTUIJIAN;
  data.updateListData(customers);
  EXPECT_EQ(data.recentMessageListArrC->count(), 1);
  // The row is of the other type, so this call leaves it in the list, although it gets the same
  // object.
  data.deleteItem_YonghuTuiJian(customers);
  EXPECT_EQ(data.recentMessageListArrC->count(), 1);
  data.deleteItem_zhiNengTuiJiang(customers);
  EXPECT_EQ(data.recentMessageListArrC->count(), 0);
}

TEST_F(HubRows, ShowTheNewestMessageInWords) {
  const auto shown = [](const QString& message) {
    const auto record = std::make_shared<RecentMessageListVo>();
    record->newMessageDis = message;
    NewTimeLst row;
    row.setData(record);
    // Brings the label up to date at once, so its text can be read without running the event loop.
    row.validateNow();
    return row.disInfoTextView->text();
  };
  // The text of an order comes from the attribute c, and the voice element adds [语音消息]. The %1
  // takes the state: type 3 reads as full, no type as still waiting.
  const QString order = "<msg><text c=\"两居室 &lt;6500\"/><voice s=\"\"/><isDjj>true</isDjj>%1</msg>";
  // Codes such as /hi become one [表情] each, and entities are decoded, but markup that is not an
  // order stays as it is.
  const std::pair<QString, QString> cases[] = {
      {"好的/hi/lh", "好的[表情][表情]"},
      {"3 &lt; 5，对吧", "3 < 5，对吧"},
      {"<b>不是订单</b>", "<b>不是订单</b>"},
      {order.arg("<djjtype>3</djjtype>"), "[应答已满]两居室 <6500[语音消息]"},
      {order.arg(""), "[等待应答]两居室 <6500[语音消息]"},
  };
  for (const auto& [message, words] : cases) EXPECT_EQ(shown(message), words);
}

}  // namespace
}  // namespace velmora
