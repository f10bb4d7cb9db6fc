/*
 * Decides at each SQLite commit whether it may still happen, and takes the local server off the
 * line when the chosen step comes. Opening the public database counts as the next start of the
 * app, which ends this state.
 */
#include "Ending.h"

#include <sqlite3.h>

#include "localserver/line/IMServer.h"
#include "localserver/web/HttpServer.h"
#include "sql/SQLConnect.h"

namespace velmora {

namespace {
Ending* current = nullptr;
}

// Intercepts the commits of all SQLite databases. sqlite3_auto_extension() affects only databases that are opened
// later, so this object is created before main() begins.
struct EveryDatabase {
  EveryDatabase() { sqlite3_auto_extension(reinterpret_cast<void (*)()>(&open)); }
  static int open(sqlite3* database, char**, const void*) {
    const QString file = sqlite3_db_filename(database, "main");
    if (current && file == SQLConnect::getInstance().file_PublicDB()) current->startAnew();
    // SQLite turns the commit into a rollback if the hook returns a value other than 0.
    sqlite3_commit_hook(
        database, [](void*) { return int(current && !current->lets()); }, nullptr);
    return SQLITE_OK;
  }
} const everyDatabase;

Ending::Ending(localserver::World& server) : server_(server), webPort_(server.get<localserver::HttpServer>().port()) {
  current = this;
}

Ending::~Ending() {
  current = nullptr;
}

void Ending::comeAtStep(int step) {
  left_ = step;
}

// Each commit uses up two steps. With step 3, the first commit passes and leaves 1; the second
// passes too, and then the end has come.
bool Ending::lets() {
  if (hasCome_) return false;
  if (left_ == NEVER) return true;
  const bool isBefore = left_ == 0, isAfter = left_ == 1;
  left_ -= 2;
  if (!isBefore && !isAfter) return true;
  // Set before onCome() runs, so that a commit made in there is already refused.
  hasCome_ = true;
  if (onCome) onCome();
  server_.get<localserver::IMServer>().gone();
  server_.get<localserver::HttpServer>().close();
  return isAfter;
}

void Ending::startAnew() {
  left_ = NEVER;
  if (!std::exchange(hasCome_, false)) return;
  if (!server_.get<localserver::IMServer>().listen() || !server_.get<localserver::HttpServer>().listen(webPort_))
    throw std::runtime_error("the server does not come back");
}

}  // namespace velmora
