#pragma once

#include "model/Config.h"
#include "model/Settings.h"
#include "runtime/Clock.h"
#include "runtime/Http.h"
#include "sql/SQLManager.h"

namespace velmora {

// Chooses the IM server for each attempt to log in: one by chance from a list that is fetched now and then and kept in
// the public database, for as long as the settings name the address that it came from. While there is none, the servers
// of the settings serve. No server gets a second attempt before each has had one.
class ServerIPManager : public AbstractLogicModel {
 public:
  using Callback = std::function<void(const QString& address, int port)>;
  static constexpr qint64 PERIOD_MS = 8'640'000;
  // A server that drops everybody sooner is as bad as one that is down.
  static constexpr qint64 LASTING_MS = 60'000;
  // How long a stored list needs no download.
  static constexpr qint64 FRESH_MS = Config::SERVER_IP_UPDATE_GAP * PERIOD_MS;

  std::shared_ptr<SQLManager> sqlManager;

  // Answers at once, or when the download has ended. A new caller takes the place of one who still waits.
  void getServerIP(Callback callback);
  // All that an attempt may go to.
  std::vector<ServerAddress> servers() const;
  // Some of them have not had their turn.
  bool hasOthers() const { return !untried().empty(); }
  // This one takes connections: if it has not had its turn, it comes next.
  void answers(const ServerAddress& server) { answering_ = server; }
  void beginAnew() { tried_.clear(); }
  // An attempt has succeeded. If its connection lasts, the turns begin anew with the next one.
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
  std::optional<qint64> connectedSince_;  // in ticks
  Subscription XMLoad;
};

}  // namespace velmora
