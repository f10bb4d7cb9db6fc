#pragma once

#include "shell/login/LoginView.h"
#include "shell/notices/NotificationManager.h"
#include "shell/session/LoginManager.h"
#include "sql/SQLManager.h"
#include "ui/component/IMController.h"

namespace velmora {

// Logs in by itself with the account that was used last, or asks for one. What becomes of a login it hears over the
// bus. The form is there as long as it stands on the view stack.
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
  void takeAccounts(std::vector<Account> accounts);
  void showAutoLoginView();
  void showUnautoLoginView();
  void fill(LoginView& view, const UserLoginPanelData& account);
  void onAutoLogin(EventObject&);
  void onAccountEdit(EventObject&);
  void onSelectUser(EventObject&);
  void onLogin(EventObject&);
  void login(bool networkAvailable);

  std::vector<Account> userLoginPanelDataList;  // the last used first
  QString remembered_;                          // the password that the form was filled with
  Account lastLoginUserInfo = std::make_shared<UserLoginPanelData>();
};

}  // namespace velmora
