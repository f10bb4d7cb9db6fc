#include "sql/SqlRescue.h"

#include <sqlite3.h>

#include <QtCore/QFileInfo>
#include <algorithm>
#include <climits>
#include <map>
#include <optional>
#include <set>

#include "sql/SqlPages.h"

namespace velmora {
namespace {

// The lowest rowid that only a damaged row can have. Rows with this rowid or a higher one are not rescued. The app's
// own rowids stay far below, although the chat log leaves large gaps between them.
constexpr int64_t LAST_ROWID = int64_t(1) << 48;

// The greatest length of any SQL statement, in bytes. The app's own ones have a few hundred. A damaged or foreign file
// may describe a table by an extremely long one, which SQLite would need seconds to read at each start.
constexpr int MOST_OF_A_STATEMENT = 10'000;

// Errors that may be gone at the next try, such as a full disk. The file itself may be sound.
constexpr int PASSING[] = {SQLITE_FULL, SQLITE_IOERR, SQLITE_CANTOPEN, SQLITE_NOMEM, SQLITE_BUSY};

// A table of the new file, which takes the rescued rows.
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
    // If a table's only key is a number, SQLite stores this number as the rowid. So the statement below writes the
    // rowid, and leaves out the column of the key, which is the first one.
    hasNumberAsKey_ = keys == 1 && columns_[0].isKey && !columns_[0].isText;
    std::string names = "rowid", marks = "?";
    for (size_t at = hasNumberAsKey_; at < columns_.size(); ++at) {
      names += ", " + columns_[at].name;
      marks += ", ?";
    }
    insert_.emplace(database, "INSERT OR IGNORE INTO " + this->name + "(" + names + ") VALUES (" + marks + ")");
  }

  // Returns how badly a row fits this table: the number of values that are missing, surplus or of an unusual type.
  // Returns nullopt if the row cannot belong to the table.
  std::optional<int> strangeness(const SqlPages::Row& row) const {
    int strange = std::abs(int(row.cells.size()) - int(columns_.size()));
    for (size_t at = 0; at < std::min(row.cells.size(), columns_.size()); ++at) {
      const SqlPages::Cell& cell = row.cells[at];
      const bool isEmpty = std::holds_alternative<std::monostate>(cell),
                 isText = std::holds_alternative<std::string>(cell);
      if (columns_[at].isKey && isEmpty != hasNumberAsKey_) return {};
      if (columns_[at].isText && !isText && !isEmpty) return {};
      strange += !columns_[at].isText && isText;
    }
    return strange;
  }
  bool hasAsMany(const SqlPages::Row& row) const { return row.cells.size() == columns_.size(); }

  // Adds the row. Returns false if the table does not take it: a damaged row may have the key of another row.
  bool add(const SqlPages::Row& row) {
    for (size_t at = hasNumberAsKey_; at < std::min(row.cells.size(), columns_.size()); ++at) {
      const int mark = int(at + 2 - hasNumberAsKey_);
      if (const auto* number = std::get_if<int64_t>(&row.cells[at])) insert_->bind(mark, *number);
      if (const auto* text = std::get_if<std::string>(&row.cells[at])) insert_->bind(mark, *text);
    }
    return insert(row.rowid);
  }

  const std::string name;
  SqlPages::Tree tree;
  int64_t lastNumber = 0;  // the highest rowid that the table has ever given to a row

 private:
  struct Column {
    std::string name;
    bool isText, isKey;
  };

  bool insert(int64_t rowid) {
    int code = SQLITE_MISMATCH;
    if (rowid >= 0 && rowid < LAST_ROWID) {
      insert_->bind(1, rowid);
      code = insert_->tryExecuteStep();
    }
    insert_->tryReset();
    insert_->clearBindings();
    // After SQLITE_MISMATCH, only leave out the row: it is damaged, and has a value that the table does not accept.
    if (code != SQLITE_DONE && code != SQLITE_MISMATCH)
      throw SQLite::Exception("a rescued row cannot be written", code);
    return code == SQLITE_DONE && insert_->getChanges() > 0;
  }

  std::vector<Column> columns_;
  bool hasNumberAsKey_ = false;
  std::optional<SQLite::Statement> insert_;
};

using Tables = std::vector<std::unique_ptr<RescuedTable>>;
constexpr auto NAME = [](const auto& table) { return table->name; };

Tables tablesOf(SQLite::Database& database) {
  Tables tables;
  SQLite::Statement names(database, "SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'");
  while (names.executeStep())
    tables.push_back(std::make_unique<RescuedTable>(database, names.getColumn(0).getString()));
  return tables;
}

