#include "shell/login/LoginController.h"

#include "shell/ShellEvents.h"
#include "shell/login/AutoLoginView.h"
#include "shell/session/MainScreen.h"
#include "sql/EncodeClass.h"
#include "sql/proxy/UserinfoProxy.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/UserActivity.h"

namespace velmora {
namespace {

// How long to wait for the key store before the login form is shown. An unlocked one answers in a tenth of this time.
constexpr qint64 OPEN_SAFE_MS = 1000;

bool onIOS() {
  return PlatformManager::instance().platformType() == PlatformConstant::TYPE_IOS;
}

}  // namespace

void LoginController::showLoginView(const std::optional<QString>&) {
  notificationManager->startNotification();
  waits_ = [] { return true; };
  EncodeClass::whenReady(bound([this] { safeAnswered(); }));
  if (!EncodeClass::isAsking()) return;
  // Wait for the key store before showing the form: with its key, the app can read the stored password and log in
  // automatically. If it has not answered after OPEN_SAFE_MS, the user probably has to unlock it: show the form
  // meanwhile.
  formWait_.start(OPEN_SAFE_MS, [this] {
    readAccounts();
    showUnautoLoginView();
    waits_ = makeIdleCheck();
  });
}

void LoginController::readAccounts() {
  userLoginPanelDataList = sqlManager->userinfo_get();
  lastLoginUserInfo =
      userLoginPanelDataList.empty() ? std::make_shared<UserLoginPanelData>() : userLoginPanelDataList.front();
}

void LoginController::safeAnswered() {
  formWait_.stop();
  if (!waits_()) {
    userLoginPanelDataList = sqlManager->userinfo_get();
    return completeForm();
  }
  readAccounts();
  const UserLoginPanelData& last = *lastLoginUserInfo;
  const bool automatic = !last.hasLoginView && last.isRememberPassword && !last.password.value().isEmpty();
  automatic ? showAutoLoginView() : showUnautoLoginView();
  completeForm();
}

void LoginController::showAutoLoginView() {
  if (navigator().getViewByClass<AutoLoginView>()) return;
  navigator().popAllView();
  const auto view = std::make_shared<AutoLoginView>();
  view->addEventListener(Element::CREATION_COMPLETE, listener(this, &LoginController::onAutoLogin));
  navigator().pushView(view, MotionType::NONE);
  view->setCanShowMainMenu(false);
}

void LoginController::onAutoLogin(EventObject&) {
  // No login starts if the account's password or trade is missing: the merchant has to enter it in the form.
  if (!loginManager->startLogin(lastLoginUserInfo)) showUnautoLoginView();
}

void LoginController::showUnautoLoginView() {
  if (form()) return;
  // Close all screens, unless a merchant was logged in: their screens stay below the form for the next login.
  if (!navigator().getViewByClass<MainScreen>()) navigator().popAllView();
  const auto view = std::make_shared<LoginView>();
  view->setOptionData(UserinfoProxy::getInstance().getIndustryData());
  if (!EncodeClass::hasKey() && !EncodeClass::isAsking()) view->forbidRemembering();
  fill(*view, *lastLoginUserInfo);
  view->loginButton->addEventListener(TouchEvent::CLICK, listener(this, &LoginController::onLogin));
  view->passwordInput->addEventListener(TextField::ENTER, listener(this, &LoginController::onLogin));
  view->selectUserIcon->addEventListener(TouchEvent::CLICK, listener(this, &LoginController::onSelectUser));
  view->accountInput->addEventListener(EventObject::CHANGE, listener(this, &LoginController::onAccountEdit));
  view->savePassword->addEventListener(EventObject::CHANGE, listener(this, &LoginController::onRemember));
  navigator().pushView(view, MotionType::SLIDE_TO_LEFT);
  view->setCanShowMainMenu(false);
}

void LoginController::fill(LoginView& view, const UserLoginPanelData& account) {
  view.accountInput->setText(account.account);
  view.passwordInput->setText(account.isRememberPassword ? account.password.value() : QString());
  said_.reset();
  view.setRemembering(account.isRememberPassword);
  view.chooseTrade(account.industryId);
}

// Completes the form when the key store has answered: fills in the stored password, or disables the box for remembering
// it. Text that the merchant has typed stays.
void LoginController::completeForm() {
  const auto view = form();
  if (!view) return;
  if (!EncodeClass::hasKey()) return view->forbidRemembering();
  const Account known = typedAccount(*view);
  if (!known || !known->isRememberPassword || !view->passwordInput->text().isEmpty()) return;
  view->passwordInput->setText(known->password);
  // Select the filled-in password, so that typing another one replaces it.
  if (view->passwordInput->textField->focused()) view->passwordInput->textField->selectAll();
}

void LoginController::loginFail() {
  if (const auto view = form())
    view->setLoggingIn(false);
  else
    showUnautoLoginView();
}

void LoginController::backToLoginView() {
  // Close the pop-ups of the open screens, which would lie above the form. If the form is open already, the pop-ups
  // belong to it, and stay.
  if (!form()) PopUpManager::getInstance().cleanPool();
  showUnautoLoginView();
  form()->setLoggingIn(false);
}

void LoginController::removeLoginWindow() {
  if (const auto view = form(); view && navigator().numViews() > 1) navigator().removeView(*view);
  if (onIOS()) PlatformManager::instance().systemManager().closeAlert();
}

// Handlers of the login form

void LoginController::onAccountEdit(EventObject&) {
  const auto view = form();
  if (!view) return;
  view->passwordInput->setText({});
  if (const Account known = typedAccount(*view); known && !said_) view->setRemembering(known->isRememberPassword);
}

void LoginController::onRemember(EventObject&) {
  if (const auto view = form()) said_ = view->savePassword->selected();
}

LoginController::Account LoginController::typedAccount(const LoginView& view) const {
  const auto known = std::ranges::find_if(
      userLoginPanelDataList, [&](const Account& one) { return one->account.value() == view.accountInput->text(); });
  return known == userLoginPanelDataList.end() ? nullptr : *known;
}

// Whether the merchant wants the password to be remembered. If the box is disabled, returns what they chose earlier in
// this form, or else at the account's last login. Returns true if they never chose.
bool LoginController::remembers(const LoginView& view) const {
  if (!view.savePassword->disable()) return view.savePassword->selected();
  const Account known = typedAccount(view);
  return said_.value_or(!known || known->isRememberPassword);
}

void LoginController::onSelectUser(EventObject&) {
  const auto view = form();
  if (!view || userLoginPanelDataList.empty()) return;
  view->clearFocus();
  std::vector<std::pair<int, QString>> accounts;
  for (const Account& account : userLoginPanelDataList)
    if (accounts.size() < OFFERED_ACCOUNTS) accounts.emplace_back(int(accounts.size()), account->account);
  const auto sheet = std::make_shared<OptionalButtonsComponent>();
  sheet->offer(accounts, bound([this](int index) {
                 const auto view = form();
                 if (!view) return;
                 fill(*view, *userLoginPanelDataList.at(size_t(index)));
                 view->setRemembering(true);
               }));
  sheet->show();
}

void LoginController::onLogin(EventObject&) {
  const auto view = form();
  if (!view || view->loggingIn()) return;
  view->clearFocus();
  const QString missing = view->accountInput->text().isEmpty()     ? "请输入账号"
                          : view->passwordInput->text().isEmpty()  ? "请输入密码"
                          : view->chooseIndustry->text().isEmpty() ? "请选择行业身份"
                                                                   : "";
  if (missing.isEmpty())
    return broadcast(IMEvent::CHECK_NETWORK,
                     std::function<void(bool)>(bound([this](bool available) { login(available); })));
  AlertView::say(missing, "关闭");
}

void LoginController::login(bool networkAvailable) {
  const auto view = form();
  if (!view || !networkAvailable) return;
  const auto account = std::make_shared<UserLoginPanelData>();
  account->account = view->accountInput->text();
  account->password = view->passwordInput->text();
  account->isRememberPassword = remembers(*view);
  account->industryId = view->tempID;
  if (account->isRememberPassword || !onIOS() || typedAccount(*view)) sqlManager->userinfo_save(*account);
  userLoginPanelDataList = sqlManager->userinfo_get();
  lastLoginUserInfo = account;
  view->setLoggingIn(true);
  if (!loginManager->startLogin(account)) view->setLoggingIn(false);
}

}  // namespace velmora
