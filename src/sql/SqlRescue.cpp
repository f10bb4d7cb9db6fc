#include "sql/SqlRescue.h"

#include <sqlite3.h>

#include <QtCore/QFile>
#include <map>
#include <optional>

#include "sql/SqlPages.h"

namespace velmora {
namespace {

// No table of ours gets that far.
constexpr int64_t LAST_ROWID = int64_t(1) << 32;

// A table of the new file.
class RescuedTable {
 public:
  RescuedTable(SQLite::Database& database, std::string name) : name(std::move(name)) {
    SQLite::Statement info(database, "SELECT name, type = 'TEXT', pk FROM pragma_table_info('" + this->name + "')");
    int keys = 0;
    while (info.executeStep()) {
      columns_.push_back(
          {info.getColumn(0).getString(), info.getColumn(1).getInt() != 0, info.getColumn(2).getInt() != 0});
      keys += columns_.back().isKey;
    }
    // Such a key is the row's number, and its column is empty in the file.
    hasNumberAsKey_ = keys == 1 && columns_[0].isKey && !columns_[0].isText;
    std::string marks = "?";
    for (size_t at = hasNumberAsKey_; at < columns_.size(); ++at) {
      names_ += ", " + columns_[at].name;
      marks += ", ?";
    }
    insert_.emplace(database, "INSERT OR IGNORE INTO " + this->name + "(rowid" + names_ + ") VALUES (" + marks + ")");
  }

  // All that SQLite can read up to the first bad page. False when there was one.
  bool copyFrom(SQLite::Database& damaged) {
    try {
      SQLite::Statement rows(damaged, "SELECT rowid" + names_ + " FROM " + name + " ORDER BY rowid");
      int code = SQLITE_OK;
      while ((code = rows.tryExecuteStep()) == SQLITE_ROW) {
        for (int at = 1; at < rows.getColumnCount(); ++at) {
          const SQLite::Column value = rows.getColumn(at);
          if (value.isInteger())
            insert_->bind(at + 1, value.getInt64());
          else if (!value.isNull())
            insert_->bind(at + 1, value.getString());
        }
        insert(rows.getColumn(0).getInt64());
      }
      return code == SQLITE_DONE;
    } catch (const SQLite::Exception&) {
      if (insertFailed_) throw;
      return false;  // the file no longer knows this table
    }
  }

  // How many of the row's values are of another kind than those of this table usually are. None when it is no row of
  // this table.
  std::optional<int> strangeness(const SqlPages::Row& row) const {
    if (row.cells.size() != columns_.size()) return {};
    int strange = 0;
    for (size_t at = 0; at < columns_.size(); ++at) {
      const SqlPages::Cell& cell = row.cells[at];
      const bool isEmpty = std::holds_alternative<std::monostate>(cell),
                 isText = std::holds_alternative<std::string>(cell);
      if (columns_[at].isKey && isEmpty != hasNumberAsKey_) return {};
      if (columns_[at].isText && !isText && !isEmpty) return {};
      strange += !columns_[at].isText && isText;
    }
    return strange;
  }

  void add(const SqlPages::Row& row) {
    for (size_t at = hasNumberAsKey_; at < row.cells.size(); ++at) {
      const int mark = int(at + 2 - hasNumberAsKey_);
      if (const auto* number = std::get_if<int64_t>(&row.cells[at])) insert_->bind(mark, *number);
      if (const auto* text = std::get_if<std::string>(&row.cells[at])) insert_->bind(mark, *text);
    }
    insert(row.rowid);
  }

  const std::string name;

 private:
  struct Column {
    std::string name;
    bool isText, isKey;
  };

  void insert(int64_t rowid) {
    int code = SQLITE_DONE;
    if (rowid >= 0 && rowid < LAST_ROWID) {
      insert_->bind(1, rowid);
      code = insert_->tryExecuteStep();
    }
    insert_->tryReset();
    insert_->clearBindings();
    // A garbled row may hold what its table does not take.
    insertFailed_ = code != SQLITE_DONE && code != SQLITE_MISMATCH;
    if (insertFailed_) throw SQLite::Exception("a rescued row cannot be written", code);
  }

  std::vector<Column> columns_;
  bool hasNumberAsKey_ = false;
  std::string names_;
  std::optional<SQLite::Statement> insert_;
  bool insertFailed_ = false;
};

// The file as SQLite sees it, with what is still in its log; or as it lies on the disk, where SQLite refuses it.
QByteArray contentOf(SQLite::Database& damaged, const QString& file) {
  sqlite3_int64 size = 0;
  const std::unique_ptr<unsigned char, decltype(&sqlite3_free)> content(
      sqlite3_serialize(damaged.getHandle(), "main", &size, 0), sqlite3_free);
  if (content && size > 0) return QByteArray(reinterpret_cast<const char*>(content.get()), size);
  QFile raw(file);
  return raw.open(QFile::ReadOnly) ? raw.readAll() : QByteArray();
}

// The one table of whose rows this may be one. A row in the wrong table is worse than none.
RescuedTable* ownerOf(const SqlPages::Row& row, const std::vector<RescuedTable*>& tables) {
  RescuedTable* owner = nullptr;
  int least = INT_MAX;
  for (RescuedTable* const table : tables) {
    const auto strangeness = table->strangeness(row);
    if (!strangeness || *strangeness > least) continue;
    owner = *strangeness < least ? table : nullptr;
    least = *strangeness;
  }
  return owner;
}

void readPages(SqlPages pages, const std::vector<RescuedTable*>& tables) {
  const SqlPages::Tree all = pages.tree(1);
  std::map<std::string, SqlPages::Tree> trees;
  for (const uint32_t leaf : all.leaves)
    for (const SqlPages::Row& row : pages.rows(leaf)) {
      if (row.cells.size() != 5 || row.cells[0] != SqlPages::Cell("table")) continue;
      const auto* const name = std::get_if<std::string>(&row.cells[1]);
      const auto* const root = std::get_if<int64_t>(&row.cells[3]);
      if (name && root) trees[*name] = pages.tree(uint32_t(*root));
    }
  std::vector<RescuedTable*> broken;
  for (RescuedTable* const table : tables) {
    const auto tree = trees.find(table->name);
    if (tree == trees.end() ? !all.isWhole : !tree->second.isWhole) broken.push_back(table);
    if (tree == trees.end()) continue;
    for (const uint32_t leaf : tree->second.leaves)
      for (const SqlPages::Row& row : pages.rows(leaf))
        if (table->strangeness(row)) table->add(row);
  }
  for (const uint32_t leaf : pages.orphans())
    for (const SqlPages::Row& row : pages.rows(leaf))
      if (RescuedTable* const table = ownerOf(row, broken)) table->add(row);
}

}  // namespace

void rescueRows(const QString& damagedFile, SQLite::Database& to) {
  SQLite::Database damaged(damagedFile.toStdString(), SQLite::OPEN_READWRITE);
  // So SQLite reads a file that is shorter than its head says, and passes over tables that it cannot make out.
  damaged.tryExec("PRAGMA writable_schema = ON");
  std::vector<std::unique_ptr<RescuedTable>> tables;
  SQLite::Statement names(to, "SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'");
  while (names.executeStep()) tables.push_back(std::make_unique<RescuedTable>(to, names.getColumn(0).getString()));
  std::vector<RescuedTable*> unread;
  for (const auto& table : tables)
    if (!table->copyFrom(damaged)) unread.push_back(table.get());
  if (!unread.empty()) readPages(SqlPages(contentOf(damaged, damagedFile)), unread);
}

}  // namespace velmora
