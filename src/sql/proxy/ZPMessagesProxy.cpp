#include "sql/proxy/ZPMessagesProxy.h"

#include "runtime/DLogger.h"
#include "sql/SQLConnect.h"

namespace velmora {

namespace {

constexpr char READ_LINE[] = "招聘消息流获取本地数据失败，details%2";
constexpr char COUNT_LINE[] = "招聘消息流获取本地数据条数失败，details%2";
constexpr char TIME_LINE[] = "招聘消息流获取本地数据最大时间戳失败，details%2";
constexpr char DELETE_LINE[] = "招聘消息流数据库，删除数据失败, detailID:%1, details:%2";
constexpr char UPDATE_LINE[] = "招聘消息流数据库，更新数据失败, detailID:%1, details:%2";
constexpr char CLEAR_LINE[] = "招聘消息流数据库，清空表失败, detailID:%1, details:%2";

struct Row : ZPResumeVo {
  SQL_ROW_AS("zpmessages",
             "resumeid, name, ruserid, business, sex, age, applyposition, sortid, phone, educational, url, type, "
             "isfree, isread, isdel, id, experience",
             resumeID, name, ruserId, district, sex, age, applyJob, sortDate, Phone, educational, url, type, isGive,
             isRead, isClose, id, experience)
};

void write(SqlDatabase& database, const ZPResumeVo& card) {
  database.write(SqlDatabase::join({"INSERT OR REPLACE INTO zpmessages(", Row::COLUMNS,
                                    ") VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)"}),
                 card.resumeID, card.name, card.ruserId, card.district, card.sex, card.age, card.applyJob,
                 card.sortDate, card.Phone, card.educational, card.url, card.type, card.isGive, card.isRead,
                 card.isClose, card.id, card.experience);
}

}  // namespace

bool ZPMessagesProxy::insertData(const ZPResumeVo& card) {
  const bool stored =
      userTable("招聘消息流数据插入失败！").attempt([&](SqlDatabase& database) { return write(database, card), true; });
  if (!stored) return false;
  DLogger::log("招聘消息流数据插入数据库成功！name=" + card.name);
  deleteDataRemainCount(MAX_DATAS);
  return true;
}

bool ZPMessagesProxy::MultiInsertDatas(const std::vector<std::shared_ptr<ZPResumeVo>>& cards, bool alone) {
  if (cards.empty()) return true;
  const bool stored = userTable("消息流批量插入失败").attempt([&](SqlDatabase& database) {
    SqlTransaction transaction(database);
    if (alone) database.write("DELETE FROM zpmessages");
    for (const auto& card : cards) write(database, *card);
    transaction.commit();
    return true;
  });
  if (stored) DLogger::log("消息流数据库插入成功！");
  return stored;
}

std::vector<std::shared_ptr<ZPResumeVo>> ZPMessagesProxy::getData(int count) {
  const auto rows = userTable(READ_LINE).attempt(
      [&](SqlDatabase& database) { return database.records<Row>("ORDER BY sortid DESC LIMIT ?", count); });
  return {rows.begin(), rows.end()};
}

qint64 ZPMessagesProxy::getMaxTime() {
  return userTable(TIME_LINE)
      .attempt([](SqlDatabase& database) {
        return std::optional(database.number("SELECT max(sortid) FROM zpmessages").value_or(0));
      })
      .value_or(-1);
}

int ZPMessagesProxy::getTotalCount() {
  return int(userTable(COUNT_LINE).number("SELECT count(*) FROM zpmessages").value_or(0));
}

bool ZPMessagesProxy::deleteData(qint64 resumeId, const QString& rUserId) {
  return userTable(DELETE_LINE).write("DELETE FROM zpmessages WHERE resumeid = ? AND ruserid = ?", resumeId, rUserId);
}

bool ZPMessagesProxy::updateDataTime(qint64 resumeId, qint64 sortId, const QString& rUserId) {
  return userTable(UPDATE_LINE)
      .write("UPDATE zpmessages SET sortid = ? WHERE resumeid = ? AND ? IN ('', ruserid)", sortId, resumeId, rUserId);
}

int ZPMessagesProxy::getDataCount(qint64 resumeId, const QString& rUserId) {
  return int(userTable(READ_LINE)
                 .number("SELECT count(*) FROM zpmessages WHERE resumeid = ? AND ? IN ('', ruserid)", resumeId, rUserId)
                 .value_or(0));
}

bool ZPMessagesProxy::deleteDataRemainCount(quint32 count) {
  if (count == 0) return false;
  return userTable(DELETE_LINE)
      .write("DELETE FROM zpmessages WHERE rowid NOT IN (SELECT rowid FROM zpmessages ORDER BY sortid DESC LIMIT ?)",
             count);
}

bool ZPMessagesProxy::clearTable() {
  return userTable(CLEAR_LINE).write("DELETE FROM zpmessages");
}

}  // namespace velmora
