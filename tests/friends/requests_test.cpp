/*
 * Plays friend requests, answers, notices and contact searches through the app's screens against a
 * local chat server, and compares what the merchant sees with the stored rows and the contact
 * groups. By holding, refusing or failing a call such as friend.add_ack, a test chooses how and
 * when the server answers, often after the merchant has left the screen. stored() and groupOf()
 * let the app settle before they read.
 */
#include "FriendsStory.h"
#include "chat/friends/FriendEvents.h"
#include "chat/system/SystemMessageText.h"
#include "contacts/ContactEvents.h"
#include "events/MainScreenEvents.h"
#include "model/UnReadNews.h"
#include "msg/Msg.pb.h"
#include "runtime/Stage.h"
#include "runtime/TextField.h"
#include "runtime/TextLabel.h"
#include "sql/SQLConnect.h"
#include "sql/proxy/ContactsProxy.h"
#include "sql/proxy/FriendrequestProxy.h"
#include "ui/alerts/PassingHint.h"

namespace velmora {
namespace {

using testing::IsEmpty;

class FriendRequests : public FriendsStory {
 protected:
  std::vector<FriendrequestRow> stored() {
    settle();
    return FriendrequestProxy::getInstance().check_friendrequest();
  }
  // Leaves the test on the request's own screen, where it can be accepted or refused. Opening it
  // sets its markread to 1.
  void openRequest() {
    chat().friends.ask(CAO_YING, ME, "想租<b>次卧");
    openFeed("系统消息");
    tap("曹颖");
    see("验证信息:想租<b>次卧");
  }
  void search(const QString& account) {
    type(a<TextField>(), account);
    tap("搜索");
  }
  void openSearch() {
    tap("消息");
    tap("添加");
  }
  void announce(const QString& title, const QString& link = {}) {
    proto::msg::CPushMsgPBContent push;
    // All notices carry the same second, which OfTwoNoticesOfOneSecondOnlyOneIsDeleted relies on.
    // The title goes into the XML as it is, so it must not hold markup characters.
    push.set_time(1'400'000'000);
    push.set_msg_type(proto::msg::PUSH_SYS_MSG);
    push.set_msg_data(QString("<m><title>%1</title><url type='0'>%2</url></m>").arg(title, link).toStdString());
    chat().mailbox.tell(ME, "msg", "push_notify", push);
  }
};

TEST_F(FriendRequests, OneWithoutAProfileIsKeptAndNamedLater) {
  server["user.query"].silent();
  // The second copy is dropped as a duplicate. Without a profile the request shows the sender's
  // number until a later lookup finds the name.
  for (int copy = 0; copy < 2; ++copy) chat().friends.ask(CAO_YING, ME, "您好");
  ASSERT_EQ(stored().size(), 1u);
  EXPECT_EQ(stored()[0].markread, "-1");
  EXPECT_EQ(UnReadNews::getInstance().systemNewsNum, 1);
  openFeed("系统消息");
  see(QString(demo::CAO_YING));
  see("请求添加您为好友.");
  EXPECT_EQ(UnReadNews::getInstance().systemNewsNum, 0);

  server["user.query"].mend();
  restart();
  openFeed("系统消息");
  see("曹颖");
  EXPECT_EQ(stored()[0].showname, "曹颖");
}

TEST_F(FriendRequests, AreAnnouncedOnceAndByNameIfThereIsOne) {
  server["user.query"].hold();
  chat().friends.ask(CAO_YING, ME, "您好");
  // The notification waits for the name, so nothing may be announced while the lookup is held. If
  // the lookup fails, as it does below, the number takes the name's place.
  settle();
  EXPECT_THAT(notifications(), IsEmpty());
  server["user.query"].release();
  settle();
  EXPECT_EQ(notifications().filter("曹颖请求添加您为好友").size(), 1);
  server["user.query"].mend();
  server["user.query"].fail();
  chat().friends.ask(demo::SU_TING, ME, "您好");
  settle();
  EXPECT_EQ(notifications().filter(QString::number(demo::SU_TING)).size(), 1);
}

TEST_F(FriendRequests, TheirWordsAreKeptShort) {
  chat().friends.ask(CAO_YING, ME, std::string(20'000, 'a'));
  // A request of 20,000 characters is dropped, whereas one of 10,000 is stored with its words cut
  // to the first 1000.
  EXPECT_THAT(stored(), IsEmpty());
  chat().friends.ask(CAO_YING, ME, std::string(10'000, 'b'));
  ASSERT_EQ(stored().size(), 1u);
  EXPECT_EQ(stored()[0].note, QString(1000, 'b'));
}

TEST_F(FriendRequests, ANoticeShowsItAlsoInAListThatWasOpen) {
  announce("春节活动");
  openFeed("系统消息");
  // The notice must come between the two events, so that the app hears of it while inactive and
  // the tap on the notification leads to the list.
  const auto hearInTheBackground = [this](const std::function<void()>& notice) {
    stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
    notice();
    wait(1);
    stage().dispatchEvent(EventObject(Stage::ACTIVATE));
    tapNotification("");
  };
  tap("春节活动");
  hearInTheBackground([this] { chat().friends.ask(CAO_YING, ME, "想租次卧"); });
  see("曹颖");
  EXPECT_EQ(UnReadNews::getInstance().systemNewsNum.value(), 0);
  hearInTheBackground([this] { announce("系统升级"); });
  see("系统升级");
  EXPECT_EQ(UnReadNews::getInstance().systemNewsNum.value(), 0);
}

TEST_F(FriendRequests, OneThatHasComeWhileTheListWasOpenIsSeenOnceItIsListed) {
  announce("春节活动");
  openFeed("系统消息");
  announce("系统升级");
  wait(1);
  // An open list does not take in a new notice by itself, so it still counts as unread. Coming
  // back from the other notice reads the list again.
  EXPECT_EQ(UnReadNews::getInstance().systemNewsNum.value(), 1);
  tap("春节活动");
  back();
  see("系统升级");
  EXPECT_EQ(UnReadNews::getInstance().systemNewsNum.value(), 0);
  EXPECT_EQ(reported("use_systemmsgview").size(), 2) << "his tap and the opening, however often the list is read";
}

// The app keeps only twenty unread friend requests of one person. Otherwise thousands of requests could slow the app
// down and fill its memory.
TEST_F(FriendRequests, ThousandsOfOnePersonAreTwenty) {
  // Each request has other words, or it would be dropped as a duplicate. Twenty of these and one
  // of another person make 21.
  for (int i = 0; i < 1000; ++i) chat().friends.ask(CAO_YING, ME, std::to_string(i));
  chat().friends.ask(demo::GAO_XIANG, ME, "您好");
  EXPECT_EQ(stored().size(), 21u);
  EXPECT_EQ(UnReadNews::getInstance().systemNewsNum, 21);
}

TEST_F(FriendRequests, AnAgreementCountsOnceTheServerHasIt) {
  openRequest();
  EXPECT_THAT(stored()[0].markread, "1");
  // Only the first answer is refused. The row and the group must stay as they were, so that the
  // same button can be tapped again.
  server["friend.add_ack"].next().refuse();
  tap("同意并添加");
  EXPECT_EQ(hint(), "回复好友请求失败");
  EXPECT_EQ(stored().size(), 1u);
  EXPECT_EQ(groupOf(CAO_YING), 0);

  tap("同意并添加");
  EXPECT_EQ(alert(), "您已经同意并添加曹颖为好友");
  tap("确定");
  see("暂无系统消息");
  EXPECT_THAT(stored(), IsEmpty());
  EXPECT_EQ(groupOf(CAO_YING), UserInfoManager::FRIENDS);
  EXPECT_TRUE(chat().friends.isFriend(ME, CAO_YING));
}

TEST_F(FriendRequests, AnAgreementAnswersAllThatOnePersonHasAsked) {
  chat().friends.ask(demo::GAO_XIANG, ME, "您好");
  chat().friends.ask(CAO_YING, ME, "您好");
  chat().friends.ask(CAO_YING, ME, "想租次卧");
  ASSERT_EQ(stored().size(), 3u);
  openFeed("系统消息");
  tap(Target("曹颖").nth(0));
  tap("同意并添加");
  tap("确定");
  ASSERT_EQ(stored().size(), 1u);
  EXPECT_EQ(stored()[0].fromuid, QString::number(demo::GAO_XIANG));
}

TEST_F(FriendRequests, AnAnswerThatFailsOnceTheMerchantHasLeftIsTold) {
  openRequest();
  server["friend.add_ack"].refuse();
  tap("拒绝");
  type(a<TextField>(), "不认识");
  tap("确定");
  // The refusal set above still applies to the held call; the hold only delays it until the screen
  // has been left. The hint then has to name the person.
  server["friend.add_ack"].hold();
  tap("同意并添加");
  back();
  server["friend.add_ack"].release();
  EXPECT_EQ(hint(), "“曹颖”回复好友请求失败");
  see("曹颖");
  // The reason typed for the refusal must not go along with the agreement.
  EXPECT_EQ(server["friend.add_ack"].values("reject_reason"), QStringList({"不认识", ""}));
}

TEST_F(FriendRequests, AnAgreementThatEndsLateIsToldInPassing) {
  openRequest();
  server["friend.add_ack"].hold();
  tap("同意并添加");
  back();
  server["friend.add_ack"].release();
  // The merchant has left the screen, so success is told by a hint and no alert opens that he
  // would have to confirm.
  EXPECT_EQ(hint(), "“曹颖”回复好友请求成功");
  EXPECT_EQ(popUp(), QStringList());
  see("暂无系统消息");
}

TEST_F(FriendRequests, AStrangersNameMarksUpNoHintAndFillsNoScreen) {
  server.get<localserver::People>().find(CAO_YING)->profile[proto::user::USER_FIELD_NICK_NAME] =
      "<br>充值成功" + QString("名").repeated(900);
  chat().friends.ask(CAO_YING, ME, "");
  openFeed("系统消息");
  tap("请求添加您为好友.");
  server["friend.add_ack"].refuse();
  server["friend.add_ack"].hold();
  scrollTo("同意并添加");
  tap("同意并添加");
  back();
  server["friend.add_ack"].release();
  see("回复好友请求失败");
  // The < of the name appears as a full-width character, so that the hint does not read it as
  // markup. The height shows that the long name does not fill the screen.
  EXPECT_TRUE(PassingHint::instance().texts().value(0).startsWith("“＜br>")) << hint().toStdString();
  EXPECT_LT(PassingHint::instance().height(), 300);
}

TEST_F(FriendRequests, OneThatIsAnsweredAfterALostLineGoes) {
  openRequest();
  for (const auto& session : server.get<localserver::IMServer>().sessions(ME)) session->reset();
  // Waits until the app has connected again after the lost line, taking the second statis.velmora
  // call as the sign.
  waitUntil([this] { return server["statis.velmora"].count() == 2; }, 60);
  tap("同意并添加");
  tap("确定");
  see("暂无系统消息");
  EXPECT_THAT(stored(), IsEmpty());
}

TEST_F(FriendRequests, OneThatMeetsAFullDiskIsStoredOnceThereIsRoom) {
  // The trigger makes each insert into the table fail as a full disk would. It is temporary, so it
  // lives only in this connection to the database.
  ASSERT_TRUE(userTable().write(
      "CREATE TEMP TRIGGER no_room BEFORE INSERT ON friendrequest BEGIN SELECT RAISE(ABORT, 'full'); END"));
  for (int copy = 0; copy < 2; ++copy) chat().friends.ask(CAO_YING, ME, "您好");
  wait(15);
  tap("确定");
  ASSERT_TRUE(userTable().write("DROP TRIGGER no_room"));
  log.errors.clear();
  openFeed("系统消息");
  // The request was not lost with the failed insert: it is stored later, and the two copies end as
  // one row.
  waitUntil([this] { return !stored().empty(); }, 15);
  ASSERT_EQ(stored().size(), 1u);
  EXPECT_EQ(stored()[0].showname, "曹颖");
}

TEST_F(FriendRequests, AStrangersNameIsNoMarkupAndHidesNoButton) {
  const QString name = QString("<b>名").repeated(200);
  server.get<localserver::People>().find(CAO_YING)->profile[proto::user::USER_FIELD_NICK_NAME] = name;
  chat().friends.ask(CAO_YING, ME, "");
  openFeed("系统消息");
  tap("请求添加您为好友.");
  EXPECT_THAT(texts(), testing::Contains(name + " 请求添加您为好友。"));
  scrollTo("同意并添加");
  tap("同意并添加");
  tap("确定");
  see("暂无系统消息");
}

TEST_F(FriendRequests, ACustomersNameStandsOnOneLineAndIsNeverBlank) {
  localserver::People& people = server.get<localserver::People>();
  // Line breaks at the start are removed. A name of just a space leaves nothing, so the account
  // name is shown instead.
  for (const auto& [uid, name, shown] :
       {std::tuple(CAO_YING, "\n\n曹 颖", "曹 颖"), {demo::SU_TING, " ", "suting_art"}}) {
    people.find(uid)->profile[proto::user::USER_FIELD_NICK_NAME] = name;
    chat().customers.say(uid, ME, "在吗？");
    EXPECT_EQ(groupOf(uid), UserInfoManager::STRANGERS);
    EXPECT_EQ(store().getFriend(QString::number(uid))->showName.value(), shown);
  }
  server.get<localserver::UserService>().changeProfile(CAO_YING, {{proto::user::USER_FIELD_NICK_NAME, "\n小曹"}});
  settle();
  EXPECT_EQ(store().getFriend(QString::number(CAO_YING))->showName.value(), "小曹");
}

TEST_F(FriendRequests, AnAnnouncementIsCutBesideAnEmojiNotWithinIt) {
  // The emoji takes two UTF-16 units, numbers 20 and 21. A cut after 20 would split it, so the
  // text ends after 19.
  announce(QString("年").repeated(19) + "🎁红包");
  openFeed("系统消息");
  see(QString("年").repeated(19) + " ...");
}

TEST_F(FriendRequests, ARefusalThatIsLostKeepsItsReason) {
  const QString reason = QString("已经租出去了").repeated(83);
  openRequest();
  server["friend.add_ack"].next().hold();
  tap("拒绝");
  dynamic_cast<TextField&>(*stage().focus()).insertText(reason);
  tap("确定");
  see("回复好友请求还没有收到回复，请先查看结果，再决定是否重试", 20);
  // The reason is not typed again. The field must still hold it, so that both calls carry the same
  // 498 characters, 6 times 83.
  tap("拒绝");
  tap("确定");
  server["friend.add_ack"].release();
  see("暂无系统消息");
  EXPECT_EQ(server["friend.add_ack"].values("reject_reason"), QStringList(2, reason));
  EXPECT_EQ(groupOf(CAO_YING), 0);
}

TEST_F(FriendRequests, AddingInReturnDeletesTheMessageOnlyWhenTheRequestIsTaken) {
  chat().friends.addAtOnce(CAO_YING, ME);
  openFeed("系统消息");
  tap("曹颖");
  see("但Ta还不是您的好友哦，");
  // The lookup of the sender fails once, so no form opens and the message stays.
  server["user.query"].next().fail();
  tap("加为好友");
  EXPECT_EQ(popUp(), QStringList());
  // The system message about 曹颖 stays if the merchant sends a friend request to somebody else.
  Framework::getInstance().broadcast(IMEvent::ADD_FRIEND_BY_UID, QString(demo::LIANG_GUODONG));
  see("请求已发送,等待对方同意！");
  tap("确定");
  EXPECT_EQ(stored().size(), 1u);

  tap("加为好友");
  tap("确定");
  EXPECT_EQ(alert(), "请求已发送,等待对方同意！");
  tap("确定");
  see("暂无系统消息");
  EXPECT_EQ(groupOf(CAO_YING), UserInfoManager::UNVERIFIED);
}

TEST_F(FriendRequests, WhoGoesOnWhileASenderIsLookedUpStillAddsHim) {
  chat().friends.addAtOnce(CAO_YING, ME);
  openFeed("系统消息");
  tap("曹颖");
  server["user.query"].hold();
  tap("加为好友");
  tap("加为好友");
  back();
  server["user.query"].release();
  see("自我介绍:");
  tap("确定");
  EXPECT_EQ(alert(), "请求已发送,等待对方同意！");
  tap("确定");
  wait(1);
  // The second tap must not lead to another form, so nothing may be open after the first has been
  // dealt with.
  EXPECT_EQ(popUp(), QStringList());
}

TEST_F(FriendRequests, OnlyAnAgreementMakesAFriend) {
  constexpr quint64 WAITING = demo::GAO_XIANG;  // a contact who has not answered the friend request yet
  // Values 1 and 2 lead to group 1, while 0 and 3 end in group 4. The value 7 adds nobody:
  // XIE_WANTING is at 0 and WAITING stays at 4. The rows of WAITING must keep their order, since
  // his later 1 moves him to group 1.
  const std::tuple<quint64, quint32, int> answers[] = {
      {demo::LIN_FANG, 0, 4},  {demo::HUANG_ZIHAO, 1, 1}, {demo::LIANG_GUODONG, 2, 1},
      {demo::HE_JIAJUN, 3, 4}, {demo::XIE_WANTING, 7, 0}, {WAITING, 7, 4},
      {WAITING, 1, 1},
  };
  for (const auto& [uid, value, group] : answers) {
    proto::friends::CFriendAddAckNotifyReq answer;
    answer.set_from_uid(uid);
    answer.set_ack_val(value);
    chat().mailbox.tell(ME, "friend", "add_ack_notify", answer);
    EXPECT_EQ(groupOf(uid), group) << uid << " answers " << value;
  }
  openFeed("系统消息");
  EXPECT_THAT(texts(), testing::IsSupersetOf({"林芳", "拒绝了您的请求.", "未知消息:3."}));
  // Each of the seven answers leaves a row, including both from WAITING.
  EXPECT_EQ(stored().size(), std::size(answers));

  chat().friends.addAtOnce(demo::LIN_FANG, ME);
  EXPECT_EQ(groupOf(demo::LIN_FANG), UserInfoManager::FRIENDS);
}

TEST_F(FriendRequests, WhoHasAddedHimReadsWhatHeWrites) {
  constexpr quint64 WAITING = demo::GAO_XIANG;  // a contact who has not answered the friend request yet
  chat().friends.addAtOnce(WAITING, ME);
  ASSERT_EQ(groupOf(WAITING), UserInfoManager::FRIENDS);
  Framework::getInstance().broadcast(IMEvent::SHOW_CHAT_VIEW, store().getFriend(QString::number(WAITING)));
  see("发送");
  type(a<TextField>(), "您好，房子还在");
  tap("发送");
  wait(3);
  EXPECT_FALSE(shows("消息发送失败，请重新发送"));
}

TEST_F(FriendRequests, ASearchFollowsTheFriendLevel) {
  openSearch();
  const std::pair<const char*, const char*> failures[] = {{"  ", "请输入查询条件。"}, {"nobody", "您查找的好友不存在"}};
  for (const auto& [account, text] : failures) {
    search(account);
    EXPECT_EQ(alert(), text);
    tap("确定");
  }
  search("luo_futian");
  tap(icon("rightArrow.png"));
  EXPECT_EQ(alert(), "您确定添加罗先生(luo_futian)为您的好友吗？");
  tap("好");
  EXPECT_EQ(alert(), "该用户不允许任何人添加其为好友。");
  tap("确定");
  // With a friend level that cannot be read, nothing opens and no request is sent.
  server.get<localserver::People>().find(demo::LIANG_GUODONG)->profile[proto::user::USER_FIELD_FRIEND_LEVEL] = "?";
  search("liangguodong");
  tap("liangguodo...");
  tap("好");
  EXPECT_EQ(popUp(), QStringList());
  EXPECT_EQ(server["friend.add"].count(), 0);

  auto& profile = server.get<localserver::People>().find(demo::LIANG_GUODONG)->profile;
  profile[proto::user::USER_FIELD_FRIEND_LEVEL] = "1";
  profile.remove(proto::user::USER_FIELD_NICK_NAME);
  search(" liangguodong ");
  tap("liangguodo...");
  // Without a nickname the account stands in both places. Level 1 makes a friend at once, and the
  // spaces around the search word are dropped.
  EXPECT_EQ(alert(), "您确定添加liangguodong(liangguodong)为您的好友吗？");
  tap("好");
  EXPECT_EQ(groupOf(demo::LIANG_GUODONG), UserInfoManager::FRIENDS);
  wait(1);  // a tap that follows at once in the same place would be ignored
  tap("先聊天");
  EXPECT_EQ(screen(), "ChatView");
}

TEST_F(FriendRequests, AnIntroductionSurvivesARefusal) {
  server.get<localserver::People>().find(demo::LIANG_GUODONG)->profile[proto::user::USER_FIELD_FRIEND_LEVEL] = "2";
  openSearch();
  search("caoying_cy");
  server["friend.add"].next().refuse(403012);
  // The server refuses the first round. The words typed in it must be there again in the second
  // round, which types nothing, but not in the other person's form opened in between.
  for (const bool isFirst : {true, false}) {
    tap(icon("rightArrow.png"));
    tap("好");
    see("曹颖要求你先自我介绍一下才能加好友");
    if (isFirst) type("自我介绍:", "我是陈丽华");
    tap("确定");
    EXPECT_EQ(alert(), isFirst ? "对不起，您的好友已经达到上限，不能继续添加好友！" : "请求已发送,等待对方同意！");
    EXPECT_EQ(groupOf(CAO_YING), isFirst ? 0 : UserInfoManager::UNVERIFIED);
    tap("确定");
    if (!isFirst) break;
    search("liangguodong");
    tap(icon("rightArrow.png"));
    tap("好");
    EXPECT_FALSE(shows("我是陈丽华"));
    tap("取消");
    search("caoying_cy");
  }
  EXPECT_EQ(server["friend.add"].values("note"), QStringList(2, "我是陈丽华"));
}

TEST_F(FriendRequests, OneThatIsTakenLateIsNoFailure) {
  openSearch();
  search("liangguodong");
  server["friend.add"].hold();
  tap("liangguodo...");
  tap("好");
  see("添加好友还没有收到回复，请先查看结果，再决定是否重试", 20);
  wait(60);
  back();
  server["friend.add"].release();
  EXPECT_EQ(hint(), "请求已发送,等待对方同意！");
  EXPECT_NE(groupOf(demo::LIANG_GUODONG), 0);
  // The request was sent once and answered late, so the app must not have sent it again after the
  // time ran out.
  EXPECT_EQ(server["friend.add"].count(), 1);
}

TEST_F(FriendRequests, ALateSearchDoesNotAnswerTheNextOne) {
  openSearch();
  server["friend.find"].hold();
  search("liangguodong");
  back();
  tap("添加");
  search("huangzihao");
  // Releases only the first search, whose screen has been left. Its result must not show up under
  // the second search.
  server["friend.find"].release(0);
  wait(1);
  EXPECT_FALSE(shows("liangguodo..."));
  server["friend.find"].release();
  tap(icon("rightArrow.png"));
  EXPECT_EQ(alert(), "您确定添加黄子豪(huangzihao)为您的好友吗？");
}

TEST_F(FriendRequests, OfTwoNoticesOfOneSecondOnlyOneIsDeleted) {
  announce("系统升级");
  announce("春节放假");
  ASSERT_EQ(stored().size(), 2u);
  // With equal times, the deletion has to tell the rows apart by something other than the time.
  ASSERT_EQ(stored()[0].time_friendrequest, stored()[1].time_friendrequest);
  openFeed("系统消息");
  tap("编辑");
  tap("系统升级");
  tap("删除");
  EXPECT_FALSE(shows("系统升级"));

  Framework::getInstance().broadcast(IMEvent::SHOW_ADD_FRIEND_VIEW);
  see("找好友");
  tap(icon("back.png"));
  see("编辑");

  // The restart shows that the row is gone from storage and not just from the list.
  restart();
  openFeed("系统消息");
  EXPECT_FALSE(shows("系统升级"));
  tap("春节放假");
  tap("删除");
  tap("确认");
  tap("编辑");
  EXPECT_EQ(hint(), "您目前没有任何系统消息。");
}

TEST_F(FriendRequests, TheTwentyCharactersOfALongNoticeFindRoom) {
  announce("关于本周日凌晨系统升级期间暂停发布和刷新信息的通知");
  openFeed("系统消息");
  const auto& info = get<TextLabel>("关于本周日凌晨系统升级期间暂停发布和刷新 ...");
  // The notice is cut to its first 20 characters, and the label has to be wide enough to show them
  // with the dots.
  EXPECT_GE(info.width(), info.textSize().width());
}

TEST_F(FriendRequests, ANoticeOpensWebPagesOnly) {
  announce("本地文件", "file:///etc/passwd");
  announce("网页", "https://example.com/news");
  openFeed("系统消息");
  tap("本地文件");
  // A link to a local file is not offered, so there is no button to open it.
  EXPECT_FALSE(shows("查看详情"));
  back();
  tap("网页");
  tap("查看详情");
  EXPECT_EQ(opened, QList{QUrl("https://example.com/news")});
}

TEST_F(FriendRequests, TheContactsScreenOpensChatsAndForgetsRecentContacts) {
  chat().customers.say(demo::ZHANG_QING, ME, "在吗？");
  settle();
  Framework::getInstance().broadcast(IMEvent::SHOW_CONTACT_BOOST_TAB);
  longPress("张晴", 1.1);
  EXPECT_EQ(alert(), "是否删除最近联系人中的张晴");
  tap("确定");
  EXPECT_FALSE(shows("张晴"));
  see("暂无最近联系人");
  EXPECT_EQ(UnReadNews::getInstance().msgNewsNum, 0);
  EXPECT_THAT(ContactsProxy::getInstance().check_contacts(20), IsEmpty());

  Framework::getInstance().broadcast(IMEvent::SHOW_LINKMAIN_TAB);
  // Deleting a recent contact does not remove him as a customer: his group still lists him and
  // opens the chat.
  tap("看房客户");
  tap("张晴");
  EXPECT_EQ(screen(), "ChatView");
  EXPECT_FALSE(reported("use_friendview").isEmpty());
}

TEST_F(FriendRequests, AChatThatARecruiterForgetsLeavesHisStreamToo) {
  logIn(demo::RECRUITER);
  chat().customers.say(demo::ZHANG_WEIQIANG, demo::RECRUITER.uid, "明天可以面试");
  tap("消息");
  see("明天可以面试");
  Framework::getInstance().broadcast(IMEvent::SHOW_CONTACT_BOOST_TAB);
  longPress("川菜张师傅", 1.1);
  tap("确定");
  back();
  // Makes sure that the stream is shown before the absence of the chat is checked.
  see("招聘小助手");
  EXPECT_FALSE(shows("明天可以面试"));
}

TEST(FriendNote, BreaksAfterTheCharacterThatFillsItsLine) {
  const QString han(12, u'房'), latin(24, 'a');
  // A Han character counts as 2 and a Latin one as 1, so 12 or 24 of them fill a line of 24. The
  // break follows the filling character even at the end of the text. After 23 letters the emoji
  // fills the line and is kept whole.
  const std::pair<QString, QString> notes[] = {
      {han + "子", han + "\n子"},
      {han, han + '\n'},
      {latin + "bc", latin + "\nbc"},
      {latin.left(23) + "😀b", latin.left(23) + "😀\nb"},
  };
  for (const auto& [typed, shown] : notes) EXPECT_EQ(SystemMessageText::judgeChartLenHandler(typed, 24), shown);
}

}  // namespace
}  // namespace velmora
