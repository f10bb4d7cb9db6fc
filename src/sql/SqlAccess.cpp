#include "sql/SqlAccess.h"

#include "utils/ReportLog.h"

namespace velmora {

bool SqlAccess::failed(const SQLite::Exception& error) const {
  ReportLog::mtrace(QString(errorLine_)
                        .replace("%1", QString::number(error.getExtendedErrorCode()))
                        .replace("%2", error.getErrorStr() + QString(" ") + error.what()));
  return database_.noteError(error);
}

bool SqlAccess::together(const std::function<void()>& work) const {
  std::optional<SqlTransaction> transaction;
  try {
    transaction.emplace(database_);
  } catch (const SQLite::Exception& error) {
    failed(error);  // each row by itself, then
  }
  work();
  if (!transaction) return true;
  if (!transaction->isAlive()) return false;
  try {
    transaction->commit();
    return true;
  } catch (const SQLite::Exception& error) {
    failed(error);
    return false;
  }
}

}  // namespace velmora
