// The ways from one module into another: by the tabs, the side menu, a push and a notification.
#include "driver/Story.h"
#include "localserver/chat/ChatServer.h"
#include "platform/Invocation.h"
#include "runtime/Stage.h"
#include "ui/alerts/AlertView.h"
#include "ui/component/ViewNavigator.h"
#include "ui/tabs/TarvikTabNavigator.h"

namespace velmora {
namespace {

using testing::IsEmpty;

// Logs in as merchants of several kinds, enters a screen by a push, a tab, the side menu or a
// notification, and compares the class name that place() returns with the expected one. A test
// begins with arrive(), which logs in and clears the way to the main screen. The loops call
// toMainScreen() between two ways, so that the screen reached by one is not the start of the next.
// Messages come from the local chat server, which the last tests also use for senders without a
// name.
class Doors : public Story {
 protected:
  static constexpr quint64 LI = demo::LIN;

  void arrive(const Merchant& merchant) {
    logIn(merchant);
    toMainScreen();
  }
  // Goes back to the main screen. Closes offers and guides, too.
  void toMainScreen() {
    // The wait comes before the first check, so that the loop also sees a screen or pop-up that is
    // still on its way.
    wait(2);
    // A pop-up over the main screen counts as not yet there. The limit of five steps ends the loop
    // if back() does not lead home; the test then fails at its next expectation instead of
    // hanging.
    for (int i = 0; i < 5 && (screen() != "MainInterface" || !popUp().isEmpty()); ++i) back();
  }
  // Returns the class name of the current screen. On the main screen, returns that of the selected tab.
  std::string place() {
    wait(1);
    if (screen() != "MainInterface") return screen().toStdString();
    const auto tabs = TarvikTabNavigatorInstance::getInstance("mainInterface");
    // typeid of a reference to the base class gives the class of the object itself, so the result
    // is for example "ChatListView" and not "Element".
    const Element& tab = *tabs->getViewWithIndex(tabs->index());
    return className(typeid(tab)).toStdString();
  }
  static Target tabCalled(const QString& caption) {
    // The type is compared as well as the text, so another element with the same caption, such as
    // an entry of the side menu, is not taken for the tab.
    const auto isIt = [caption](const Element& one) {
      const auto* const tab = dynamic_cast<const TarvikTabItem*>(&one);
      return tab && tab->text() == caption;
    };
    return {caption, isIt, Line::current()};
  }
  static void tapPush(const QString& type) {
    // The type is put into the JSON as it is, so it must not contain quotes or backslashes. An
    // empty type is allowed and gives an empty messageType.
    Invocation::tell({QString(R"({"from":"mipush","messageType":"%1"})").arg(type)});
  }
  void hearInTheBackground(const QString& text) {
    // The message must arrive between the two events. Without the wait before ACTIVATE, it could
    // come when the app is in front again.
    stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
    server.get<localserver::ChatServer>().customers.say(LI, demo::BROKER.uid, text);
    wait(2);
    stage().dispatchEvent(EventObject(Stage::ACTIVATE));
  }
};

// Groups the ways by merchant, so that one login serves all of them. Each test brings its own Way.
template <class Way>
struct WaysOf {
  Merchant merchant;
  std::vector<Way> ways;
};

TEST_F(Doors, EveryPushLeadsToItsPlace) {
  struct Way {
    QStringList types;
    const char* place;
  };
  // Types with the same destination share an entry: the broker's first one stands for three
  // checks. The destination depends on the merchant, too: "msg" opens ChatListView for the broker,
  // ZPMessageView for the recruiter and Deskview for the shop.
  const WaysOf<Way> PUSHES[] = {
      {demo::BROKER,
       {{{"msg", "vlm", "fc_djj"}, "ChatListView"},
        {{"fc_qfy"}, "QFYHouseListView"},
        {{"fc_sign"}, "BrokerRegistrationView"},
        {{"default", "zp_job"}, "HouseDeskView"}}},
      {demo::RECRUITER,
       {{{"zp", "zp_zs", "zp_tel", "zp_freeresume", "msg"}, "ZPMessageView"},
        {{"zp_mgr"}, "ZPManagerView"},
        {{"zp_apply"}, "ZPJobseekerView"},
        {{"zp_rencai"}, "ZPTalentSelectionListView"},
        {{"zp_job"}, "ZPJobListView"},
        {{"zp_jl"}, "ZPResumeSearchView"},
        {{"zp_post"}, "ZPJobPublishView"}}},
      {demo::DEALER,
       {{{"msg"}, "ChatListView"},
        {{"car_jiqiu_list"}, "CarQuickBusinessListView"},
        {{"car_shouche_list"}, "CollectCarView"}}},
      {demo::SHOP, {{{"msg"}, "Deskview"}, {{"sh_newappointment"}, "AppointmentView"}}},
      {demo::OTHER, {{{"msg"}, "ChatListView"}, {{"fc_qfy", ""}, "BaseDeskView"}}},
  };
  for (const auto& [merchant, ways] : PUSHES) {
    arrive(merchant);
    for (const Way& way : ways)
      for (const QString& type : way.types) {
        // Starts each check from the settings. If the push under test did nothing, place() would
        // still return "SystemSettingView", and the check would fail even where the expected place
        // is a tab of the main screen.
        tapPush("set");
        EXPECT_EQ(place(), "SystemSettingView") << merchant;
        tapPush(type);
        EXPECT_EQ(place(), way.place) << merchant << ": " << type.toStdString();
        toMainScreen();
      }
  }
}

TEST_F(Doors, TheTabsLeadIntoTheOtherModules) {
  struct Way {
    const char* tab;
    std::vector<Target> taps;
    const char* place;
  };
  // These ways hold for each merchant in TAPS and are appended to his own ways in the loop below.
  const Way EVERYBODY[] = {{"设置", {"身份选择"}, "IdentitySelectView"},
                           {"设置", {"消息提醒"}, "MessageReminderView"},
                           {"设置", {"快捷回复"}, "SettingViewFastReply"},
                           {"设置", {"意见反馈"}, "FeedbackView"},
                           {"设置", {"关于我们"}, "AboutUsView"}};
  // The taps follow the tab in the order given: "常用工具" opens the tools, then "税费计算" the
  // calculator. With an empty list, the tab itself is the destination, as "客户" is for
  // MyClientView.
  const WaysOf<Way> TAPS[] = {
      {demo::BROKER,
       {{"工作台", {"发布"}, "PostTypeListView"},
        {"工作台", {"访客"}, "FangKeZuJiView"},
        {"工作台", {"推荐"}, "ZhiNengTuiJianView"},
        {"工作台", {"聊天"}, "ChatListView"},
        {"工作台", {"抢房源"}, "QFYHouseListView"},
        {"工作台", {"小区签到"}, "BrokerRegistrationView"},
        {"工作台", {"常用工具", "发图助手"}, "ImageAssistantView"},
        {"工作台", {"常用工具", "税费计算"}, "TaxCalculatorView"},
        {"工作台", {"常用工具", "房贷计算"}, "MortgageCalculatorView"},
        {"客户", {}, "MyClientView"}}},
      {demo::RECRUITER,
       {{"管理", {"发布", "发布其他职位"}, "ZPJobPublishView"},
        {"管理", {"职位管理"}, "ZPJobListView"},
        {"管理", {"简历管理"}, "ZPJobseekerView"},
        {"管理", {"简历搜索"}, "ZPResumeSearchView"},
        {"设置", {"账号:"}, "ZPRecruitClientOptionView"}}},
      {demo::DEALER,
       {{"工作台", {"发布"}, "PostTypeListView"},
        {"工作台", {"访客"}, "FangKeZuJiView"},
        {"工作台", {"车源管理"}, "CarListView"},
        {"工作台", {"急求急售"}, "CarQuickBusinessListView"},
        {"工作台", {"我的客户"}, "MyClientView"},
        {"工作台", {"常用工具", "发图助手"}, "ImageAssistantView"}}},
      {demo::SHOP, {{"管理", {}, "ManagermentView"}}},
      {demo::OTHER,
       {{"工作台", {"发布", "二手车"}, "PostTypeListView"},
        {"工作台", {Target("我的信息").nth(1)}, "HouseListView"},
        {"工作台", {"常用工具", "发图助手"}, "ImageAssistantView"}}},
  };
  // Takes a copy, unlike the loop over the pushes, because the next lines extend the ways and the
  // table is constant.
  for (auto [merchant, ways] : TAPS) {
    arrive(merchant);
    ways.insert(ways.end(), std::begin(EVERYBODY), std::end(EVERYBODY));
    for (const Way& way : ways) {
      tap(tabCalled(way.tab));
      for (const Target& target : way.taps) {
        // Scrolls only if the target is out of sight, so a target that is already shown needs no
        // list around it.
        if (!shows(target)) scrollTo(target);
        tap(target);
      }
      EXPECT_EQ(place(), way.place) << merchant;
      toMainScreen();
    }
  }
}

TEST_F(Doors, TheSideMenuLeadsToEachTab) {
  // Holds the merchant, a desk entry that opens a list screen, and the class of his desk tab,
  // which differs between the two.
  const std::tuple<Merchant, const char*, const char*> LISTS[] = {{demo::BROKER, "抢房源", "HouseDeskView"},
                                                                  {demo::DEALER, "车源管理", "CarWorkbench"}};
  for (const auto& [merchant, list, desk] : LISTS) {
    arrive(merchant);
    const std::pair<const char*, const char*> ENTRIES[] = {
        {"消息", "ChatListView"}, {"客户", "MyClientView"}, {"设置", "SystemSettingView"}, {"工作台", desk}};
    for (const auto& [entry, tab] : ENTRIES) {
      toMainScreen();
      // The previous round has left another tab selected, for example ChatListView after "消息". The
      // entry for the list is on the desk, so the desk must be selected first.
      tap(tabCalled("工作台"));
      tap(list);
      // Draws the finger 550 to the right at the same height, which brings in the side menu over
      // the list screen. The entry is tapped there, not on the tabs.
      stroke({50, 600}, {600, 600}, true);
      rest();
      tap(entry);
      EXPECT_EQ(place(), tab) << merchant;
    }
  }
}

// A sheet is opened twice and left once by a notification and once by a push; both must close it.
// Then an alert must outlast a push that changes the screen under it.
TEST_F(Doors, ASheetGoesWithItsScreenAndAnAlertStays) {
  arrive(demo::BROKER);
  scrollTo("常用工具");
  tap("常用工具");
  see("房贷计算");
  hearInTheBackground("在吗？");
  tapNotification("");
  EXPECT_EQ(place(), "ChatView");
  EXPECT_THAT(popUp(), IsEmpty());
  // Returns from the chat to the desk, where the tools can be opened again.
  back();

  tap("常用工具");
  tapPush("set");
  EXPECT_EQ(place(), "SystemSettingView");
  EXPECT_THAT(popUp(), IsEmpty());

  // No sheet is open any more, so what remains after the push can only be this alert.
  AlertView::say("存储空间不足");
  tapPush("fc_qfy");
  EXPECT_EQ(place(), "QFYHouseListView");
  EXPECT_EQ(alert(), "存储空间不足");
}

TEST_F(Doors, TheDeskNamesAStrangerOnceHisNameHasCome) {
  constexpr quint64 STRANGER = demo::HE_JIAJUN;
  arrive(demo::BROKER);
  // Holds back the answer with the name before the message is sent. Otherwise the name could
  // arrive before see() has looked for the stranger.
  server["user.query"].hold();
  server.get<localserver::ChatServer>().customers.say(STRANGER, demo::BROKER.uid, "在吗？");
  see("陌生人 和您聊过");
  server["user.query"].release();
  EXPECT_FALSE(shows("陌生人"));
  // Shows that the line is still there. Without this check, the one above would also pass if the
  // whole line had vanished.
  EXPECT_TRUE(shows("和您聊过"));
}

TEST_F(Doors, WhomTheSiteDoesNotNameIsAStrangerAlsoAfterTheNextStart) {
  constexpr quint64 NOBODY = 9269000000009999;
  arrive(demo::BROKER);
  server.get<localserver::ChatServer>().messages.write(NOBODY, demo::BROKER.uid, "<msg><text c=\"在吗？\"/></msg>");
  see("陌生人 和您聊过");
  // After the restart, the sender must still get the substitute name, now in the message list and
  // with his state behind it.
  restart();
  tap("消息");
  see("陌生人(离线)");
  server.calls.complaints.clear();  // about a sender whom the server does not know
}

// Neither the message list nor the notification shows an empty name.
TEST_F(Doors, AFriendWhomTheSiteDoesNotNameIsNotBlank) {
  constexpr quint64 NOBODY = 9269000000009999;
  auto& chat = server.get<localserver::ChatServer>();
  // The friend is entered without details and before the login, so he is there when the app first
  // asks for its friends.
  chat.friends.setFriend(demo::BROKER.uid, NOBODY, {});
  arrive(demo::BROKER);
  chat.messages.write(NOBODY, demo::BROKER.uid, "<msg><text c=\"在吗？\"/></msg>");
  tap("消息");
  // Waits for the row with the message. Only then does the absence of a blank name in the next
  // check mean anything.
  see("在吗？");
  // The list puts "(离线)" behind the name, as in "陌生人(离线)". With an empty name, this text would
  // stand alone.
  EXPECT_THAT(texts(), testing::Not(testing::Contains("(离线)")));
  EXPECT_THAT(notifications().filter(" ：在吗？"), IsEmpty());
  server.calls.complaints.clear();  // about a friend whom the server does not know
}

}  // namespace
}  // namespace velmora
