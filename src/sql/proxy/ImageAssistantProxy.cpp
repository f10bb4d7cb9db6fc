#include "sql/proxy/ImageAssistantProxy.h"

#include "sql/SQLConnect.h"

namespace velmora {

bool ImageAssistantProxy::insert(const ImageAssistantRow& row) {
  return userTable(SQL_ERROR_LINE)
      .write("INSERT INTO imageassistant(time, md5, uid, img, status) VALUES (?, ?, ?, ?, ?)", row.time, row.md5,
             row.uid, row.img, row.status);
}

bool ImageAssistantProxy::update(int status, qint64 time, const QString& md5) {
  return userTable(SQL_ERROR_LINE)
      .write("UPDATE imageassistant SET status = ? WHERE time = ? AND md5 = ?", status, time, md5);
}

std::vector<ImageAssistantRow> ImageAssistantProxy::check() {
  return userTable(SQL_ERROR_LINE).rows<ImageAssistantRow>("ORDER BY time DESC, rowid DESC");
}

bool ImageAssistantProxy::del(qint64 time, const QString& md5) {
  return userTable().write("DELETE FROM imageassistant WHERE time = ? AND md5 = ?", time, md5);
}

bool ImageAssistantProxy::isUnused(const QString& md5) {
  return userTable().number("SELECT COUNT(*) FROM imageassistant WHERE md5 = ?", md5) == 0;
}

}  // namespace velmora
