#pragma once

#include "shell/login/LoginView.h"
#include "shell/notices/NotificationManager.h"
#include "shell/session/LoginManager.h"
#include "sql/SQLManager.h"
#include "ui/component/IMController.h"

namespace velmora {

// Logs in by itself with the account that was used last, or asks for one; while the safe of the passwords has still to
// be unlocked, the form is there, and he may be faster. What becomes of a login it hears over the bus. The form is
// there as long as it stands on the view stack.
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
  Account typedAccount(const LoginView& view) const;  // null for one that is not remembered
  bool remembers(const LoginView& view) const;
  void onAutoLogin(EventObject&);
  void onAccountEdit(EventObject&);
  void onRemember(EventObject&);
  void onSelectUser(EventObject&);
  void onLogin(EventObject&);
  void login(bool networkAvailable);

  std::vector<Account> userLoginPanelDataList;  // the last used first
  std::optional<bool> said_;                    // of the box, since the form was filled
  std::function<bool()> waits_;                 // whether he has done nothing since the form was shown without the safe
  Timer formWait_;                              // for the safe
  Account lastLoginUserInfo = std::make_shared<UserLoginPanelData>();
};

}  // namespace velmora
