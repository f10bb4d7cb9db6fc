#include "sql/SqlAccess.h"

#include <sqlite3.h>

#include "runtime/DLogger.h"

namespace velmora {

bool SqlAccess::failed(const SQLite::Exception& error) const {
  DLogger::log(QString(errorLine_)
                   .replace("%1", QString::number(error.getExtendedErrorCode()))
                   .replace("%2", error.getErrorStr() + QString(" ") + error.what()),
               DLogger::WARN);
  return database_.noteError(error);
}

bool SqlAccess::together(const std::function<void()>& work) const {
  return attempt([&](SqlDatabase& database) {
    SqlTransaction transaction(database);
    const qint64 errors = database.errorCount();
    work();
    if (database.errorCount() != errors) throw SQLite::Exception("a part of the batch failed", SQLITE_ABORT);
    transaction.commit();
    return true;
  });
}

}  // namespace velmora
