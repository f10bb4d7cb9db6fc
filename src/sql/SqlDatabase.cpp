#include "sql/SqlDatabase.h"

#include <sqlite3.h>

#include <QtCore/QCoreApplication>
#include <QtCore/QDateTime>
#include <QtCore/QFile>
#include <atomic>
#include <cerrno>

#include "mvc/Framework.h"
#include "runtime/Clock.h"
#include "runtime/DLogger.h"
#include "sql/SqlHealth.h"
#include "sql/SqlRescue.h"

namespace velmora {

namespace {

constexpr int BUSY_TIMEOUT_MS = 2000;
constexpr char RESCUED[] = ".rescued";

std::atomic<bool> diskIsFull = false;

bool isDamage(int code) {
  code &= 0xff;
  return code == SQLITE_CORRUPT || code == SQLITE_NOTADB;
}

bool isOfTheDisk(int code) {
  code &= 0xff;
  return code == SQLITE_FULL || code == SQLITE_IOERR || code == SQLITE_CANTOPEN;
}

bool isLackOfRoom(const SQLite::Exception& error, SQLite::Database* connection) {
  const int code = error.getErrorCode() & 0xff, exactly = error.getExtendedErrorCode();
  if (code == SQLITE_FULL || exactly == SQLITE_IOERR_WRITE || exactly == SQLITE_IOERR_SHMSIZE) return true;
  const int cause = isOfTheDisk(code) && connection ? sqlite3_system_errno(connection->getHandle()) : 0;
  return cause == ENOSPC || cause == EDQUOT || cause == EFBIG;
}

std::string checkedName(std::string_view columns, const QString& name) {
  const std::string wanted = name.toStdString();
  for (size_t at = 0, end = 0; end != columns.npos; at = end + 2) {
    end = columns.find(", ", at);
    if (!wanted.empty() && columns.substr(at, end - at) == wanted) return wanted;
  }
  throw SQLite::Exception("no such column: " + wanted, SQLITE_ERROR);
}

// Whether a table is missing. If so, each use of the database tries to create it. Missing indexes do not count:
// creating an index takes long, so it waits for the app's next start.
bool isATableMissing(SQLite::Database& file, std::span<const char* const> statements) {
  constexpr std::string_view CREATE = "CREATE TABLE IF NOT EXISTS ";
  return std::ranges::any_of(statements, [&](std::string_view one) {
    if (!one.starts_with(CREATE)) return false;
    one.remove_prefix(CREATE.size());
    return !file.tableExists(std::string(one.substr(0, one.find('('))));
  });
}

// Renames a closed database, with the files that SQLite keeps beside it.
bool moveDatabase(const QString& from, const QString& to) {
  if (!QFile::rename(from, to)) return false;
  for (const char* part : {"-wal", "-journal"}) QFile::rename(from + part, to + part);
  QFile::remove(from + "-shm");
  return true;
}

void removeDatabase(const QString& file) {
  for (const char* part : {"", "-wal", "-journal", "-shm"}) QFile::remove(file + part);
}

}  // namespace

bool SqlHealth::isDiskFull() {
  return diskIsFull;
}

void SqlDatabase::setFile(const QString& file) {
  if (file == file_) return;
  close();
  file_ = file;
  damaged_ = replaced_ = lacksTables_ = false;
}

void SqlDatabase::close() {
  prepared_.clear();
  connection_.reset();
}

SQLite::Database& SqlDatabase::connection() {
  // Replace a damaged file only between transactions: this closes the connection, which a running transaction still
  // needs.
  if (damaged_ && transactions_ == 0) replaceFile();
  // Refuse further statements of a transaction that SQLite itself has undone, for example on a full disk. They would be
  // stored without the changes before them.
  if (transactions_ > 0 && connection_ && sqlite3_get_autocommit(connection_->getHandle()))
    throw SQLite::Exception("the transaction was undone", SQLITE_ABORT);
  if (!connection_) {
    try {
      open();
    } catch (const SQLite::Exception& error) {
      noteError(error);
      close();
      if (!damaged_) throw;
      replaceFile();
      if (!connection_) open();
    }
  }
  if (lacksTables_ && transactions_ == 0) {
    try {
      createTables();
    } catch (const SQLite::Exception&) {
      // The tables that exist can be used all the same.
    }
  }
  return *connection_;
}

void SqlDatabase::open() {
  // If only the repaired copy exists, the app has ended while it replaced a damaged file: rename the copy to file_.
  // First delete the damaged file's log, which SQLite would otherwise write into the repaired file.
  if (!file_.isEmpty() && !QFile::exists(file_) && QFile::exists(file_ + RESCUED)) {
    removeDatabase(file_);
    moveDatabase(file_ + RESCUED, file_);
  }
  int code = SQLITE_OK;
  // If normal locking fails, try exclusive locking. It works even on a full disk, since it does not need the "-shm"
  // file, which several processes would share.
  for (const char* locking : {"NORMAL", "EXCLUSIVE"}) {
    connection_.reset();
    connection_ = std::make_unique<SQLite::Database>(file_.isEmpty() ? ":memory:" : file_.toStdString(),
                                                     SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE, BUSY_TIMEOUT_MS);
    limitStatements(*connection_);
    // Use a write-ahead log: it costs one flush to the disk for each stored message, while a rollback journal costs
    // several.
    code = connection_->tryExec("PRAGMA locking_mode = " + std::string(locking) +
                                "; PRAGMA page_size = 1024; PRAGMA auto_vacuum = NONE; PRAGMA journal_mode = WAL;"
                                "PRAGMA synchronous = FULL;"
                                "SELECT count(*) FROM sqlite_master");
    // Treat the file as damaged if SQLite takes it for a later format, and refuses it or opens it read-only. One
    // changed byte in the file's header is enough for that.
    const bool isReadOnly = sqlite3_db_readonly(connection_->getHandle(), "main") == 1;
    if (code == SQLITE_ERROR || (isReadOnly && QFileInfo(file_).isWritable())) code = SQLITE_CORRUPT;
    if (code == SQLITE_OK) return;
    if (isDamage(code)) break;
  }
  throw SQLite::Exception(connection_->getHandle(), code);
}

void SqlDatabase::createTables() {
  lacksTables_ = false;
  try {
    if (!hasItsColumns(connection(), tables_)) throw SQLite::Exception("a table lacks a column", SQLITE_CORRUPT);
    runTableStatements();
  } catch (const SQLite::Exception& error) {
    lacksTables_ = isOfTheDisk(error.getErrorCode());
    if (lacksTables_ && connection_) lacksTables_ = isATableMissing(*connection_, tables_);
    throw;
  }
}

void SqlDatabase::runTableStatements() {
  SqlTransaction transaction(*this);
  try {
    for (const char* table : tables_) connection_->exec(table);
  } catch (const SQLite::Exception&) {
    transaction.commit();
    throw;
  }
  transaction.commit();
}

bool SqlDatabase::noteError(const SQLite::Exception& error) {
  ++errors_;
  // Leave diskIsFull as it is after SQLITE_ABORT and SQLITE_ERROR: they mostly follow from an earlier error, and do not
  // tell whether the disk is full.
  const int code = error.getErrorCode() & 0xff;
  if (code != SQLITE_ABORT && code != SQLITE_ERROR) diskIsFull = isLackOfRoom(error, connection_.get());
  damaged_ = damaged_ || (isDamage(error.getErrorCode()) && !replaced_ && !file_.isEmpty());
  return damaged_ && transactions_ == 0;
}

void SqlDatabase::replaceFile() {
  damaged_ = false;
  close();
  // Keep the damaged file in its place until the new one is complete. Otherwise all rows would be lost if the disk is
  // full or the app ends meanwhile.
  const QString rescued = file_ + RESCUED;
  removeDatabase(rescued);
  try {
    SqlDatabase fresh(tables_);
    fresh.setFile(rescued);
    fresh.takeRowsOf(file_);
  } catch (const SQLite::Exception& error) {
    DLogger::log(QString("damaged database, not replaced: ") + error.what(), DLogger::WARN);
    return removeDatabase(rescued);
  }
  // Do not replace the new file in turn if it gets damaged, too: the cause is probably the disk, and another new file
  // would not help.
  replaced_ = true;
  const QString now = QDateTime::fromMSecsSinceEpoch(Clock::instance().now()).toString("yyyyMMdd-HHmmss");
  QString aside = file_ + ".damaged-" + now;
  for (int count = 2; QFile::exists(aside); ++count) aside = QString("%1.damaged-%2-%3").arg(file_, now).arg(count);
  if (!moveDatabase(file_, aside)) return removeDatabase(rescued);
  moveDatabase(rescued, file_);
  DLogger::log("damaged database, kept as " + aside, DLogger::WARN);
  // Broadcast on the main thread: at once if this is the main thread, else later.
  QMetaObject::invokeMethod(QCoreApplication::instance(),
                            [aside] { Framework::getInstance().broadcast(SqlHealth::RESCUED, aside); });
}

bool SqlDatabase::takeRowsOf(const QString& other, qint64 most) {
  // Use no write-ahead log: it would contain all rows a second time, and a nearly full disk has no room for that.
  connection().exec("PRAGMA journal_mode = DELETE");
  createTables();
  SqlTransaction transaction(*this);
  const bool isWhole = rescueRows(other, connection(), most);
  transaction.commit();
  return isWhole;
}

void SqlDatabase::insertInto(const char* table, const char* columns, const SqlFields& fields) {
  std::string names, marks;
  for (const auto& [name, value] : fields) {
    names += (names.empty() ? "" : ", ") + checkedName(columns, name);
    marks += marks.empty() ? "?" : ", ?";
  }
  const Prepared statement(*this,
                           std::string("INSERT OR REPLACE INTO ") + table + " (" + names + ") VALUES (" + marks + ")");
  for (int at = 0; at < int(fields.size()); ++at) bind(*statement, at + 1, fields[size_t(at)].second);
  statement->exec();
}

int SqlDatabase::updateIn(const char* table, const char* columns, const SqlFields& fields, const char* where,
                          const SqlValue& value) {
  if (fields.empty()) return 0;
  std::string set;
  for (const auto& field : fields) set += (set.empty() ? "" : ", ") + checkedName(columns, field.first) + " = ?";
  const Prepared statement(*this, std::string("UPDATE ") + table + " SET " + set + " WHERE " + where + " = ?");
  int at = 0;
  for (const auto& field : fields) bind(*statement, ++at, field.second);
  bind(*statement, ++at, value);
  return statement->exec();
}

qint64 SqlDatabase::nextUnusedTime(std::string_view table, std::string_view column, qint64 time) {
  // Do not try one time after the other: thousands of rows may have consecutive times. Each step continues after the
  // last taken time within the next second, and may skip free times before it.
  constexpr qint64 STEP = 1000;
  const std::string taken = join({"SELECT 1 FROM ", table, " WHERE ", column, " = ?"}),
                    last = join({"SELECT max(", column, ") FROM ", table, " WHERE ", column, " BETWEEN ? AND ?"});
  while (number(taken, time)) time = std::max(time, number(last, time, time + STEP).value_or(0)) + 1;
  return time;
}

SqlDatabase::Prepared::Prepared(SqlDatabase& database, std::string_view sql) {
  SQLite::Database& connection = database.connection();
  if (const auto kept = database.prepared_.find(sql); kept != database.prepared_.end()) {
    statement_ = kept->second;
    return;
  }
  const std::string text(sql);
  statement_ = std::make_shared<SQLite::Statement>(connection, text);
  database.prepared_.emplace(text, statement_);
}

SqlDatabase::Prepared::~Prepared() {
  statement_->tryReset();
  statement_->clearBindings();
}

SqlTransaction::SqlTransaction(SqlDatabase& database) : database_(database) {
  database_.connection().exec(database_.transactions_ == 0 ? "BEGIN" : "SAVEPOINT part");
  ++database_.transactions_;
}

bool SqlTransaction::isAlive() const {
  return open_ && database_.connection_ && !sqlite3_get_autocommit(database_.connection_->getHandle());
}

void SqlTransaction::commit() {
  database_.connection_->exec(database_.transactions_ == 1 ? "COMMIT" : "RELEASE part");
  open_ = false;
}

SqlTransaction::~SqlTransaction() {
  if (isAlive())
    database_.connection_->tryExec(database_.transactions_ == 1 ? "ROLLBACK" : "ROLLBACK TO part; RELEASE part");
  --database_.transactions_;
}

}  // namespace velmora
