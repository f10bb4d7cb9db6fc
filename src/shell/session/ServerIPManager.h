#pragma once

#include "model/Config.h"
#include "model/Settings.h"
#include "runtime/Clock.h"
#include "runtime/Http.h"
#include "sql/SQLManager.h"

namespace velmora {

// Chooses an IM server for each login attempt, at random from a list that is downloaded and stored. Without a list,
// uses the servers in the settings. After a failed attempt, the next one uses another server, until all were tried.
class ServerIPManager : public AbstractLogicModel {
 public:
  using Callback = std::function<void(const QString& address, int port)>;
  static constexpr qint64 PERIOD_MS = 8'640'000;
  // If a connection is lost sooner than this after the login, its server counts as failed: all others are tried before
  // it.
  static constexpr qint64 LASTING_MS = 60'000;
  // Up to this age, a stored list is not downloaded again.
  static constexpr qint64 FRESH_MS = Config::SERVER_IP_UPDATE_GAP * PERIOD_MS;

  std::shared_ptr<SQLManager> sqlManager;

  // Calls `callback` with the server to use: at once, or after the server list was downloaded. If you call it again
  // before that, only the new callback is called.
  void getServerIP(Callback callback);
  // Returns all known servers, including those that were tried already.
  std::vector<ServerAddress> servers() const;
  bool hasOthers() const { return !untried().empty(); }
  // Call it when this server accepts connections: it is used next, unless it was tried already.
  void answers(const ServerAddress& server) { answering_ = server; }
  void beginAnew() { tried_.clear(); }
  // Call it when a login has succeeded. If the connection then lasts for LASTING_MS, the next login may use any server,
  // even one that has failed before.
  void loggedIn() { connectedSince_ = Clock::instance().ticks(); }

 private:
  std::vector<ServerListRow> storedList() const;
  void loadServerXML();
  void loadServerIPComplete(const HttpReply& reply);
  void selectIP();

  std::vector<ServerAddress> untried() const;

  Callback callBack;
  std::vector<ServerAddress> tried_;
  std::optional<ServerAddress> answering_;
  std::optional<qint64> connectedSince_;  // Clock::ticks() when the login succeeded; nullopt if it has not
  Subscription XMLoad;
};

}  // namespace velmora
