#include "sql/proxy/PublishProxy.h"

#include "runtime/Clock.h"
#include "sql/SQLConnect.h"

namespace velmora {

bool PublishProxy::insertPublishData(const PublishData& data) {
  return userTable().write(SqlDatabase::join({"INSERT OR REPLACE INTO publish(", PublishRow::COLUMNS,
                                              ") VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)"}),
                           data.msgId, data.uid, data.type, Clock::instance().now(), data.data, data.isPublished,
                           data.cityId, data.isVIP, data.title, data.description, data.phone, data.contacts,
                           data.imageURL, data.cateName, data.childDes);
}

bool PublishProxy::deletePublishInfo(const QString& msgId) {
  return userTable().write("DELETE FROM publish WHERE msgid = ?", msgId);
}

std::vector<PublishRow> PublishProxy::selectPublishMsgByUid(const QString& uid) {
  return userTable().rows<PublishRow>("WHERE uid = ?", uid);
}

std::vector<PublishRow> PublishProxy::selectPublishMsgById(const QString& msgId) {
  return userTable().rows<PublishRow>("WHERE msgid = ?", msgId);
}

std::vector<PublishRow> PublishProxy::selectUnpublishMsgByType(const QString& uid, int type) {
  return userTable().rows<PublishRow>("WHERE uid = ? AND type = ? AND NOT isPublished", uid, type);
}

std::vector<PublishRow> PublishProxy::selectPublishMsgByType(const QString& uid, int type, int count) {
  return userTable().rows<PublishRow>(
      "WHERE uid = ? AND type = ? AND isPublished ORDER BY time DESC, rowid DESC LIMIT ?", uid, type, count);
}

bool PublishProxy::updataPublishMsg(const QString& msgId, const SqlFields& fields) {
  return userTable().update<PublishRow>(fields, "msgid", msgId);
}

}  // namespace velmora
