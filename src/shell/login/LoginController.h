#pragma once

#include "shell/login/LoginView.h"
#include "shell/notices/NotificationManager.h"
#include "shell/session/LoginManager.h"
#include "sql/SQLManager.h"
#include "ui/component/IMController.h"

namespace velmora {

// Logs in automatically with the account that was used last, or shows the login form. The form also appears while the
// system's key store is locked, so that the merchant can type the password instead.
class LoginController : public IMController {
 public:
  static constexpr size_t OFFERED_ACCOUNTS = 5;

  std::shared_ptr<SQLManager> sqlManager;
  std::shared_ptr<LoginManager> loginManager;
  std::shared_ptr<NotificationManager> notificationManager;

  void showLoginView(const std::optional<QString>& motion = {});
  void loginFail();
  void backToLoginView();
  void removeLoginWindow();

 private:
  using Account = std::shared_ptr<UserLoginPanelData>;

  std::shared_ptr<LoginView> form() const { return navigator().getViewByClass<LoginView>(); }
  void readAccounts();
  void safeAnswered();
  void showAutoLoginView();
  void showUnautoLoginView();
  void fill(LoginView& view, const UserLoginPanelData& account);
  void completeForm();
  Account typedAccount(const LoginView& view) const;  // null if the typed account is not stored
  bool remembers(const LoginView& view) const;
  void onAutoLogin(EventObject&);
  void onAccountEdit(EventObject&);
  void onRemember(EventObject&);
  void onSelectUser(EventObject&);
  void onLogin(EventObject&);
  void login(bool networkAvailable);

  std::vector<Account> userLoginPanelDataList;  // the stored accounts, beginning with the one used last
  // Whether the merchant has ticked the box savePassword; nullopt if they have not tapped it since fill().
  std::optional<bool> said_;
  // Whether the merchant has done nothing since the form was shown without waiting longer for the key store. Always
  // true if it was not shown that way.
  std::function<bool()> waits_;
  // When this timer ends, the login form is shown without waiting any longer for the key store.
  Timer formWait_;
  Account lastLoginUserInfo = std::make_shared<UserLoginPanelData>();
};

}  // namespace velmora
