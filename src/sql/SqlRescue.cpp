#include "sql/SqlRescue.h"

#include <sqlite3.h>

#include <optional>

namespace velmora {
namespace {

// No table of ours gets that far.
constexpr int64_t LAST_ROWID = int64_t(1) << 32;
// So many rowids after the last good one are tried one by one. Then the steps grow with the hole, which may be the
// table's end.
constexpr int64_t CAREFUL_STEPS = 1000;

void copyRow(SQLite::Statement& row, SQLite::Statement& insert) {
  insert.clearBindings();
  for (int at = 1; at < row.getColumnCount(); ++at) {
    const SQLite::Column value = row.getColumn(at);
    if (value.isInteger())
      insert.bind(at, value.getInt64());
    else if (!value.isNull())
      insert.bind(at, value.getString());
  }
  // A garbled row may hold what its table does not take.
  const int code = insert.tryExecuteStep();
  insert.tryReset();
  if (code != SQLITE_DONE && code != SQLITE_MISMATCH) throw SQLite::Exception("a rescued row cannot be written", code);
}

void copyTable(SQLite::Database& damaged, SQLite::Database& to, const std::string& table) {
  std::optional<SQLite::Statement> rows, insert;
  try {
    rows.emplace(damaged, "SELECT rowid, * FROM " + table + " WHERE rowid >= ? ORDER BY rowid");
    std::string marks = "?";
    for (int count = rows->getColumnCount(); count > 2; --count) marks += ", ?";
    insert.emplace(to, "INSERT OR IGNORE INTO " + table + " VALUES (" + marks + ")");
  } catch (const SQLite::Exception&) {
    return;  // the file no longer knows this table; it may know the next
  }
  for (int64_t next = 0, lastGood = 0; next < LAST_ROWID; next += 1 + (next - lastGood) / CAREFUL_STEPS) {
    rows->tryReset();
    rows->bind(1, next);
    int code = SQLITE_OK;
    while ((code = rows->tryExecuteStep()) == SQLITE_ROW) {
      const int64_t rowid = rows->getColumn(0).getInt64();
      if (rowid < next || rowid >= LAST_ROWID) continue;
      copyRow(*rows, *insert);
      next = lastGood = rowid;
    }
    if (code == SQLITE_DONE) return;
  }
}

}  // namespace

void rescueRows(const QString& damagedFile, SQLite::Database& to) {
  SQLite::Database damaged(damagedFile.toStdString(), SQLite::OPEN_READWRITE);
  // So SQLite reads a file that is shorter than its head says, and passes over tables that it cannot make out.
  damaged.tryExec("PRAGMA writable_schema = ON");
  SQLite::Statement tables(to, "SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'");
  while (tables.executeStep()) copyTable(damaged, to, tables.getColumn(0).getString());
}

}  // namespace velmora
