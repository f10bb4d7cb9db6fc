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

constexpr qint64 OPEN_SAFE_MS = 1000;  // it takes a tenth of that

bool onIOS() {
  return PlatformManager::instance().platformType() == PlatformConstant::TYPE_IOS;
}

}  // namespace

void LoginController::showLoginView(const std::optional<QString>&) {
  notificationManager->startNotification();
  waits_ = [] { return true; };
  EncodeClass::whenReady(bound([this] { safeAnswered(); }));
  if (!EncodeClass::isAsking()) return;
  // Somebody may have to unlock the safe: the form is there meanwhile. One that is open answers before that.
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
  // Without its password or trade the account has to be completed by hand.
  if (!loginManager->startLogin(lastLoginUserInfo)) showUnautoLoginView();
}

void LoginController::showUnautoLoginView() {
  if (form()) return;
  // Those of a merchant who was logged in stay below, until he is back.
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

// What the safe has told late. What he has typed stays.
void LoginController::completeForm() {
  const auto view = form();
  if (!view) return;
  if (!EncodeClass::hasKey()) return view->forbidRemembering();
  const Account known = typedAccount(*view);
  if (!known || !known->isRememberPassword || !view->passwordInput->text().isEmpty()) return;
  view->passwordInput->setText(known->password);
  // He may be about to type it: then his takes its place.
  if (view->passwordInput->textField->focused()) view->passwordInput->textField->selectAll();
}

void LoginController::loginFail() {
  if (const auto view = form())
    view->setLoggingIn(false);
  else
    showUnautoLoginView();
}

void LoginController::backToLoginView() {
  // What is open belongs to the screens that go.
  if (!form()) PopUpManager::getInstance().cleanPool();
  showUnautoLoginView();
  form()->setLoggingIn(false);
}

void LoginController::removeLoginWindow() {
  if (const auto view = form(); view && navigator().numViews() > 1) navigator().removeView(*view);
  if (onIOS()) PlatformManager::instance().systemManager().closeAlert();
}

// The form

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

// Without a safe the box is off, which is no word of his: then that counts which he has said before.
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
