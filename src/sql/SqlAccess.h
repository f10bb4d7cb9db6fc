#pragma once

#include <functional>

#include "sql/SqlDatabase.h"

namespace velmora {

// How some table proxies log an error: its number and its text. The others log only the number, mostly by ERROR_LINE.
inline constexpr char SQL_ERROR_LINE[] = "SQLError: %1 %2";

// Runs SQL statements and catches their exceptions: if a statement fails, the error is logged, and the call returns
// false or an empty result.
class SqlAccess {
 public:
  static constexpr char ERROR_LINE[] = "SQLError: %1";

  // In `errorLine`, %1 stands for the error's number and %2 for its text.
  explicit SqlAccess(SqlDatabase& database, QString errorLine = ERROR_LINE)
      : database_(database), errorLine_(std::move(errorLine)) {}

  // Runs `work` and returns its result; an empty result after an error. `work` may run twice: if the file is damaged,
  // the file is repaired before the second run.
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

  // Runs `work` in one transaction, which makes storing many rows much faster. If a statement fails, returns false and
  // stores nothing. `work` may run twice: if the file is damaged, the file is repaired before the second run. So send
  // events and the like after this call, and not in `work`.
  [[nodiscard]] bool together(const std::function<void()>& work) const;

  template <class... Values>
  bool write(std::string_view sql, const Values&... values) const {
    return attempt([&](SqlDatabase& database) {
      database.write(sql, values...);
      return true;
    });
  }
  // Runs the statement once for each of the values. If it fails for one value, nothing is changed.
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
  // Sets these columns in the row with this key, and leaves the row's other columns as they are. Adds the row if there
  // is none: `fields` must contain the key, too.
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
  // Logs the error. Returns true if another try may succeed, because a damaged file is going to be replaced.
  bool failed(const SQLite::Exception& error) const;

  SqlDatabase& database_;
  QString errorLine_;
};

}  // namespace velmora
