#pragma once

#include <SQLiteCpp/SQLiteCpp.h>

#include <QtCore/QString>
#include <concepts>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <tuple>
#include <variant>
#include <vector>

namespace velmora {

// Maps a struct to the rows of a table. The struct's fields have the names of the columns, in any order:
//
//   struct ChatFastReplyRow {
//     qint64 id = 0;
//     QString content;
//     SQL_ROW("chatfastreply", id, content)
//   };
#define SQL_ROW(table, ...) SQL_ROW_AS(table, #__VA_ARGS__, __VA_ARGS__)
// Like SQL_ROW, for fields whose names differ from the names of their columns:
//   SQL_ROW_AS("mark", "markname, bool", markname, isSet)
#define SQL_ROW_AS(table, names, ...)      \
  static constexpr char TABLE[] = table;   \
  static constexpr char COLUMNS[] = names; \
  auto columns() {                         \
    return std::tie(__VA_ARGS__);          \
  }

// SqlFields are values to write, each with the name of its column. A name that the struct's SQL_ROW does not list is
// refused, since any other text could change what the SQL statement does.
using SqlValue = std::variant<qint64, QString>;
using SqlFields = std::vector<std::pair<QString, SqlValue>>;

// A database file and the app's connection to it, which is opened at the first use. Without a file name, the database
// is in memory. Errors are thrown as SQLite::Exception; SqlAccess catches them.
//
// A damaged file is renamed, and a new file takes its place, with all rows that could still be read.
class SqlDatabase {
 public:
  // Takes the statements that create the tables and indexes. They run at each start, so write them with IF NOT EXISTS.
  explicit SqlDatabase(std::span<const char* const> tables) : tables_(tables) {}

  // Sets the file to use. If it is another file than before, closes the connection.
  void setFile(const QString& file);
  const QString& file() const { return file_; }
  bool isOpen() const { return connection_ != nullptr; }
  void close();

  SQLite::Database& connection();
  // Creates the tables that are missing. If the disk has no room for them, each later use of the database tries again.
  // A file in which a table lacks a column counts as damaged.
  void createTables();
  // Copies up to `most` rows of another file, which may be damaged, into this new database. Returns false if rows may
  // be missing. Throws if this database cannot be written, or the other one cannot be read at the moment.
  bool takeRowsOf(const QString& other, qint64 most = std::numeric_limits<qint64>::max());
  // Records an error. Returns true if the file is damaged and will be replaced before the next statement.
  bool noteError(const SQLite::Exception& error);
  qint64 errorCount() const { return errors_; }

  // Runs a statement that writes. A null text is stored as an empty one.
  template <class... Values>
  void write(std::string_view sql, const Values&... values) {
    const Prepared statement(*this, sql);
    bindAll(*statement, values...);
    while (statement->executeStep()) {
    }
  }

  // Returns the selected rows. `rest` is the end of the SELECT statement, such as "WHERE uid = ? ORDER BY id".
  template <class Row, class... Values>
  std::vector<Row> rows(std::string_view rest, const Values&... values) {
    std::vector<Row> found;
    read<Row>([&]() -> Row& { return found.emplace_back(); }, rest, values...);
    return found;
  }
  // Like rows(), but returns shared pointers to the rows.
  template <class Row, class... Values>
  std::vector<std::shared_ptr<Row>> records(std::string_view rest, const Values&... values) {
    std::vector<std::shared_ptr<Row>> found;
    read<Row>([&]() -> Row& { return *found.emplace_back(std::make_shared<Row>()); }, rest, values...);
    return found;
  }

  // Returns the one number that the statement selects; nullopt if there is no row or the value is NULL.
  template <class... Values>
  std::optional<qint64> number(std::string_view sql, const Values&... values) {
    const Prepared statement(*this, sql);
    bindAll(*statement, values...);
    if (!statement->executeStep() || statement->getColumn(0).isNull()) return {};
    return statement->getColumn(0).getInt64();
  }