struct Content {
  std::unique_ptr<unsigned char, decltype(&sqlite3_free)> bytes{nullptr, sqlite3_free};
  sqlite3_int64 size = 0;
};

// Returns the database's content, including changes that are still in its log only; empty if the file is too damaged
// for SQLite. Throws if the file cannot be read at the moment.
Content contentOf(const QString& file) {
  SQLite::Database database(file.toStdString(), SQLite::OPEN_READWRITE);
  limitStatements(database);
  // With this setting SQLite reads a file that is shorter than its header says, and skips tables that it cannot
  // interpret.
  database.tryExec("PRAGMA writable_schema = ON");
  const int code = database.tryExec("SELECT 1 FROM sqlite_master") & 0xff;
  if (std::ranges::find(PASSING, code) != std::end(PASSING)) throw SQLite::Exception(database.getHandle(), code);
  if (code != SQLITE_OK) return {};
  // Do not rely on SQLite if the size that it reports does not fit the files on the disk: a damaged header may hide
  // pages, and a damaged log may list pages that were never written.
  const int64_t size = database.execAndGet("SELECT page_count * page_size FROM pragma_page_count, pragma_page_size");
  constexpr int64_t PAGE = 1024;
  const int64_t written = QFileInfo(file).size();
  if (size + PAGE <= written || size > written + QFileInfo(file + "-wal").size()) return {};
  Content content;
  content.bytes.reset(sqlite3_serialize(database.getHandle(), "main", &content.size, 0));
  return content;
}

QByteArray bytesOf(const QString& file) {
  QFile raw(file);
  return raw.open(QFile::ReadOnly) ? raw.readAll() : QByteArray();
}

// Returns the table whose columns fit a rescued row best. If several fit equally well, prefers `finder`, the table in
// whose pages the row was found (null if unknown), and then a table whose pages were not all found: the row may be from
// a missing page.
// Returns null if no table fits, or if these rules do not decide: a row in the wrong table is worse than a lost one.
RescuedTable* ownerOf(const SqlPages::Row& row, const Tables& tables, const RescuedTable* finder = nullptr) {
  RescuedTable* owner = nullptr;
  int least = INT_MAX;
  for (const auto& table : tables) {
    const bool isFinder = table.get() == finder;
    const auto strangeness = isFinder || table->hasAsMany(row) ? table->strangeness(row) : std::nullopt;
    if (!strangeness) continue;
    const int doubt = 3 * *strangeness + (isFinder ? 0 : 1 + table->tree.isWhole);
    if (doubt > least) continue;
    owner = doubt < least ? table.get() : nullptr;
    least = doubt;
  }
  return owner;
}

// Reads from a row of sqlite_sequence the highest rowid that a table has ever used, and stores it in `lastNumber`. New
// rows must get higher rowids. Otherwise the app would take them for rows that the merchant has already seen.
void noteNumber(const SqlPages::Row& row, const Tables& tables) {
  const auto* const name = row.cells.size() == 2 ? std::get_if<std::string>(&row.cells[0]) : nullptr;
  const auto* const last = name ? std::get_if<int64_t>(&row.cells[1]) : nullptr;
  if (!last || *last >= LAST_ROWID) return;
  const auto table = std::ranges::find(tables, *name, NAME);
  if (table != tables.end()) (*table)->lastNumber = std::max((*table)->lastNumber, *last);
}

// Stores each table's last rowid in sqlite_sequence, from which SQLite takes the rowids of new rows. Writes only one
// entry for each table: the damaged file may have thousands for the same one, which would slow down each insertion.
void keepNumbers(const Tables& tables, SQLite::Database& to) {
  for (const auto& table : tables) {
    if (table->lastNumber == 0) continue;
    SQLite::Statement keep(to, "INSERT INTO sqlite_sequence(name, seq) VALUES (?, ?)");
    keep.bind(1, table->name);
    keep.bind(2, table->lastNumber);
    keep.exec();
  }
}

void findTrees(SqlPages& pages, const Tables& tables) {
  const SqlPages::Tree all = pages.tree(1);
  for (const auto& table : tables) table->tree.isWhole = all.isWhole;
  for (const uint32_t leaf : all.leaves)
    for (const SqlPages::Row& row : pages.rows(leaf)) {
      if (row.cells.size() != 5 || row.cells[0] != SqlPages::Cell("table")) continue;
      // The table's name is stored twice, and one of the two may be damaged.
      const bool isKnown =
          std::ranges::any_of(tables, [&](const auto& one) { return row.cells[1] == SqlPages::Cell(one->name); });
      const auto* const name = std::get_if<std::string>(&row.cells[isKnown ? 1 : 2]);
      const auto* const root = std::get_if<int64_t>(&row.cells[3]);
      if (!name || !root) continue;
      SqlPages::Tree tree = pages.tree(uint32_t(*root));
      if (*name == "sqlite_sequence")
        for (const uint32_t numbers : tree.leaves)
          for (const SqlPages::Row& number : pages.rows(numbers)) noteNumber(number, tables);
      const auto table = std::ranges::find(tables, *name, NAME);
      if (table != tables.end()) (*table)->tree = std::move(tree);
    }
}

