#include "sql/proxy/ImageAssistantProxy.h"

#include "sql/SQLConnect.h"

namespace velmora {

ImageAssistantProxy& ImageAssistantProxy::getInstance() {
  static ImageAssistantProxy instance;
  return instance;
}

namespace {}

bool ImageAssistantProxy::insert(const ImageAssistantRow& row) {
  return userTable(SQL_ERROR_LINE)
      .write("INSERT INTO imageassistant(time, md5, uid, img, status) VALUES (?, ?, ?, ?, ?)", row.time, row.md5,
             row.uid, row.img, row.status);
}

bool ImageAssistantProxy::update(int status, const QString& md5) {
  return userTable(SQL_ERROR_LINE).write("UPDATE imageassistant SET status = ? WHERE md5 = ?", status, md5);
}

std::vector<ImageAssistantRow> ImageAssistantProxy::check() {
  return userTable(SQL_ERROR_LINE).rows<ImageAssistantRow>("ORDER BY time DESC");
}

bool ImageAssistantProxy::del(const QString& md5) {
  return userTable().write("DELETE FROM imageassistant WHERE md5 = ?", md5);
}

}  // namespace velmora
