#pragma once

#include "shell/session/LoginManager.h"

namespace velmora {

// Ends what the user is doing in the app: logs out, changes the trade, or leaves the app.
class MenuController : public AbstractController {
 public:
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<LoginManager> loginManager;
  std::shared_ptr<BreakHeavy> breakHeavy;
  std::shared_ptr<KeepLive> keepLive;
  std::shared_ptr<SessionCloser> sessionCloser;

  // Back to the login form, which the next start of the app shows as well.
  void changeUser();
  // Logs in again at once, in the trade that was stored for the account.
  void changeIndustryAndLogin();
  // Asks first.
  void closeApp();
  void closeAppAction();

 private:
  // His screens stay below the form until he is back, or another merchant is there.
  void logOutAndWait();
  void logOut(bool hasLoginView);
  void end(bool hasLoginView, const std::optional<QString>& motion);
};

}  // namespace velmora