// Returns the names of each table's columns. A column for texts is listed twice, as "uid" and as "uid of texts". So a
// comparison also finds a column whose type has changed: in a column for numbers, the text "007" would become 7.
std::map<std::string, std::set<std::string>> columnsOf(SQLite::Database& database) {
  SQLite::Statement all(database,
                        "SELECT lower(tables.name), lower(columns.name), "
                        "columns.type = '' OR columns.type LIKE '%TEXT%' OR columns.type LIKE '%CHAR%' "
                        "FROM sqlite_master AS tables LEFT JOIN pragma_table_info(tables.name) AS columns "
                        "WHERE tables.type = 'table'");
  std::map<std::string, std::set<std::string>> tables;
  while (all.executeStep()) {
    auto& columns = tables[all.getColumn(0).getString()];
    if (all.getColumn(1).isNull()) continue;
    columns.insert(all.getColumn(1).getString());
    if (all.getColumn(2).getInt()) columns.insert(all.getColumn(1).getString() + " of texts");
  }
  return tables;
}

}  // namespace

void limitStatements(SQLite::Database& file) {
  sqlite3_limit(file.getHandle(), SQLITE_LIMIT_SQL_LENGTH, MOST_OF_A_STATEMENT);
}

// Copies first the rows from the pages to which the tables refer, and then those from all other pages: a damaged table
// may no longer refer to all its pages.
bool rescueRows(const QString& file, SQLite::Database& to, int64_t most) {
  const Tables tables = tablesOf(to);
  const Content content = contentOf(file);
  SqlPages pages(content.bytes
                     ? QByteArray::fromRawData(reinterpret_cast<const char*>(content.bytes.get()), content.size)
                     : bytesOf(file));
  findTrees(pages, tables);
  keepNumbers(tables, to);
  bool hasAll = true;
  for (const auto& table : tables)
    for (const int64_t others = most / 2; const uint32_t leaf : table->tree.leaves)
      for (const SqlPages::Row& row : pages.rows(leaf)) {
        RescuedTable* const owner = most > others && most-- ? ownerOf(row, tables, table.get()) : nullptr;
        hasAll = owner && owner->add(row) && hasAll;
      }
  const std::vector<uint32_t> orphans = pages.orphans();
  for (const uint32_t leaf : orphans)
    for (const SqlPages::Row& row : pages.rows(leaf))
      if (RescuedTable* const owner = most-- > 0 ? ownerOf(row, tables) : nullptr) owner->add(row);
  return hasAll && content.bytes && pages.areWhole() && orphans.empty();
}

bool hasItsColumns(SQLite::Database& file, std::span<const char* const> tables) {
  SQLite::Database sound(":memory:", SQLite::OPEN_READWRITE);
  for (const char* const table : tables) sound.exec(table);
  // Refuse three kinds of files:
  // - with a view or a trigger, which SQLite would execute
  // - with two tables that begin on the same page: one of them has lost its own first page
  // - with auto_vacuum on, unlike the app's files: SQLite would overwrite rows with data of its own
  constexpr char IS_NOT_OURS[] =
      "SELECT count(DISTINCT rootpage) < count(*) OR (SELECT auto_vacuum FROM pragma_auto_vacuum) OR "
      "NOT min(substr(sql, 1, 13) IN ('CREATE TABLE ', 'CREATE INDEX ', 'CREATE UNIQUE')) FROM sqlite_master";
  if (file.execAndGet(IS_NOT_OURS).getInt()) return false;
  // Refuse a file whose header reserves space at the end of each page. The app's files reserve none, so the header is
  // damaged, and SQLite would read long texts wrongly.
  int reserved = -1;
  sqlite3_file_control(file.getHandle(), "main", SQLITE_FCNTL_RESERVE_BYTES, &reserved);
  if (reserved > 0) return false;
  const auto found = columnsOf(file);
  return std::ranges::all_of(columnsOf(sound), [&](const auto& table) {
    const auto same = found.find(table.first);
    return same == found.end() || std::ranges::includes(same->second, table.second);
  });
}

}  // namespace velmora
