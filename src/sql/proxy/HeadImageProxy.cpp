#include "sql/proxy/HeadImageProxy.h"

#include "runtime/Clock.h"
#include "sql/SQLConnect.h"

namespace velmora {

bool HeadImageProxy::insert_HeadImage(const QString& uid, int urlIndex, int matrixIndex) {
  return userTable(SQL_ERROR_LINE)
      .write("INSERT OR REPLACE INTO headimage(uid, urlIndex, matrixIndex, time) VALUES (?, ?, ?, ?)", uid, urlIndex,
             matrixIndex, Clock::instance().now());
}

std::vector<HeadImageRow> HeadImageProxy::select_headImageByLen(int count) {
  return userTable(SQL_ERROR_LINE).rows<HeadImageRow>("ORDER BY time DESC, rowid DESC LIMIT ?", count);
}

std::optional<HeadImageRow> HeadImageProxy::check_headImageByUid(const QString& uid) {
  return userTable(SQL_ERROR_LINE).row<HeadImageRow>("WHERE uid = ?", uid);
}

bool HeadImageProxy::delete_headImageByUid(const QString& uid) {
  return userTable(SQL_ERROR_LINE).write("DELETE FROM headimage WHERE uid = ?", uid);
}

}  // namespace velmora
