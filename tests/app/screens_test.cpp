// Tests the screens of the shell, such as the guide, the login form and the main screen.
#include "Session.h"
#include "desk/BrokerRegistrationManager.h"
#include "desk/CommonToolsGroupCom.h"
#include "events/CarWorkbenchEvent.h"
#include "events/ChatEvent.h"
#include "events/ChatListEvent.h"
#include "events/HouseEvents.h"
#include "events/PostingEvents.h"
#include "events/SettingsEvents.h"
#include "imsocket/user/UserCodes.h"
#include "localserver/posts/Posts.h"
#include "model/CarWorkbenchData.h"
#include "model/UnReadNews.h"
#include "model/WorkBenchData.h"
#include "platform/Invocation.h"
#include "services/passport/PPUManager.h"
#include "shell/guide/GuideView.h"
#include "shell/login/AutoLoginView.h"
#include "shell/login/LoginView.h"
#include "shell/main/MainInterface.h"
#include "shell/main/MainTabs.h"
#include "shell/sidemenu/MainVerticalTab.h"
#include "shell/terms/TiaoKuanWindow.h"
#include "shell/workbench/BaseDeskView.h"
#include "sql/EncodeClass.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "sql/proxy/UserinfoProxy.h"
#include "ui/alerts/AlertView.h"
#include "utils/ReportLog.h"

using namespace velmora;
using testing::Contains;
using testing::ElementsAre;

namespace {

// Ears takes the part of the modules that open other screens: it listens for their events, and the
// tests read in Ears::heard what the shell has asked for. Tests either log in through the local
// server or open the main screen directly with showMain().
class ScreensTest : public SessionTest {
 protected:
  ScreensTest() {
    // Asks for the key right away, so that remember() can store passwords before a login form has
    // asked for it.
    EncodeClass::whenReady([] {});
    modules.bean<Ears>("modulesForTest")
        .on(ChatListEvent::SHOW_FANGKEZUJI_LIST_VIEW)
        .on(IMEvent::SHOW_MY_CLIENT_TAB)
        .on(IMEvent::ENTER_PUBLICATIONTYPE_VIEW)
        .on(IMEvent::ENTER_TAXCALCULATOR_VIEW)
        .on(IMEvent::SHOW_POST_LIST_VIEW)
        .on(IMEvent::SHOW_CAR_QUICK_BUSINESS_LIST)
        .on(IMEvent::MAININTERFACE_ACTIVE)
        .on(HouseEvent::SHOW_BROKER_REGISTRATION_EVENT);
    modules.init();
    Clock::instance().advance(4000);  // the splash screen is gone by then
  }

  // Returns null if no such screen is open, which the tests also use to check that a screen has
  // gone.
  template <class Screen>
  static std::shared_ptr<Screen> screen() {
    return ViewNavigator::instance().getViewByClass<Screen>();
  }
  // Returns the topmost element of this class in `in`; null if there is none.
  template <class Wanted>
  Wanted* find(const Element& in) const {
    // Later children are drawn above earlier ones, so the search runs backwards. It looks at a
    // child before the child's own descendants, and does not consider `in` itself.
    for (int i = in.numChildren() - 1; i >= 0; --i) {
      if (auto* const one = dynamic_cast<Wanted*>(in.childAt(i).get())) return one;
      if (auto* const one = find<Wanted>(*in.childAt(i))) return one;
    }
    return nullptr;
  }
  // Sends the event straight to the element, without a position, so it works even if something
  // covers the element. Tests that depend on what lies under the finger use the stage instead.
  static void click(Element& element) { element.dispatchEvent(TouchEvent(TouchEvent::CLICK, {})); }
  // Returns an empty string if no alert is open, so tests compare with "" to check that nothing
  // was reported.
  QString alertText() const {
    const auto* const alert = find<AlertView>(*app->stage());
    return alert ? alert->alertText() : QString();
  }
  QStringList offered() const {
    QStringList texts;
    if (const auto* const sheet = find<OptionalButtonsComponent>(*app->stage()))
      for (const auto& option : sheet->optionDatas) texts.append(option->info);
    return texts;
  }
  // A sheet must be open. The return leaves the loop together with the callback, so the list is
  // not read again after a callback that may have closed the sheet.
  void choose(const QString& text) const {
    for (const auto& option : find<OptionalButtonsComponent>(*app->stage())->optionDatas)
      if (option->info == text) return option->callback(*option);
    FAIL() << "nobody offers " << text.toStdString();
  }
  std::shared_ptr<LoginView> form() {
    tell(IMEvent::SHOW_LOGIN_VIEW);
    // The form appears after a second at the latest, even if the key store has not answered by
    // then.
    Clock::instance().advance(1000);
    return screen<LoginView>();
  }
  void remember(const QString& account, const QString& password, int trade) {
    // Gives each account a later time than the one before, since the form offers accounts in the
    // order of their last use.
    Clock::instance().advance(10);
    UserLoginPanelData data;
    data.account = account;
    data.password = password;
    // An empty password stands for a merchant who did not want it remembered.
    data.isRememberPassword = !password.isEmpty();
    bean<SQLManager>("sqlManager")->userinfo_save(data);
    // The account is saved first, so that there is a row whose trade can be updated. With DEFAULT,
    // the row stays without a chosen trade.
    if (trade != BaseIdentityChooseType::DEFAULT) UserinfoProxy::getInstance().updateChooseIndustry(account, trade);
  }
  // Opens the main screen without a login, by setting what a login would have set. The trade must
  // be set before the event, because the tabs are chosen when the screen is built. Removing the
  // old screens first lets a test call this repeatedly for different merchants.
  std::shared_ptr<MainInterface> showMain(int trade) {
    user->industryId = trade;
    PPUManager::getinstance().isGetPPUSuccess = true;
    ViewNavigator::instance().popAllView();
    tell(IMEvent::SHOW_MAININTERFACE);
    Clock::instance().advance(100);
    return screen<MainInterface>();
  }

