#pragma once

#include <functional>

#include "sql/SqlDatabase.h"

namespace velmora {

// How most tables log a failure: its number and its details.
inline constexpr char SQL_ERROR_LINE[] = "SQLError: %1 %2";

// What table proxies see of a database: no error leaves it. A failed statement leaves a line in the debug log and
// answers false, or nothing.
class SqlAccess {
 public:
  static constexpr char ERROR_LINE[] = "SQLError: %1";

  // In the line, %1 stands for the error's number and %2 for its text.
  explicit SqlAccess(SqlDatabase& database, QString errorLine = ERROR_LINE)
      : database_(database), errorLine_(std::move(errorLine)) {}

  // Several steps on the database as one piece of work.
  template <class Work>
  std::invoke_result_t<Work, SqlDatabase&> attempt(Work work) const {
    for (bool isFirst = true;; isFirst = false) {
      try {
        return work(database_);
      } catch (const SQLite::Exception& error) {
        if (!failed(error) || !isFirst) return {};
      }
    }
  }

  // Puts all that the work writes onto the disk at one go, which takes no longer than for a single row. False when any
  // of its statements failed, or the commit: then none of it is kept. Work that meets a damaged file runs a second time
  // on the repaired one, so whatever must happen once comes after the call.
  [[nodiscard]] bool together(const std::function<void()>& work) const;

  template <class... Values>
  bool write(std::string_view sql, const Values&... values) const {
    return attempt([&](SqlDatabase& database) {
      database.write(sql, values...);
      return true;
    });
  }
  // The same statement for each of the values, or for none of them.
  template <class Values>
  bool writeEach(std::string_view sql, const Values& values) const {
    return attempt([&](SqlDatabase& database) {
      SqlTransaction transaction(database);
      for (const auto& value : values) database.write(sql, value);
      transaction.commit();
      return true;
    });
  }
  template <class Row>
  bool insert(const SqlFields& fields) const {
    return attempt([&](SqlDatabase& database) {
      database.insert<Row>(fields);
      return true;
    });
  }
  template <class Row>
  bool update(const SqlFields& fields, const char* where, const SqlValue& value) const {
    return attempt([&](SqlDatabase& database) {
      database.update<Row>(fields, where, value);
      return true;
    });
  }
  template <class Row, class Keys>
  bool updateEach(const SqlFields& fields, const char* where, const Keys& keys) const {
    return attempt([&](SqlDatabase& database) {
      SqlTransaction transaction(database);
      for (const auto& key : keys) database.update<Row>(fields, where, key);
      transaction.commit();
      return true;
    });
  }
  // Sets these columns in the row with this key and leaves its others as they are; adds the row when there is none.
  template <class Row>
  bool save(const SqlFields& fields, const char* key, const SqlValue& value) const {
    return attempt([&](SqlDatabase& database) {
      if (database.update<Row>(fields, key, value) == 0) database.insert<Row>(fields);
      return true;
    });
  }

  template <class Row, class... Values>
  std::vector<Row> rows(std::string_view rest, const Values&... values) const {
    return attempt([&](SqlDatabase& database) { return database.rows<Row>(rest, values...); });
  }
  template <class Row, class... Values>
  std::optional<Row> row(std::string_view rest, const Values&... values) const {
    auto found = rows<Row>(SqlDatabase::join({rest, " LIMIT 1"}), values...);
    return found.empty() ? std::nullopt : std::optional(std::move(found.front()));
  }
  template <class... Values>
  std::optional<qint64> number(std::string_view sql, const Values&... values) const {
    return attempt([&](SqlDatabase& database) { return database.number(sql, values...); });
  }

 private:
  // True when another try may do better.
  bool failed(const SQLite::Exception& error) const;

  SqlDatabase& database_;
  QString errorLine_;
};

}  // namespace velmora