  // Adds a row with these columns, and replaces one with the same key.
  template <class Row>
  void insert(const SqlFields& fields) {
    insertInto(Row::TABLE, Row::COLUMNS, fields);
  }
  // Sets these columns in all rows whose column `where` has this value. Returns the number of these rows.
  template <class Row>
  int update(const SqlFields& fields, const char* where, const SqlValue& value) {
    return updateIn(Row::TABLE, Row::COLUMNS, fields, where, value);
  }

  static std::string join(std::initializer_list<std::string_view> parts) {
    std::string whole;
    for (const auto part : parts) whole += part;
    return whole;
  }

  // Returns `time` if no row of the table has this time in `column`, or else a later time that is free. Use it for rows
  // that are identified by their time.
  qint64 nextUnusedTime(std::string_view table, std::string_view column, qint64 time);

 private:
  // A statement that is compiled at its first use, and then kept in `prepared_` for the next ones. The destructor
  // resets it.
  class Prepared {
   public:
    Prepared(SqlDatabase& database, std::string_view sql);
    ~Prepared();
    SQLite::Statement& operator*() const { return *statement_; }
    SQLite::Statement* operator->() const { return statement_.get(); }

   private:
    std::shared_ptr<SQLite::Statement> statement_;
  };

  template <class Row, class Add, class... Values>
  void read(Add add, std::string_view rest, const Values&... values) {
    const Prepared statement(*this, join({"SELECT ", Row::COLUMNS, " FROM ", Row::TABLE, " ", rest}));
    bindAll(*statement, values...);
    while (statement->executeStep())
      std::apply([&, at = 0](auto&... fields) mutable { (take(statement->getColumn(at++), fields), ...); },
                 add().columns());
  }

  template <class... Values>
  static void bindAll(SQLite::Statement& statement, const Values&... values) {
    [[maybe_unused]] int at = 0;
    (bind(statement, ++at, values), ...);
  }
  static void bind(SQLite::Statement& statement, int at, const QString& text) {
    statement.bind(at, text.toStdString());
  }
  static void bind(SQLite::Statement& statement, int at, const SqlValue& value) {
    std::visit([&](const auto& held) { bind(statement, at, held); }, value);
  }
  static void bind(SQLite::Statement& statement, int at, std::integral auto number) {
    statement.bind(at, int64_t(number));
  }

  static void take(const SQLite::Column& column, QString& field) {
    if (const char* text = column.isNull() ? nullptr : column.getText()) field = QString::fromUtf8(text, column.size());
  }
  template <class Number>
  requires std::integral<Number> || std::is_enum_v<Number>
  static void take(const SQLite::Column& column, Number& field) { field = Number(column.getInt64()); }

  void insertInto(const char* table, const char* columns, const SqlFields& fields);
  int updateIn(const char* table, const char* columns, const SqlFields& fields, const char* where,
               const SqlValue& value);
  void open();
  void runTableStatements();
  void replaceFile();

  std::span<const char* const> tables_;
  QString file_;
  std::unique_ptr<SQLite::Database> connection_;
  std::map<std::string, std::shared_ptr<SQLite::Statement>, std::less<>> prepared_;
  bool damaged_ = false;
  bool replaced_ = false;
  bool lacksTables_ = false;
  qint64 errors_ = 0;
  friend class SqlTransaction;
  int transactions_ = 0;
};

// A transaction. Its destructor undoes everything that was written in it, unless commit() was called. If an outer
// transaction is undone, its inner ones are undone, too, even after their commit().
class SqlTransaction {
 public:
  explicit SqlTransaction(SqlDatabase& database);
  SqlTransaction(const SqlTransaction&) = delete;
  SqlTransaction& operator=(const SqlTransaction&) = delete;
  ~SqlTransaction();

  void commit();
  // Whether the transaction can still be committed. SQLite may have undone it by itself, as on a full disk.
  bool isAlive() const;

 private:
  SqlDatabase& database_;
  bool open_ = true;
};

}  // namespace velmora