  Configuration modules;
};

TEST_F(ScreensTest, WithoutASafeThePasswordCannotBeRemembered) {
  remember("fangchan", "velmora123", BaseIdentityChooseType::HOUSE);
  // The store is removed after remember(), so there is a stored password, but no key to read it
  // with. The click must then have no effect, and the label must say why.
  EncodeClass::setKeyStore(nullptr);
  const auto view = form();
  ASSERT_TRUE(view);
  EXPECT_FALSE(view->savePassword->selected());
  click(*view->savePassword);
  EXPECT_FALSE(view->savePassword->selected());
  EXPECT_TRUE(view->savePassword->text().contains("密钥环"));
}

// The login form must appear even if the key store has not answered after a second. A late answer must not overwrite
// what the merchant has typed.
TEST_F(ScreensTest, TheFormDoesNotWaitForTheSafe) {
  // Keeps the callback instead of calling it, so that the test decides when the answer comes and
  // what it is.
  struct SlowSafe : KeyStore {
    void read(const QString&, std::function<void(Answer, const QByteArray&)> done) override { answer = done; }
    void write(const QString&, const QByteArray&, std::function<void(bool)> done) override { done(true); }
    std::function<void(Answer, const QByteArray&)> answer;
  };
  const auto safe = std::make_shared<SlowSafe>();
  // The callback is taken out before it is called, so one read gets one answer; a second call
  // without a new read would throw std::bad_function_call. The key is the same each time, which
  // lets a later start read what an earlier one has encrypted.
  const auto answer = [&](KeyStore::Answer given) { std::exchange(safe->answer, {})(given, QByteArray(32, 'k')); };
  // Imitates a new start of the app: after setKeyStore() the key has to be read again, and the
  // form opens while that answer is still due.
  const auto start = [&] {
    EncodeClass::setKeyStore(safe);
    ViewNavigator::instance().popAllView();
    return form();
  };
  // This first start merely obtains the key, which remember() needs to encrypt the passwords
  // below.
  start();
  answer(KeyStore::FOUND);
  remember("no", "", BaseIdentityChooseType::CAR);
  remember("other", "another", BaseIdentityChooseType::CAR);
  remember("fangchan", "velmora123", BaseIdentityChooseType::HOUSE);

  auto view = start();
  ASSERT_TRUE(view);
  EXPECT_EQ(view->accountInput->text() + view->chooseIndustry->text(), "fangchan我是房产经纪人");
  EXPECT_TRUE(view->savePassword->selected());
  // Account, trade and tick are readable without the key, so the form shows them at once. The
  // password has to wait for it.
  EXPECT_EQ(view->passwordInput->text(), "");
  // The focus is set before the answer comes. The password that then arrives must be selected as a
  // whole, so that the typed "t" replaces it instead of giving "velmora123t".
  view->passwordInput->setFocus();
  answer(KeyStore::FOUND);
  EXPECT_EQ(view->passwordInput->text(), "velmora123");
  view->passwordInput->textField->insertText("t");
  EXPECT_EQ(view->passwordInput->text(), "t") << "he was about to type";

  view = start();
  view->accountInput->setFocus();
  // Selects the eight letters of "fangchan", so that the inserted text replaces them.
  view->accountInput->selectRange(0, 8);
  view->accountInput->textField->insertText("other");
  view->passwordInput->setText("typed");
  answer(KeyStore::FOUND);
  // The late answer must neither bring back "fangchan" nor put the stored password "another" in
  // place of the typed one.
  EXPECT_EQ(view->accountInput->text() + view->passwordInput->text(), "othertyped");

  // If the merchant removes the tick at "remember the password", the next login deletes the stored password. Without a
  // key store, the app itself removes the tick, and the password stays.
  const auto logInAs = [&](const QString& account) {
    view->accountInput->setFocus();
    // The range is longer than each account used here, so the old text is replaced completely.
    view->accountInput->selectRange(0, 20);
    view->accountInput->textField->insertText(account);
    // The server refuses this password, so the form stays open for the next account.
    view->passwordInput->setText("wrong");
    view->chooseTrade(BaseIdentityChooseType::HOUSE);
    click(*view->loginButton);
    EXPECT_TRUE(within(5, [&] { return !alertText().isEmpty(); }));
    // The form's own complaints about missing input begin with this character. Another text shows
    // that the login has really been tried.
    EXPECT_FALSE(alertText().startsWith("请")) << alertText().toStdString();
    // Removes the alert, since the next call waits for an alert and would otherwise find this one.
    PopUpManager::getInstance().cleanPool();
  };
  view = start();
  answer(KeyStore::NO_SAFE);
  EXPECT_FALSE(view->savePassword->selected());
  for (const char* account : {"no", "other", "fangchan"}) logInAs(account);
  view = start();
  // The merchant removes the tick himself before the answer arrives. This must count as his
  // decision, even though the key store then turns out to be missing.
  click(*view->savePassword);
  answer(KeyStore::NO_SAFE);
  logInAs("fangchan");
  start();
  answer(KeyStore::FOUND);
  QStringList stored;
  for (const auto& one : bean<SQLManager>("sqlManager")->userinfo_get())
    stored += one->account.value() + (one->isRememberPassword ? "+" : "-") + one->password.value();
  // The account used last comes first. "fangchan" has lost its password through the merchant's own
  // click, "other" has kept its password through a login without a key store, and "no" never had
  // one.
  EXPECT_THAT(stored, ElementsAre("fangchan-", "other+another", "no-"));

  // If the merchant has touched nothing, the automatic login still takes place when the key store answers late.
  remember("fangchan", "velmora123", BaseIdentityChooseType::HOUSE);
  // Allows the automatic login, which the stored false stands for. The password had to be saved
  // again, because the login above has deleted it.
  UserinfoProxy::getInstance().updateHasLoginView("fangchan", false);
  EXPECT_TRUE(start());
  answer(KeyStore::FOUND);
  EXPECT_FALSE(screen<LoginView>());
  EXPECT_TRUE(within(10, [&] { return ready(); }));
}

// Even an unlocked key store takes a moment to answer. A tap on the splash screen meanwhile does not stop the automatic
// login.
TEST_F(ScreensTest, WhoTouchesThePictureOfTheStartIsLoggedInAllTheSame) {
  struct OpenSafe : KeyStore {
    void read(const QString&, std::function<void(Answer, const QByteArray&)> done) override {
      // Answers after 200 milliseconds, which is well within the second after which the form would
      // appear.
      callLater(200, [done] { done(FOUND, QByteArray(32, 'k')); });
    }
    void write(const QString&, const QByteArray&, std::function<void(bool)> done) override { done(true); }
  };
  EncodeClass::setKeyStore(std::make_shared<OpenSafe>());
  EncodeClass::whenReady([] {});
  // Lets the first store answer, so that the key is there when remember() encrypts the password.
  Clock::instance().advance(200);
  remember("fangchan", "velmora123", BaseIdentityChooseType::HOUSE);
  UserinfoProxy::getInstance().updateHasLoginView("fangchan", false);

  EncodeClass::setKeyStore(std::make_shared<OpenSafe>());
  ViewNavigator::instance().popAllView();
  // Sends the event directly, because form() would move the clock by a whole second and so past
  // the answer.
  tell(IMEvent::SHOW_LOGIN_VIEW);
  // The tap falls at 100 milliseconds, halfway through the wait for the key. The next step reaches
  // 200, when the answer arrives and the automatic login must start.
  Clock::instance().advance(100);
  app->stage()->tap({10, 10});
  Clock::instance().advance(100);
  EXPECT_FALSE(screen<LoginView>());
  EXPECT_TRUE(within(10, [&] { return ready(); }));
}

TEST_F(ScreensTest, TheGuideIsShownOnce) {
  const auto guide = screen<GuideView>();
  ASSERT_TRUE(guide);
  Stage& stage = *app->stage();
  const QPointF middle(stage.width() / 2, stage.height() / 2);
  const auto swipe = [&](double by, double down = 0) {
    stage.touchDown(middle);
    stage.touchMove(middle + QPointF(by, down));
    stage.touchUp(middle + QPointF(by, down));
  };
  // Swipes back on the first page, then forward, then forward again at once, which is ignored, and then taps to go on.
  std::vector<int> pages;
  swipe(200);
  pages.push_back(guide->index());
  // Gives the page change time to finish. The second swipe forward below comes without such a
  // pause, and must therefore leave the index at 1.
  Clock::instance().advance(700);
  swipe(-200);
  pages.push_back(guide->index());
  swipe(-200);
  pages.push_back(guide->index());
  Clock::instance().advance(700);
  stage.tap(middle);
  pages.push_back(guide->index());
  EXPECT_THAT(pages, ElementsAre(0, 1, 1, 2));
  // A vertical swipe changes no page, however short it is.
  for (const double down : {-300, -45, 45, 300}) {
    Clock::instance().advance(700);
    swipe(0, down);
    // A tap would lead to the next page, so a short vertical movement that was mistaken for a tap
    // would show here as index 3.
    EXPECT_EQ(guide->index(), 2) << down;
  }
  Clock::instance().advance(700);
  // Leads from page 2 to the last page. There, swiping on must do nothing, while the tap after the
  // loop opens the login form.
  stage.tap(middle);
  for (const double by : {-300, -45}) {
    Clock::instance().advance(700);
    swipe(by);
    EXPECT_FALSE(screen<LoginView>()) << "there is no page behind the last one";
  }
  stage.tap(middle);
  EXPECT_TRUE(screen<LoginView>());

  // The guide has been seen by now, so even a direct request must not open it again.
  tell(IMEvent::SHOW_GUIDE_VIEW);
  EXPECT_FALSE(screen<GuideView>());
}

TEST_F(ScreensTest, TheLoginButtonIsInSightHoweverLowTheWindow) {
  const auto view = form();
  ASSERT_TRUE(view);
  for (int height = 2 * Settings::LEAST_WINDOW.height(); height < 1100; height += 20) {
    app->stage()->setSize(720, height);
    Clock::instance().advance(100);
    // Converts the button's lower edge to stage coordinates. The edge may touch the bottom of the
    // window, but not lie below it.
    EXPECT_LE(view->loginButton->toStage({0, view->loginButton->height()}).y(), height);
  }
}

TEST_F(ScreensTest, LogsInFromTheForm) {
  const auto view = form();
  ASSERT_TRUE(view);
  EXPECT_TRUE(view->savePassword->selected());
  // Removes old alerts first, so the returned text belongs to this click. It is empty if the form
  // had nothing to complain about.
  const auto press = [&] {
    PopUpManager::getInstance().cleanPool();
    click(*view->loginButton);
    return alertText();
  };
  // The form reports one gap at a time, in the order account, password, trade. The test fills them
  // in that order and sees the next complaint each time.
  EXPECT_EQ(press(), "请输入账号");
  // The form can be filled in by the keyboard alone, except for the trade, which is chosen from a list.
  Stage& stage = *app->stage();
  PopUpManager::getInstance().cleanPool();
  const auto type = [&](const QString& text) {
    // Moves on to the next field before typing: without a focus this is the account, and from the
    // account it is the password. The cast below relies on the success of this step.
    EXPECT_TRUE(TextField::moveFocus(stage, true));
    static_cast<TextField*>(stage.focus())->insertText(text);
  };
  type("fangchan");
  EXPECT_EQ(press(), "请输入密码");
  PopUpManager::getInstance().cleanPool();
  // Puts the focus back on the account, so that type() reaches the password field next.
  view->accountInput->setFocus();
  type("wrong");
  EXPECT_EQ(press(), "请选择行业身份");
  PopUpManager::getInstance().cleanPool();
  click(*view->chooseIndustry->parent());
  EXPECT_EQ(offered().size(), 6);
  choose("我是房产经纪人");
  EXPECT_EQ(view->chooseIndustry->text(), "我是房产经纪人");

  // The form is complete, so there is no alert yet; the refusal comes later from the server. Until
  // then the form is locked, and moveFocus() finds no field to go to.
  EXPECT_EQ(press(), "");
  EXPECT_TRUE(view->loggingIn());
  EXPECT_EQ(view->loginButton->text(), "正在登录中…");
  EXPECT_FALSE(TextField::moveFocus(stage, true));
  ASSERT_TRUE(waitFor([&] { return !alertText().isEmpty(); }));
  EXPECT_EQ(alertText(), Config::PASSWORLD_ERROR_TEXT);
  EXPECT_FALSE(view->loggingIn());

  view->passwordInput->setText("velmora123");
  // The return key in the password field must do the same as the login button.
  view->passwordInput->textField->pressKey(Qt::Key_Return);
  PopUpManager::getInstance().cleanPool();
  ASSERT_TRUE(waitFor([&] { return ready(); }));
  EXPECT_FALSE(screen<LoginView>());

  // The next start logs in without the form, unless the merchant has logged out.
  ViewNavigator::instance().popAllView();
  tell(IMEvent::SHOW_LOGIN_VIEW);
  EXPECT_TRUE(screen<AutoLoginView>());
  ASSERT_TRUE(waitFor([&] {
    // Moves the clock in small steps between the checks, so that the automatic login can proceed
    // while the test waits.
    Clock::instance().advance(16);
    return ready();
  }));
  // After logging out, the merchant gets the form instead of another automatic login, but his
  // password is still remembered.
  tell(IMEvent::CHANGE_USER);
  ASSERT_TRUE(screen<LoginView>());
  EXPECT_EQ(screen<LoginView>()->passwordInput->text(), "velmora123");
}

TEST_F(ScreensTest, RemembersAnAccountThatTheServerSpellsOtherwise) {
  server.get<localserver::People>().find(DEALER)->profile[QueryFields::USER_FIELD_USER_NAME] = "ERSHOUCHE";
  // Saves the account in small letters and without a trade, so the trade expected below can only
  // come from the login.
  remember("ershouche", "velmora123", BaseIdentityChooseType::DEFAULT);
  const auto remembered = [] {
    QStringList all;
    // Adds three strings for each row. If the app stored the server's spelling as a second
    // account, there would be six, and ElementsAre would fail.
    for (const UserinfoRow& row : UserinfoProxy::getInstance().check_userinfo())
      all << row.account << row.hasLoginView << row.industryId;
    return all;
  };
  const QString trade = QString::number(BaseIdentityChooseType::CAR);
  ASSERT_TRUE(logIn("ershouche", BaseIdentityChooseType::CAR));
  ASSERT_EQ(user->account, "ERSHOUCHE");
  EXPECT_THAT(remembered(), ElementsAre("ershouche", "0", trade));
  tell(IMEvent::CHANGE_USER);
  // The "1" makes the next start show the form. Logging out must set it in the row with the small
  // letters, although the user's account is now spelled in capitals.
  EXPECT_THAT(remembered(), ElementsAre("ershouche", "1", trade)) << "the next start would drive the other phone out";
}

// The merchant has logged in with a mobile number, and the server has given the account another name since.
TEST_F(ScreensTest, WhoHasLoggedOutIsNotLoggedInByTheNextStartWhateverHisNameIs) {
  localserver::Person& dealer = *server.get<localserver::People>().find(DEALER);
  dealer.account = "13900001111";
  remember(dealer.account, "velmora123", BaseIdentityChooseType::DEFAULT);
  ASSERT_TRUE(logIn(dealer.account, BaseIdentityChooseType::CAR));
  // The reconnecting app logs in with the name in user->account, so the local server must know the
  // dealer by that name from here on.
  dealer.account = user->account;
  // The new name takes effect when the profile is loaded again, which is why the test cuts the
  // line and waits.
  dealer.profile[QueryFields::USER_FIELD_USER_NAME] = "laowang";
  ASSERT_TRUE(losesLine());
  ASSERT_TRUE(within(30, [&] { return user->account == "laowang"; }));
  tell(IMEvent::CHANGE_USER);
  // The row was saved with the mobile number. Logging out must find it all the same, although the
  // user's account is called "laowang" by now.
  EXPECT_EQ(UserinfoProxy::getInstance().check_userinfo().front().hasLoginView, "1");
  // Ignore complaints about the account's name. After a login with the mobile number, the app uses the user name that
  // the server has sent, but the local server accepts only one of the two.
  server.calls.complaints.clear();
}

TEST_F(ScreensTest, ARefusedAutomaticLoginLeadsToTheForm) {
  // The stored password is not the one that the server knows, as if it had been changed on another
  // device.
  remember("fangchan", "changed", BaseIdentityChooseType::HOUSE);
  UserinfoProxy::getInstance().updateHasLoginView("fangchan", false);
  tell(IMEvent::SHOW_LOGIN_VIEW);
  EXPECT_TRUE(screen<AutoLoginView>());
  ASSERT_TRUE(within(5, [&] { return !alertText().isEmpty(); }));
  ASSERT_TRUE(screen<LoginView>());
  // The form must be ready for a new attempt, not still locked by the login that was refused.
  EXPECT_FALSE(screen<LoginView>()->loggingIn());
  EXPECT_EQ(screen<LoginView>()->accountInput->text(), "fangchan");
}

// If the server accepts connections but does not answer, the app opens the login form with the merchant's account. Once
// the server answers, the app logs in by itself, and the side menu shows the merchant as online.
TEST_F(ScreensTest, GoesBackToTheFormAndOnByItself) {
  const auto view = form();
  view->accountInput->setText("ershouche");
  view->passwordInput->setText("velmora123");
  view->chooseTrade(BaseIdentityChooseType::CAR);
  click(*view->loginButton);
  ASSERT_TRUE(waitFor([&] { return ready(); }));
  im.gone();
  ASSERT_TRUE(waitFor([&] { return user->status == UserInfo::OFFLINE; }));
  EXPECT_FALSE(MainVerticalTab::getInstance()->isOnline);
  // Leaves a question open while the connection is lost. It must be gone when the login form takes
  // over, as the empty alertText() below shows.
  const auto open = std::make_shared<AlertView>();
  open->setAlertText("确定要删除这条信息吗？");
  open->show();
  // From now on the server accepts connections again but gives no answers, so the login cannot
  // succeed and the app has to fall back to the form.
  im.temper.silent = true;
  ASSERT_TRUE(im.listen());
  ASSERT_TRUE(within(120, [&] { return screen<LoginView>() != nullptr; }));
  EXPECT_EQ(screen<LoginView>()->accountInput->text(), "ershouche");
  EXPECT_EQ(screen<LoginView>()->chooseIndustry->text(), "我卖二手车");
  EXPECT_EQ(alertText(), "");
  im.temper.silent = false;
  // Nobody clicks the button here: the app must have kept trying behind the form.
  ASSERT_TRUE(within(60, [&] { return ready(); }));
  EXPECT_TRUE(MainVerticalTab::getInstance()->isOnline);
}

TEST_F(ScreensTest, AnotherTradeBringsItsTabsAtOnce) {
  remember("ershouche", "velmora123", BaseIdentityChooseType::HOUSE);
  UserinfoProxy::getInstance().updateHasLoginView("ershouche", false);
  tell(IMEvent::SHOW_LOGIN_VIEW);
  // The second change of the trade comes in the middle of the login that the first one has started.
  for (const int trade : {BaseIdentityChooseType::OTHER, BaseIdentityChooseType::CAR}) {
    Clock::instance().advance(100);
    // The trade is stored before the event is sent, because the event does not carry it.
    UserinfoProxy::getInstance().updateChooseIndustry("ershouche", trade);
    tell(IMEvent::CHANGE_INDUSTRY_AND_LOGIN);
    EXPECT_TRUE(screen<AutoLoginView>());
  }
  ASSERT_TRUE(within(10, [&] { return ready(); }));
  // The stored trade went from HOUSE to OTHER to CAR. The tabs must be those of the last one,
  // whichever login finishes first.
  EXPECT_TRUE(screen<MainInterface>()->tabs->viewXML().contains("CarWorkbench"));
  EXPECT_EQ(alerts(), 0);
}

TEST_F(ScreensTest, ATapThatStartedTheAppSelectsItsTab) {
  // This comes before the login, so the app has to keep the request until there is a tab to
  // select.
  Invocation::tell({R"({"from":"mipush","messageType":"msg"})"});
  // The app selects the tab when the contacts are loaded and the main screen is complete. Here the contacts are loaded
  // first.
  ASSERT_TRUE(logIn("jiaju", BaseIdentityChooseType::OTHER));
  Clock::instance().advance(1000);
  // For the trade OTHER the tabs are desk, messages, clients and settings, so index 1 is the
  // message tab.
  EXPECT_EQ(screen<MainInterface>()->tabs->index(), 1);
}

TEST_F(ScreensTest, OffersTheAccountsUsedLast) {
  // Together with the guest there are seven accounts. The sheet offers the five used last, so
  // "shop1" and "shop2" are missing from it.
  for (int i = 1; i <= 6; ++i) remember(QString("shop%1").arg(i), "secret", BaseIdentityChooseType::CAR);
  remember("guest", "", BaseIdentityChooseType::DEFAULT);
  const auto view = form();
  ASSERT_TRUE(view);
  EXPECT_EQ(view->accountInput->text(), "guest");
  click(*view->selectUserIcon);
  EXPECT_EQ(offered(), QStringList({"取消", "guest", "shop6", "shop5", "shop4", "shop3"}));
  choose("shop5");
  EXPECT_EQ(alerts(), 0);
  EXPECT_EQ(view->passwordInput->text(), "secret");
  EXPECT_EQ(view->chooseIndustry->text(), "我卖二手车");
  click(*view->selectUserIcon);
  choose("guest");
  // The tick stays set, although the guest's account was saved without a password to remember.
  // Password and trade must be empty and not those of "shop5", which was chosen before.
  EXPECT_TRUE(view->savePassword->selected());
  EXPECT_EQ(view->passwordInput->text() + view->chooseIndustry->text(), "");
  click(*view->selectUserIcon);
  choose("shop5");
  // One more character makes it a different account, so the password that was filled in for
  // "shop5" must disappear.
  view->accountInput->textField->insertText("2");
  EXPECT_EQ(view->passwordInput->text(), "");
}

TEST_F(ScreensTest, GivesEachMerchantHisTabs) {
  // The first five columns are input and expected chat index, the last two are the class of the
  // first tab and the names of all tabs. Neighbouring rows of a trade differ in one value, which
  // shows what decides: the membership for HOUSE, the version for CAR, the recruiter type for ZP.
  // A chat index of -1 means that there is no such tab, even if the first one is named "message".
  constexpr struct {
    int trade, membership;
    const char* carVersion;
    int recruiter, chats;
    const char *first, *tabs;
  } merchants[] = {
      {BaseIdentityChooseType::HOUSE, 3, "2.1", -1, 1, "HouseDeskView", "deskView message clientView setting"},
      {BaseIdentityChooseType::HOUSE, 5, "2.1", -1, 1, "BaseDeskView", "deskView message clientView setting"},
      {BaseIdentityChooseType::CAR, 5, "2.0", -1, 2, "CarWorkbench", "deskView shouche message setting"},
      {BaseIdentityChooseType::CAR, 5, "1.0", -1, 2, "BaseDeskView", "deskView shouche message setting"},
      {BaseIdentityChooseType::ZP, -99, "2.1", 0, -1, "ZPMessageView", "message zpManagerView setting"},
      {BaseIdentityChooseType::ZP, -99, "2.1", -1, 1, "BaseDeskView", "deskView message clientView setting"},
      {BaseIdentityChooseType::SHENGHUO, 1, "2.1", -1, -1, "Deskview", "message shManagerView setting"},
      {BaseIdentityChooseType::OTHER, 3, "2.1", -1, 1, "BaseDeskView", "deskView message clientView setting"},
  };
  for (const auto& merchant : merchants) {
    // These values must be in place before showMain(), since the tabs are chosen from them when
    // the screen is built.
    WorkBenchData::getInstance().vipType = merchant.membership;
    CarWorkbenchData::getInstance().vipVervsion = merchant.carVersion;
    bean<ZPUserInfo>("zpUserInfo")->userType = merchant.recruiter;
    const auto view = showMain(merchant.trade);
    ASSERT_TRUE(view);
    EXPECT_EQ(view->tabs->index(), 0);
    EXPECT_EQ(Config::msgTabIndex, merchant.chats);
    QStringList names, classes;
    static const QRegularExpression tab("name=\"(\\w+)\" clazz=\"(\\w+)\"");
    // The matches come in the order of the XML, so the first class belongs to the leftmost tab.
    for (const auto& match : tab.globalMatch(view->tabs->viewXML())) {
      names.append(match.captured(1));
      classes.append(match.captured(2));
    }
    EXPECT_EQ(names.join(' '), merchant.tabs);
    EXPECT_EQ(classes.first(), merchant.first);
    // Opening a tab throws an Error if no module has registered the tab's class.
    for (int i = 1; i < names.size(); ++i) view->tabs->setIndex(i);
  }
  // The data is a singleton, so the version "1.0" or "2.0" would otherwise reach later tests.
  CarWorkbenchData::getInstance().vipVervsion = "2.1";
}

TEST_F(ScreensTest, OtherModulesUseTheTabs) {
  tell(IMEvent::SET_MAININTERFACE_TAB_INDEX, QString("setting"));  // ignored: there is no main screen yet
  const auto view = showMain(BaseIdentityChooseType::OTHER);
  // Returns the index after the event. For a name that leads to no tab, this is the index of the
  // call before.
  const auto tabAfter = [&](const QString& name, std::optional<int> subTab = {}) {
    tell(IMEvent::SET_MAININTERFACE_TAB_INDEX, name, subTab);
    return view->tabs->index();
  };
  // Other modules use names that differ from those of the tabs: this one stands for the messages,
  // the next for the settings.
  EXPECT_EQ(tabAfter("contactBoostTab"), 1);
  EXPECT_EQ(tabAfter("systemSettingTab"), 3);
  // This trade has no such tab, so the settings stay selected.
  EXPECT_EQ(tabAfter("shouche"), 3);
  Ears::heard.clear();
  // With this sub-tab, the event leads to a list of its own, and the selected tab does not change.
  // Without a sub-tab, the call further down selects the client tab and passes on 0.
  EXPECT_EQ(tabAfter("myClientTab", 2), 3);
  EXPECT_THAT(Ears::heard, ElementsAre("show_fangKeZuJi_list_view"));
  Clock::instance().advance(1000);
  ViewNavigator::instance().popView();
  Clock::instance().advance(1000);
  Ears::heard.clear();
  EXPECT_EQ(tabAfter("myClientTab"), 2);
  EXPECT_THAT(Ears::heard, ElementsAre("show_my_client_tab 0"));

  const auto state = [&] {
    std::pair<bool, int> told;
    // The answer comes through a callback during tell(). Without an answer the result would stay
    // (false, 0), which differs from both expected results.
    tell(IMEvent::QUERT_MAININTERFACE_STATE, std::function<void(bool, int)>([&](bool inFront, int tab) {
           told = {inFront, tab};
         }));
    return told;
  };
  EXPECT_EQ(state(), std::pair(true, 2));
  tell(IMEvent::SHOW_TIAOKUAN_VIEW);
  tell(IMEvent::SHOW_TIAOKUAN_VIEW);
  Clock::instance().advance(1000);
  // The second event must not open the terms again: there is the main screen and one window above
  // it.
  EXPECT_EQ(ViewNavigator::instance().numViews(), 2);
  EXPECT_EQ(state(), std::pair(false, -1));
  screen<TiaoKuanWindow>()->headerBar->returnBtnClickHandler(*std::make_unique<EventObject>(""));
  // Cleared after the click on the back button, so that the list shows what is announced once the
  // terms have closed: the main screen is in front again, with tab 2.
  Ears::heard.clear();
  Clock::instance().advance(1000);
  EXPECT_FALSE(screen<TiaoKuanWindow>());
  EXPECT_THAT(Ears::heard, ElementsAre("maininterface_active 2"));
}

TEST_F(ScreensTest, MarksTheMessageTabWhileSomethingIsUnread) {
  const auto view = showMain(BaseIdentityChooseType::OTHER);
  const auto marked = [&] {
    // Picks the second item of the tab bar, which is the message tab for this trade.
    const auto* const item = dynamic_cast<const TarvikTabItem*>(view->tabs->childAt(1)->childAt(1).get());
    return item && item->showFlag();
  };
  UnReadNews& news = UnReadNews::getInstance();
  const auto group = std::make_shared<Friend>(), contact = std::make_shared<Friend>();
  // Group and contact share the id 7, so reading the contact also resets the group that teamMap
  // finds under this id.
  group->tid = contact->tid = 7;
  group->msgNum = 2;
  contact->msgNum = 3;
  user->teamData.append(group);
  user->teamMap[7] = user->teamData.count() - 1;
  user->friendData.append(contact);
  user->friendMap[contact->uid] = 0;
  // The mark follows the total in UnReadNews, not the numbers of the single contacts. That total
  // is still zero here.
  EXPECT_FALSE(marked());
  news.msgNewsNum = 4;
  EXPECT_TRUE(marked());
  // The first event takes the contact's 3 from the total of 4. The second must take nothing more,
  // and the group's 2 are reset without being subtracted, so 1 remains.
  for (int i = 0; i < 2; ++i) tell(IMEvent::READ_MESSAGE, contact);
  EXPECT_EQ(news.msgNewsNum, 1);
  EXPECT_EQ(group->msgNum, 0);
  EXPECT_TRUE(marked());
  // The contact now has more unread messages than the total of 1. The total must stop at 0 instead
  // of becoming -4.
  contact->msgNum = 5;
  tell(IMEvent::READ_MESSAGE, contact);
  EXPECT_EQ(news.msgNewsNum, 0);
  EXPECT_FALSE(marked());
}

TEST_F(ScreensTest, KeepsTheQuickRepliesOfTheMerchant) {
  SQLManager& sql = *bean<SQLManager>("sqlManager");
  sql.initSQLDB(demo::RECRUITER.uid);
  // Stores the merchant's own text before the main screen opens. It must still be there
  // afterwards, beside two replies that the test has not written.
  sql.fastreply_update(3, "门店地址在浦东南路");
  bean<ZPUserInfo>("zpUserInfo")->userType = ZPUserType::ZPUserNormal;
  showMain(BaseIdentityChooseType::ZP);
  QStringList replies;
  for (const auto& row : sql.fastreply_get()) replies.append(row.content);
  EXPECT_EQ(replies, QStringList({"感谢您关注我发布的招聘信息", "门店地址在浦东南路", "您希望了解什么？"}));
}

TEST_F(ScreensTest, TheGeneralDeskShowsWhatHappenedAndLeadsOn) {
  // Set before the login, because the app loads the figure of the desk after it.
  server.get<localserver::People>().find(DEALER)->counts.set_remind_count(11);
  ASSERT_TRUE(logIn("ershouche", BaseIdentityChooseType::HOUSE));
  Clock::instance().advance(100);
  const auto desk = std::dynamic_pointer_cast<BaseDeskView>(screen<MainInterface>()->tabs->getViewWithName("deskView"));
  // The cast gives null if the merchant gets a desk of another class, and the rest of the test
  // would make no sense.
  ASSERT_TRUE(desk);
  EXPECT_TRUE(within(5, [&] { return UnReadNews::getInstance().baseDeskPrintNum > 0; }));
  // The figures count up to their values, so the test lets this finish before it compares them.
  Clock::instance().advance(1000);
  // Takes the expected visits from the local server's own data instead of a fixed number.
  const auto dealer = server.get<localserver::Posts>().yesterdayOf(*server.get<localserver::People>().find(DEALER));
  EXPECT_TRUE(desk->isOnline());
  EXPECT_EQ(desk->yesterdayVisit(), int(dealer.yesterday_visit_count()));
  EXPECT_EQ(desk->fangKeCount(), UnReadNews::getInstance().baseDeskPrintNum);
  EXPECT_EQ(desk->optionGroup->numChildren(), 3);

  const auto heardAfter = [&](Element& element) {
    Ears::heard.clear();
    click(element);
    return Ears::heard;
  };
  EXPECT_THAT(heardAfter(*desk->pvLabel), Contains("show_fangKeZuJi_list_view"));
  EXPECT_THAT(heardAfter(*desk->publishBtn), ElementsAre("enterPublicActionTypeView"));
  EXPECT_THAT(heardAfter(*desk->optionGroup->childAt(0)), ElementsAre("show_broker_registration_event"));
  EXPECT_THAT(heardAfter(*desk->optionGroup->childAt(1)), ElementsAre("show_post_list_view"));
  // This option tells the other modules nothing. It opens a group of tools, and the tool clicked
  // there sends the event.
  click(*desk->optionGroup->childAt(2));
  auto* const tools = find<CommonToolsGroupCom>(*app->stage());
  ASSERT_TRUE(tools);
  EXPECT_THAT(heardAfter(*tools->childAt(0)->childAt(1)), ElementsAre("enter_taxcalculator_view"));
  EXPECT_EQ(alerts(), 0);

  user->setIsOffline(true);
  // Without a connection, the button must report the failure and send no event.
  EXPECT_THAT(heardAfter(*desk->publishBtn), ElementsAre());
  EXPECT_EQ(alertText(), Config::SERVER_FAIL_TEXT);
  tell(IMEvent::USER_STATUS_CHANGE, int(UserInfo::OFFLINE));
  EXPECT_FALSE(desk->isOnline());
}

TEST_F(ScreensTest, ThePulledDeskCountsUpToItsFigures) {
  UnReadNews& news = UnReadNews::getInstance();
  // The singleton may still hold the figure of an earlier test.
  news.baseDeskPrintNum = 0;
  const auto view = showMain(BaseIdentityChooseType::CAR);
  const auto desk = std::dynamic_pointer_cast<BaseDeskView>(view->tabs->getViewWithName("deskView"));
  ASSERT_TRUE(desk);
  // A car dealer gets one option more than the merchant with the trade HOUSE in the test above.
  EXPECT_EQ(desk->optionGroup->numChildren(), 4);
  desk->setYesterday(3, 286);
  news.baseDeskPrintNum = 150;
  Clock::instance().advance(600);
  EXPECT_EQ(desk->yesterdayVisit(), 286);
  EXPECT_EQ(desk->fangKeCount(), 150);

  const QPointF at = desk->operateScroller->toStage({50, 20});
  const auto pull = [&] {
    Stage& stage = *app->stage();
    stage.touchDown(at);
    // The clock stands still during these ten moves, so the values read next are those at which
    // the counting starts.
    for (int y = 20; y <= 200; y += 20) stage.touchMove(at + QPointF(0, y));
    const std::pair shown(desk->yesterdayVisit(), desk->fangKeCount());
    Clock::instance().advance(600);
    EXPECT_EQ(desk->yesterdayVisit(), 286);
    EXPECT_EQ(desk->fangKeCount(), 150);
    stage.touchUp(at + QPointF(0, 200));
    // Lets the list slide back, so that the next pull starts from the same position.
    Clock::instance().advance(1000);
    return shown;
  };
  // The first pull counts the visits from 0, the second from 281, which is five short of 286. The
  // other figure starts at 94 both times, 56 short of 150. After 600 milliseconds both have
  // arrived.
  EXPECT_EQ(pull(), std::pair(0, 94));
  EXPECT_EQ(pull(), std::pair(281, 94));
}

TEST_F(ScreensTest, TheCheckInRowWordsTheStreak) {
  BrokerRegistrationManager& manager = BrokerRegistrationManager::getInstance();
  const auto state = std::make_shared<GetStateResp>();
  state->sign_day_count = 5;
  state->visit_count = 12;
  manager.setBrokerStateData(state);
  // The text is built from the answer: the streak of 5 and the 12 visits are set in colour within
  // the sentence.
  EXPECT_EQ(manager.brokerStateDeskText.value(),
            "连续签到<font color='#0FB3EA'>5</font>天，客户浏览<font color='#0FB3EA'>12</font>次");
  EXPECT_TRUE(manager.brokerStateFlag);
  // The manager is a singleton and outlives the session. Forgetting the user must therefore remove
  // the figures, or the next merchant would see the streak of the one before. The text goes back
  // to the general invitation.
  bean<SessionCloser>("sessionCloser")->forgetUser();
  EXPECT_EQ(manager.brokerStateDeskText.value(), "连续签到，上户更快！");
  EXPECT_FALSE(manager.brokerStateData());
}

}  // namespace
