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

  // Logs out, and shows the login form. The next start of the app shows the form, too, instead of logging in by itself.
  void changeUser();
  // Logs out, and logs in again at once, in the trade that was stored for the account. If the password is not
  // remembered, the login form appears instead.
  void changeIndustryAndLogin();
  // Asks whether to leave the app, and calls closeAppAction() if the user confirms.
  void closeApp();
  void closeAppAction();

 private:
  // Logs out on a full disk, where typed text or the log-out itself cannot be stored: keeps the screens open below the
  // login form. The merchant's next login shows them again; another merchant's login closes them.
  void logOutAndWait();
  void logOut(bool hasLoginView);
  void end(bool hasLoginView, const std::optional<QString>& motion);
};

}  // namespace velmora
