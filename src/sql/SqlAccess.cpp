#include "sql/SqlAccess.h"

#include "utils/ReportLog.h"

namespace velmora {

bool SqlAccess::failed(const SQLite::Exception& error) const {
  ReportLog::mtrace(QString(errorLine_)
                        .replace("%1", QString::number(error.getExtendedErrorCode()))
                        .replace("%2", error.getErrorStr() + QString(" ") + error.what()));
  return database_.noteError(error);
}

}  // namespace velmora
