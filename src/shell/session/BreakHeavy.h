#pragma once

#include "model/UserInfo.h"
#include "shell/session/KeepLive.h"
#include "shell/session/ServerIPManager.h"
#include "shell/session/SocketMonitor.h"

namespace velmora {

// Logs the merchant in again when the connection to the IM server was lost, as soon as a server can be reached. Ends
// the session if the account has logged in elsewhere.
class BreakHeavy : public AbstractLogicModel {
 public:
  // Least time between two logins that BreakHeavy starts, so as not to flood a server that drops all connections at
  // once. A change of the device's network ends this wait earlier.
  static constexpr qint64 LOGIN_GAP_MS = Config::LOGIN_TIME_OUT * 1000;

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<KeepLive> keepLive;
  std::shared_ptr<ServerIPManager> serverIPManager;

  // Call it when a connection is being opened or is ready: ends a wait for a server, and from then on notices the loss
  // of the connection.
  void startBreakListener();
  // Stops watching the connection, and ends a wait for a server.
  void destroy();
  // Call it when the connection is lost, or a reconnection was given up: waits for a server, and starts a login.
  void socketErrorHandler();

 private:
  void onSocketNotice(const SocketDataAgent& agent);
  void onKickOut(const SocketDataAgent& agent);
  void connetServer();

  std::unique_ptr<SocketMonitor> socketMonitor;
  std::optional<qint64> lastLogin_;  // Clock::ticks() when BreakHeavy last started a login; nullopt if never
};

// Allows each login to start, and tells whether the device has a network.
class NetworkCheckManager : public AbstractLogicModel {
 public:
  // Allows every login, even without a network: the login itself reports that it cannot connect.
  void checkNetwork(const std::function<void(bool)>& callBack) { callBack(true); }
  static bool getNetWorkStatus() { return PlatformManager::instance().netWorkManager().isAvailable(); }
};

}  // namespace velmora
