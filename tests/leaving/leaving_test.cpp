// Tests what happens to typed text when the merchant leaves a screen, for all screens in driver/Roads.h:
// - Some forms ask before they close.
// - On other screens, a long text must be there again when the merchant comes back.
// - Most other texts are discarded.
#include <filesystem>

#include "driver/Roads.h"
#include "driver/Sight.h"
#include "driver/Story.h"
#include "driver/actions/Road.h"
#include "events/SessionEvents.h"
#include "imsocket/user/UserCodes.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/people/People.h"
#include "localserver/people/UserService.h"
#include "model/Settings.h"
#include "model/UnReadNews.h"
#include "model/UserInfo.h"
#include "platform/Invocation.h"
#include "platform/PlatformConstant.h"
#include "runtime/TextField.h"
#include "screens/GuidePicture.h"
#include "screens/Screen.h"
#include "shell/ShellEvents.h"
#include "sql/SQLConnect.h"
#include "sql/proxy/KeyValueProxy.h"
#include "sql/proxy/PublishProxy.h"
#include "test_support/FullDisk.h"
#include "ui/component/ViewNavigator.h"
#include "ui/widgets/MenuExitSheet.h"
#include "zp/jobs/lastinfo/ZPPublishProxy.h"

namespace velmora {
namespace {

// Maps a screen to the question it must ask. A form that asks but is not listed here fails in
// beAsked(), which then expects an empty question.
const std::map<QString, QString> QUESTIONS{
    {"PostView", "是否保存为草稿？"},
    {"CarPostView", "是否保存为草稿？"},
    {"ZPJobPublishView", "是否保存为草稿？"},
    {"ZPJobPublishEditView", "数据已发生改变，确认离开吗？"},
    {"CRMCustomerDetailInfoView", "是否放弃已编辑的内容？"},
    {"RecommendSettingView", "推荐设置数据已发生变化，请确认是否保存？"},
};
// On these screens the typed text must come back after all the ways out, including a log-out and
// the end of the app, and not just after the first two.
const QStringList LONG_TEXTS{"ChatView", "FeedbackView", "CommentManagementDetailView", "JJPublishView"};

// Walks to a screen, types into it and leaves it in several ways. The form's own leaveQuestion()
// decides which expectation applies: text that is kept or dropped silently, or a question before
// the form closes.
class Leaver : public Traveller {
 public:
  explicit Leaver(const Journey& journey) : Traveller(journey), merchant_(journey.merchant) {}

  // Reads the fields before typing, since a form that discards its text must show exactly these
  // contents when it is opened again. Roads that end on the main screen or at a screen without
  // anything to type into are skipped.
  void examine(const QString& road) {
    taps_ = road.split(" > ");
    open();
    const QStringList before = written();
    const std::shared_ptr<View> form = screens().currentView();
    if (screen() == "MainInterface" || !typeInto(*form)) return;
    forms << screen();
    form->leaveQuestion().isEmpty() ? leaveUnasked(before) : beAsked(*form);
  }

  // Screens on which text was typed, printed at the end of the test to show what the roads have
  // covered.
  QStringList forms;

 private:
  using Ways = std::vector<std::pair<const char*, std::function<void()>>>;

  void open() {
    walk(taps_);
    tapOn(taps_.last());
    clear();
  }
  // Lists the texts of the visible fields in the order in which they are seen, so two results can
  // be compared as a whole.
  QStringList written() {
    QStringList texts;
    for (const Sight::Thing& field : Sight(stage()).seen(a<TextField>()))
      texts += static_cast<const TextField*>(field.element)->text();
    return texts;
  }

