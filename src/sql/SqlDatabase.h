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

// Makes a struct the record of a table's row. Its fields bear the names of the columns, in any order:
//
//   struct ChatFastReplyRow {
//     qint64 id = 0;
//     QString content;
//     SQL_ROW("chatfastreply", id, content)
//   };
#define SQL_ROW(table, ...) SQL_ROW_AS(table, #__VA_ARGS__, __VA_ARGS__)
// The same for fields that bear other names than their columns.
#define SQL_ROW_AS(table, names, ...)      \
  static constexpr char TABLE[] = table;   \
  static constexpr char COLUMNS[] = names; \
  auto columns() {                         \
    return std::tie(__VA_ARGS__);          \
  }

// Columns by name with what goes into them. Names are checked against the table's own before a statement is made.
using SqlValue = std::variant<qint64, QString>;
using SqlFields = std::vector<std::pair<QString, SqlValue>>;

// One database file and the one connection to it, which opens when it is first needed. An empty file name stands for a
// database in memory. Errors come as SQLite::Exception: table proxies go through SqlAccess, which stops them.
//
// A damaged file is kept aside under another name. A new one takes its place, with every row that could still be read.
class SqlDatabase {
 public:
  // The statements that make its tables; they must stand running again.
  explicit SqlDatabase(std::span<const char* const> tables) : tables_(tables) {}

  // Closes the connection when it is to another file.
  void setFile(const QString& file);
  const QString& file() const { return file_; }
  bool isOpen() const { return connection_ != nullptr; }
  void close();

  SQLite::Database& connection();
  // Runs the statements in order up to the first that fails. Where the disk had no room for a table, each later use
  // tries again. A file in which a table of ours lacks a column counts as damaged.
  void createTables();
  // Puts every row of the other file that can be read into the tables of this one, which is new. False when the other
  // one is not whole, or has more than that; it throws where this one cannot be written.
  bool takeRowsOf(const QString& other, qint64 most = std::numeric_limits<qint64>::max());
  // Tells of an error. True when it means that the file is damaged: the next statement runs on a new one.
  bool noteError(const SQLite::Exception& error);
  qint64 errorCount() const { return errors_; }

  // A null text is written as an empty one.
  template <class... Values>
  void write(std::string_view sql, const Values&... values) {
    const Prepared statement(*this, sql);
    bindAll(*statement, values...);
    while (statement->executeStep()) {
    }
  }

  // The rows that the rest of the statement asks for: "WHERE uid = ? ORDER BY id".
  template <class Row, class... Values>
  std::vector<Row> rows(std::string_view rest, const Values&... values) {
    std::vector<Row> found;
    read<Row>([&]() -> Row& { return found.emplace_back(); }, rest, values...);
    return found;
  }
  // The same for records that are shared.
  template <class Row, class... Values>
  std::vector<std::shared_ptr<Row>> records(std::string_view rest, const Values&... values) {
    std::vector<std::shared_ptr<Row>> found;
    read<Row>([&]() -> Row& { return *found.emplace_back(std::make_shared<Row>()); }, rest, values...);
    return found;
  }

  // The one number that the statement asks for; none when there is no row or it is NULL.
  template <class... Values>
  std::optional<qint64> number(std::string_view sql, const Values&... values) {
    const Prepared statement(*this, sql);
    bindAll(*statement, values...);
    if (!statement->executeStep() || statement->getColumn(0).isNull()) return {};
    return statement->getColumn(0).getInt64();
  }

  // Adds a row with these columns, in place of one with the same key.
  template <class Row>
  void insert(const SqlFields& fields) {
    insertInto(Row::TABLE, Row::COLUMNS, fields);
  }
  // Sets these columns in the rows that have this value in the other one. Returns how many there are.
  template <class Row>
  int update(const SqlFields& fields, const char* where, const SqlValue& value) {
    return updateIn(Row::TABLE, Row::COLUMNS, fields, where, value);
  }

  static std::string join(std::initializer_list<std::string_view> parts) {
    std::string whole;
    for (const auto part : parts) whole += part;
    return whole;
  }

  // The time, or the next millisecond that no row of the table has in this column yet: rows that are known by their
  // time must not share it.
  qint64 nextUnusedTime(std::string_view table, std::string_view column, qint64 time);

 private:
  // A statement in use. SQLite has made it ready once and keeps it for the next time.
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

// All or nothing: what was written since it began is undone unless it is committed. Inside another transaction it is a
// part of that one.
class SqlTransaction {
 public:
  explicit SqlTransaction(SqlDatabase& database);
  SqlTransaction(const SqlTransaction&) = delete;
  SqlTransaction& operator=(const SqlTransaction&) = delete;
  ~SqlTransaction();

  void commit();
  // False once SQLite has undone everything by itself, as it may do on a full disk.
  bool isAlive() const;

 private:
  SqlDatabase& database_;
  bool open_ = true;
};

}  // namespace velmora
