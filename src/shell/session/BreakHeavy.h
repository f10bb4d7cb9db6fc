#pragma once

#include "model/UserInfo.h"
#include "shell/session/KeepLive.h"
#include "shell/session/ServerIPManager.h"
#include "shell/session/SocketMonitor.h"

namespace velmora {

// Watches the IM connection of a session. When it is lost, it waits for one of the servers and has the login go on;
// when the account has logged in elsewhere, it ends the session. The wait ends with the next connection, whoever opens
// it.
class BreakHeavy : public AbstractLogicModel {
 public:
  // Between two logins that it asks for: a server that drops everybody at once is not stormed.
  static constexpr qint64 LOGIN_GAP_MS = Config::LOGIN_TIME_OUT * 1000;

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<KeepLive> keepLive;
  std::shared_ptr<ServerIPManager> serverIPManager;

  // A connection is being opened, or is good: its loss is the next thing to hear of.
  void startBreakListener();
  // Hears and watches nothing any more.
  void destroy();
  // The connection is lost, or a reconnection was given up.
  void socketErrorHandler();

 private:
  void onSocketNotice(const SocketDataAgent& agent);
  void onKickOut(const SocketDataAgent& agent);
  void connetServer();

  std::unique_ptr<SocketMonitor> socketMonitor;
  std::optional<qint64> lastLogin_;  // when it last asked for one, in ticks
};

// What the login screen asks before a login.
class NetworkCheckManager : public AbstractLogicModel {
 public:
  // Lets every login pass.
  void checkNetwork(const std::function<void(bool)>& callBack) { callBack(true); }
  static bool getNetWorkStatus() { return PlatformManager::instance().netWorkManager().isAvailable(); }
};

}  // namespace velmora