  // Goes through the ways out one after the other. After each, the form is opened again, its texts
  // are compared, and new text is typed for the next way.
  void leaveUnasked(const QStringList& before) {
    const bool isLong = LONG_TEXTS.contains(screen());
    Ways all = waysOut();
    if (!isLong) all.resize(2);
    for (const auto& [name, go] : all) {
      SCOPED_TRACE(name);
      // A weak pointer does not keep the closed form alive. If the form is destroyed, lock() gives
      // null, which differs from the current view, so the wait below ends in that case too.
      const std::weak_ptr<View> form = screens().currentView();
      const QStringList typed = written();
      // Leaving this one screen by its header keeps the text although the screen is not in
      // LONG_TEXTS. Leaving it by the back key does not.
      const bool isHandedOver = screen() == "ZPWorkAreaView" && name == QString("header");
      go();
      wait(1);
      EXPECT_EQ(popUp(), QStringList());
      // 20 seconds are enough even for a screen with a map that gets no answer.
      waitUntil([&] { return screens().currentView() != form.lock(); }, 20);
      open();
      EXPECT_EQ(written(), isLong || isHandedOver ? typed : before);
      typeInto(*screens().currentView());
    }
  }

  void beAsked(const View& form) {
    // Looking the screen up with find() first avoids the exception that at() would throw for a
    // screen without an entry.
    EXPECT_EQ(form.leaveQuestion(), QUESTIONS.find(screen()) == QUESTIONS.end() ? "" : QUESTIONS.at(screen()));
    const Ways all = waysOut();
    // Both ways must bring up a question and leave the form open. The back() after it closes the
    // question, not the form.
    for (const auto& [name, go] : {all[0], all[1]}) {
      SCOPED_TRACE(name);
      go();
      wait(1);
      EXPECT_FALSE(popUp().isEmpty());
      back();
      // This has to stop the test: if the form were gone, the next way out would act on some other
      // screen.
      ASSERT_EQ(screens().currentView().get(), &form) << describe().toStdString();
    }
    // A push leaves without a question, even though the form holds changed text.
    push("set");
    wait(1);
    EXPECT_EQ(popUp(), QStringList());
    EXPECT_EQ(screen(), "MainInterface");
  }

  const Merchant merchant_;
  QStringList taps_;

  // Starts the app's handling of a tapped push message. The type "set" leads to a tab of the main
  // screen.
  static void push(const char* type) {
    Invocation::tell({QString(R"({"from":"mipush","messageType":"%1"})").arg(type)});
  }
  void comeBack() {
    startLogin(merchant_);
    wait(3);
    clear();
  }

