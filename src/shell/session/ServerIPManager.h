#pragma once

#include "model/Config.h"
#include "runtime/Http.h"
#include "sql/SQLManager.h"

namespace velmora {

// Chooses the IM server for each attempt to log in: one by chance from a list that is fetched now and then and kept in
// the public database, for as long as the settings name the address that it came from. While there is none, the servers
// of the settings serve.
class ServerIPManager : public AbstractLogicModel {
 public:
  using Callback = std::function<void(const QString& address, int port)>;
  static constexpr qint64 PERIOD_MS = 8'640'000;
  // How long a stored list needs no download.
  static constexpr qint64 FRESH_MS = Config::SERVER_IP_UPDATE_GAP * PERIOD_MS;

  std::shared_ptr<SQLManager> sqlManager;

  // Answers at once, or when the download has ended. A new caller takes the place of one who still waits.
  void getServerIP(Callback callback);

  // Where the list is fetched from. It decides who gets to see the password, so only this very machine may serve it in
  // the clear.
  static QUrl listAddress(const QString& setting);

 private:
  std::vector<ServerListRow> storedList() const;
  void download();
  void onReply(const HttpReply& reply);
  void select(const std::vector<ServerListRow>& servers);

  Callback callBack;
  Subscription load_;
};

}  // namespace velmora