  // Returns the ways to leave a screen. Most screens are tested only with the first two. The last three also log the
  // merchant in again, which takes long.
  Ways waysOut() {
    // The order matters: leaveUnasked() cuts the list to its first two entries for most screens,
    // and beAsked() takes entries 0 and 1 by index.
    return {
        {"back key", [this] { back(); }},
        {"header",
         [this] {
           // Views that are not a Screen have no header bar, so they are left with the back key
           // instead. The cast to void gives both branches the same type.
           const auto* const form = dynamic_cast<const Screen*>(screens().currentView().get());
           form ? tap(form->headerBar->returnInfo()) : void(back());
         }},
        {"push of a tab", [] { push("set"); }},
        {"log-out",
         [this] {
           Framework::getInstance().broadcast(IMEvent::CHANGE_USER);
           rest();
           comeBack();
         }},
        {"another merchant's login",
         [this] {
           Framework::getInstance().broadcast(IMEvent::BACK_TO_LOGIN_VIEW);
           rest();
           // The second merchant must differ from the first, so OTHER is replaced by SHOP when
           // OTHER is the one travelling. Afterwards the second merchant is logged out and the
           // first one returns.
           startLogin(merchant_.uid == demo::OTHER.uid ? demo::SHOP : demo::OTHER);
           wait(3);
           Framework::getInstance().broadcast(IMEvent::CHANGE_USER);
           rest();
           comeBack();
         }},
        {"end of the app",
         [this] {
           // The app goes into the background before it ends, which gives it the chance to store
           // what is typed.
           stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
           restart();
           wait(3);
           clear();
         }},
    };
  }
};

using LeftBehind = Story;  // tests what the merchant has left behind, such as a half-typed text

TEST_F(LeftBehind, ANoticeOfTheSameCustomerBringsItBackAndAnothersKeepsWhatIsHalfTyped) {
  // Lets a message arrive while the app is in the background and then opens it through its
  // notification.
  const auto write = [this](quint64 customer) {
    stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
    server.get<localserver::ChatServer>().customers.say(customer, demo::BROKER.uid, "在吗？");
    wait(2);
    stage().dispatchEvent(EventObject(Stage::ACTIVATE));
    tapNotification("");
    wait(1);
  };
  logIn(demo::BROKER);
  write(demo::LIN);
  type(a<TextField>(), "稍等，我查一");
  const auto chat = ViewNavigator::instance().currentView();
  write(demo::LIN);
  // The very same view must still be there: a second chat with this customer would have an empty
  // field.
  EXPECT_EQ(ViewNavigator::instance().currentView(), chat);
  EXPECT_TRUE(shows("稍等，我查一"));

  write(demo::ZHANG_QING);
  EXPECT_FALSE(shows("稍等，我查一"));
  // The restart destroys the views, so the text that appears afterwards must have come from
  // storage.
  restart();
  wait(2);
  write(demo::LIN);
  EXPECT_TRUE(shows("稍等，我查一"));
  tap("发送");
  back();
  write(demo::LIN);
  // Sending the text must also remove the stored copy, or it would reappear in the field.
  EXPECT_EQ(get<TextField>().text(), "");
}

TEST_F(LeftBehind, ANoticeBringsAListToTheFrontThatLiesBelowAForm) {
  logIn(demo::RECRUITER);
  tap("管理");
  tap("职位管理");
  tap(icon("modify.png"));
  wait(2);
  // The first notice finds the form on top, the second finds the list there already. The number of
  // views stays 3 both times, so the list is moved to the front and not opened again, and the form
  // is not closed.
  for (int i = 0; i < 2; ++i) {
    Invocation::tell({R"({"from":"mipush","messageType":"zp_job"})"});
    wait(2);
    EXPECT_EQ(screen(), "ZPJobListView");
    EXPECT_EQ(ViewNavigator::instance().numViews(), 3);
  }
}

TEST_F(LeftBehind, WhatStillWaitsForItsPhotosIsNamedAtHisNextLoginAndToNobodyElse) {
  const char* const told = "“急售一台七座车”发布没有发出";
  album += photo();
  logIn(demo::DEALER);
  followRoad(*this,
             "急求急售 > 发布急求 > 发布急售 > IMTextArea = 急售一台七座车 > 发布城市 > 确定 > 联系人 = 周经理 > "
             "手机号码 = 13812345678 > 添加照片");
  // Holding the web calls keeps the post from completing, so it is still waiting when the server
  // ends the session. The calls are mended before the next login.
  server["/"].hold();
  followRoad(*this, "从相册选择 > 发布 # 0");
  server.get<localserver::UserService>().kickOut(demo::DEALER.uid);
  wait(1);
  server["/"].mend();
  logIn(demo::BROKER);
  wait(1);
  EXPECT_FALSE(shows(told));
  logIn(demo::DEALER);
  see(told);
  // After this wait the merchant has had time to read the notice, so the following login must not
  // repeat it.
  wait(READING);
  logIn(demo::DEALER);
  wait(1);
  EXPECT_FALSE(shows(told));
}

TEST_F(LeftBehind, AFullDiskTakesNoLongTextUnasked) {
  const QString words = "希望聊天里可以直接搜索以前发过的房源";
  logIn(demo::OTHER);
  for (const char* step : {"设置", "意见反馈"}) tap(step);
  type(a<TextField>(), words);
  {
    // The disk is full just until the end of this block. The first attempt to leave therefore
    // cannot store the text and must ask, while the second one below finds space and closes
    // without a question.
    const FullDisk full;
    back();
    wait(1);
  }
  EXPECT_EQ(alert(), "存储空间不足，写下的内容没有保存。确认离开吗？");
  tap("取消");
  EXPECT_TRUE(shows(words));
  back();
  EXPECT_EQ(popUp(), QStringList());
  tap("意见反馈");
  EXPECT_TRUE(shows(words));
}

// Most of these tests open the login form above the merchant's screens, as if reconnecting had failed.
class BelowTheForm : public Story {
 protected:
  void loseTheServer() {
    Framework::getInstance().broadcast(IMEvent::BACK_TO_LOGIN_VIEW);
    rest();
    ASSERT_EQ(screen(), "LoginView");
  }
  // The given text goes into the contact field, which is also the field that draftsOf() reads
  // back.
  void beginPost(const QString& title) {
    tap("发布");
    tap("合租");
    type("联系人:", title);
  }
  QStringList draftsOf(const Merchant& merchant) {
    QStringList names;
    for (const auto& one : PublishProxy::getInstance().selectPublishMsgByUid(QString::number(merchant.uid)))
      names += one.contacts;
    return names;
  }
};

TEST_F(BelowTheForm, HisScreensWaitThroughAWrongPasswordAndHisChatGoesOn) {
  logIn(demo::BROKER);
  server.get<localserver::ChatServer>().customers.say(demo::LIN, demo::BROKER.uid, "在吗？");
  tap("消息");
  tap("小林找房(在线)");
  type(a<TextField>(), "稍等");
  loseTheServer();
  // Another account with a wrong password must neither close the screens below the form nor take
  // them over.
  Merchant stranger = demo::DEALER;
  stranger.password = "wrong";
  startLogin(stranger);
  see("确定");
  back();
  startLogin(demo::BROKER);
  wait(3);
  EXPECT_EQ(screen(), "ChatView");
  EXPECT_TRUE(shows("稍等"));
  server.get<localserver::ChatServer>().customers.say(demo::LIN, demo::BROKER.uid, "今天能看房吗？");
  see("今天能看房吗？");
  // The chat is open in front, so the new message must not be counted as unread.
  EXPECT_EQ(UnReadNews::getInstance().msgNewsNum.value(), 0) << "he reads it";
}

TEST_F(BelowTheForm, WhoElseLogsInSeesNothingAndHisPostIsADraft) {
  // The first successor is the same account in another trade, the second is a different account.
  // In both cases the old screens must go, leaving the main screen as the only view.
  for (const Merchant& next : {demo::BROKER.as(demo::OTHER.trade), demo::DEALER}) {
    logIn(demo::BROKER);
    beginPost("陈小姐甲");
    loseTheServer();
    startLogin(next);
    wait(3);
    EXPECT_EQ(screen(), "MainInterface");
    EXPECT_EQ(ViewNavigator::instance().numViews(), 1);
    EXPECT_THAT(draftsOf(demo::DEALER), testing::IsEmpty());
    logIn(demo::BROKER);
    EXPECT_THAT(draftsOf(demo::BROKER), testing::Each(QString("陈小姐甲")));
  }
  // Each round leaves one draft, which makes two. The count is needed because the check with
  // Each() would also pass on an empty list.
  EXPECT_EQ(draftsOf(demo::BROKER).size(), 2);
}

TEST_F(BelowTheForm, OfAnotherTradeHeReadsWhatHeReadsAfterANewStart) {
  // Collects the texts of the main screen and of a chat opened by a notification, after closing
  // pop-ups and guide pictures that would cover them.
  const auto read = [this](const Merchant& merchant) {
    wait(5);
    while (!popUp().isEmpty()) back();
    while (shows(a<GuidePicture>())) tap(a<GuidePicture>());
    QStringList all = texts();
    stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
    server.get<localserver::ChatServer>().customers.say(demo::LIN, merchant.uid, "在吗？");
    wait(2);
    stage().dispatchEvent(EventObject(Stage::ACTIVATE));
    tapNotification("在吗");
    wait(1);
    all += texts();
    // Numbers such as times and counts differ between runs, so "12:05" and "9:30" both become
    // "#:#". Rows that are then equal are merged.
    all.replaceInStrings(QRegularExpression("\\d+"), "#").removeDuplicates();
    return all;
  };
  for (size_t i = 0; i < std::size(demo::MERCHANTS); ++i) {
    const Merchant& before = demo::MERCHANTS[i];
    // Takes the trade of the merchant four places further on, wrapping around at the end of the
    // list.
    const Merchant after = before.as(demo::MERCHANTS[(i + 4) % std::size(demo::MERCHANTS)].trade);
    SCOPED_TRACE(before.account);
    logIn(after);
    // This first reading is thrown away. It gets guides and pop-ups out of the way, and what is
    // read after the restart serves as the standard.
    read(after);
    restart();
    const QStringList truth = read(after);
    logIn(before);
    read(before);
    loseTheServer();
    startLogin(after);
    EXPECT_EQ(read(after), truth);
  }
}

// On an iPhone, the app does not store a new account if the merchant does not want it to remember the password. The
// former account stays stored, but the next start must not log it in.
TEST_F(BelowTheForm, WhoLogsInThereDoesNotStartAsTheFormerOne) {
  // The restart makes the app start anew as if on an iPhone, so the setting has to come before it.
  Settings::instance().phone = PlatformConstant::TYPE_IOS;
  restart();
  logIn(demo::BROKER);
  loseTheServer();
  tap("记住密码");
  startLogin(demo::DEALER);
  wait(3);
  // Without this check, a failed login of the second merchant would also end at the login form and
  // let the test pass.
  ASSERT_EQ(UserInfo::getInstance().selfUid, QString::number(demo::DEALER.uid));
  restart();
  wait(3);
  EXPECT_EQ(screen(), "LoginView") << UserInfo::getInstance().selfUid.toStdString();
}

// The merchant logs in again in another trade. They type the account's name in capital letters or, after the account
// was renamed, its new name. The app must keep the text that the merchant has written.
TEST_F(BelowTheForm, WhatHeHasWrittenOutlastsAnotherTradeUnderAnotherName) {
  const QString words = "希望聊天里可以直接搜索以前发过的房源";
  const auto open = [this] {
    for (const char* step : {"设置", "意见反馈"}) tap(step);
  };
  localserver::Person& person = *server.get<localserver::People>().find(demo::BROKER.uid);
  // The answer comes half a second late, so the app has to get through the first part of the login
  // without it.
  server["vip.get_info"].late(500);
  for (const char* name : {"FANGCHAN", "xinfang"}) {
    SCOPED_TRACE(name);
    // The person on the server is shared by both rounds, so the name from the previous round has
    // to be reset before the first login.
    person.account = demo::BROKER.account;
    logIn(demo::BROKER);
    open();
    type(a<TextField>(), words);
    loseTheServer();
    person.account = name;
    // Capital letters are just another way to type the same name, so the profile stays as it is. A
    // real rename changes the profile too.
    if (person.account == "xinfang") person.profile[QueryFields::USER_FIELD_USER_NAME] = name;
    startLogin({name, demo::BROKER.uid, demo::OTHER.trade});
    wait(3);
    EXPECT_EQ(ViewNavigator::instance().numViews(), 1);
    // A pop-up above the main screen would get in the way of the taps in open().
    if (!popUp().isEmpty()) back();
    open();
    EXPECT_TRUE(shows(words)) << describe().toStdString();
  }
}

TEST_F(BelowTheForm, WhatAFullDiskDoesNotKeepOutlastsALoginElsewhere) {
  logIn(demo::BROKER);
  for (const char* step : {"客户", "客户名片", "添加客户"}) tap(step);
  type("客户的称呼", "王女士");
  const auto form = ViewNavigator::instance().currentView();
  // The form belongs to the first login. It must be the same object when its owner returns, and
  // must be gone once another merchant logs in after the second time.
  for (const Merchant& next : {demo::BROKER, demo::DEALER}) {
    {
      // With no space left at the moment of the forced log-out, the form cannot be stored, so it
      // has to stay open below the login form.
      const FullDisk full;
      server.get<localserver::UserService>().kickOut(demo::BROKER.uid);
      wait(1);
    }
    // For about a minute the app must not log in again by itself, and the message must remain on
    // the screen.
    wait(59);
    EXPECT_EQ(alert(), "你已在其他地方登录") << "he may not have been there";
    EXPECT_EQ(screen(), "LoginView") << "he would drive the other phone out";
    EXPECT_FALSE(UserInfo::isOnline);
    back();
    startLogin(next);
    wait(3);
    EXPECT_EQ(ViewNavigator::instance().currentView() == form, next.uid == demo::BROKER.uid);
    EXPECT_EQ(shows("王女士"), next.uid == demo::BROKER.uid);
  }
  EXPECT_EQ(ViewNavigator::instance().numViews(), 1);
}

// Here no form is open, so the full disk alone must not undo the log-out or cause a new login.
TEST_F(BelowTheForm, ALoginElsewhereHoldsOnAFullDisk) {
  logIn(demo::BROKER);
  {
    const FullDisk full;
    server.get<localserver::UserService>().kickOut(demo::BROKER.uid);
    wait(1);
  }
  wait(59);
  EXPECT_EQ(screen(), "LoginView");
  EXPECT_FALSE(UserInfo::isOnline);
}

// When the app goes into the background, it stores half-written text, since the system may end it there. When the
// merchant comes back and leaves the form, the app must still ask whether to keep the text.
TEST_F(BelowTheForm, WhatIsHalfWrittenIsOnTheDiskWhileTheAppIsOutOfSight) {
  const auto putAway = [this] { stage().dispatchEvent(EventObject(Stage::DEACTIVATE)); };
  // Returns to the app, leaves the form and declines the draft. The copy that was stored in the
  // background must then be deleted as well.
  const auto throwAway = [this] {
    stage().dispatchEvent(EventObject(Stage::ACTIVATE));
    back();
    EXPECT_EQ(alert(), "是否保存为草稿？");
    tap("不保存");
    wait(1);
  };
  logIn(demo::BROKER);
  beginPost("陈小姐甲");
  putAway();
  EXPECT_THAT(draftsOf(demo::BROKER), testing::ElementsAre("陈小姐甲"));
  throwAway();
  EXPECT_THAT(draftsOf(demo::BROKER), testing::IsEmpty());

  logIn(demo::DEALER);
  server.get<localserver::ChatServer>().customers.say(demo::LIN, demo::DEALER.uid, "在吗？");
  tap("消息");
  tap("小林找房(在线)");
  type(a<TextField>(), "稍等");
  putAway();
  // A chat keeps its text in the key-value table, under a key for the customer, and not among the
  // drafts.
  const auto kept = KeyValueProxy::getInstance().selectValueByKey("half_typed_" + QString(demo::LIN));
  ASSERT_EQ(kept.size(), 1u);
  EXPECT_EQ(kept.front().value, "稍等");
  stage().dispatchEvent(EventObject(Stage::ACTIVATE));

  logIn(demo::RECRUITER);
  for (const char* step : {"管理", "发布", "发布其他职位"}) tap(step);
  type("职位名称：", "领班");
  putAway();
  // Reads the table anew at each call, so the same lambda shows the job after it was stored and
  // its absence after it was thrown away.
  const auto job = [] { return ZPPublishProxy::selecteData(QString::number(demo::RECRUITER.uid)); };
  ASSERT_TRUE(job());
  EXPECT_EQ(job()->jobname, "领班");
  throwAway();
  EXPECT_FALSE(job());
}

// The app can end without a signal, for example when the battery is empty.
TEST_F(BelowTheForm, WhatIsHalfWrittenOutlastsASuddenEnd) {
  // Starts the app with a copy of what is on the disk now, since restart() lets the app store more when it ends.
  const auto endSuddenly = [this] {
    QTemporaryDir copy;
    copy.setAutoRemove(false);  // the app uses it until the test has ended; the sandbox deletes it
    std::filesystem::copy(Settings::instance().dataPath().toStdString(), copy.path().toStdString(),
                          std::filesystem::copy_options::recursive);
    // The folder is switched before the restart, so that the new start reads the copy and not what
    // the ending app still writes.
    Settings::instance().dataFolder = copy.path();
    restart();
    wait(3);
  };
  const auto openChat = [this] {
    tap("消息");
    tap("小林找房(在线)");
  };
  logIn(demo::BROKER);
  server.get<localserver::ChatServer>().customers.say(demo::LIN, demo::BROKER.uid, "在吗？");
  openChat();
  type(a<TextField>(), "稍等");
  // Within these five seconds the app must store the text by itself, as no event announces the
  // end.
  wait(5);
  endSuddenly();
  openChat();
  EXPECT_TRUE(shows("稍等"));
  back();

  tap("工作台");
  beginPost("陈小姐甲");
  wait(5);
  // The time of the stored draft shows whether it was written again. It must stay the same for a
  // minute in which nothing is typed.
  const auto savedAt = [] { return userTable().number("SELECT time FROM publish"); };
  const auto first = savedAt();
  wait(60);
  EXPECT_EQ(savedAt(), first) << "he has done nothing since";
  endSuddenly();
  EXPECT_THAT(draftsOf(demo::BROKER), testing::ElementsAre("陈小姐甲"));
}

TEST_F(BelowTheForm, NobodyAsksWhoFollowsANoticeLogsOutOrExits) {
  // A push, a log-out and an exit give no chance to answer a question, so the app must decide
  // about the draft on its own.
  const std::function<void()> ways[] = {
      [] { Invocation::tell({R"({"from":"mipush","messageType":"set"})"}); },
      [] { Framework::getInstance().broadcast(IMEvent::CHANGE_USER); },
      [] { Framework::getInstance().broadcast(IMEvent::CLOSE_APP_ACTION); },
  };
  int drafts = 0;
  for (const auto& leave : ways)
    for (const bool isDeleted : {false, true}) {
      logIn(demo::BROKER);
      beginPost("陈小姐甲");
      stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
      stage().dispatchEvent(EventObject(Stage::ACTIVATE));
      // Going into the background has stored one more draft than before. Over the six rounds, the
      // number that remains after leaving is 1, 1, 2, 2, 3, 3.
      ASSERT_EQ(draftsOf(demo::BROKER).size(), drafts + 1);
      // With its first contents restored, the form holds nothing worth keeping, so the draft
      // stored a moment ago must disappear.
      if (isDeleted) type("联系人:", "陈丽华");  // the name that the form had at first
      leave();
      wait(1);
      EXPECT_EQ(alert(), "");
      EXPECT_NE(screen(), "PostView");
      if (!isDeleted) ++drafts;
      EXPECT_EQ(draftsOf(demo::BROKER).size(), drafts);
      // One of the ways ends the app, and the next round needs a running one.
      if (hasExited) restart();
    }
}

class Leaving : public testing::TestWithParam<Journey> {};

TEST_P(Leaving, NothingThatTookHimMinutesIsLost) {
  Leaver merchant(GetParam());
  for (const QString& road : GetParam().roads) {
    SCOPED_TRACE(road.toStdString());
    merchant.examine(road);
    if (HasFatalFailure()) merchant.savePicture("leaving.png");
  }
  std::printf("forms: %s\n", qUtf8Printable(merchant.forms.join(' ')));
}

// The last journey is left out. The account serves as the test's name, so it must be unique and
// consist of characters that GoogleTest accepts in names.
INSTANTIATE_TEST_SUITE_P(Each, Leaving, testing::ValuesIn(JOURNEYS.begin(), JOURNEYS.end() - 1),
                         [](const auto& one) { return one.param.merchant.account; });

}  // namespace
}  // namespace velmora
