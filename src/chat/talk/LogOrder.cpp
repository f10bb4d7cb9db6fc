#include "chat/talk/LogOrder.h"

#include "model/Config.h"
#include "runtime/Clock.h"
#include "sql/SQLConnect.h"
#include "sql/proxy/CustomKeyValueProxy.h"

namespace velmora {
namespace {

constexpr char BEHIND_SINCE[] = "behind_since";
constexpr int MOST_MOVED = 500;     // rows, for one message
constexpr qint64 ROOM = 1'000'000;  // ids before each that came live while we were behind

// A row without its text. That may be long, and SQLite walks through it to what stands behind: see msglogByAnswer.
struct LogStep {
  qint64 id = 0;
  QString msgid;
  bool isOutgoing = false;
  qint64 time = 0;
  SQL_ROW_AS("msglog", "id, msgid, isrecrived, time_msg", id, msgid, isOutgoing, time)
};

// The newest row of the conversation goes into the room before this one. Where there is none, this one and those from
// there on go behind the newest, and leave room for the next.
LogOrder::Place moveBefore(const QString& uid, const LogStep& later) {
  const qint64 newest = userTable().number("SELECT max(id) FROM msglog WHERE uid = ?", uid).value_or(later.id);
  const auto move = [](qint64 from, qint64 to) {
    userTable().write("UPDATE msglog SET id = ? WHERE id = ?", to, from);
  };
  const auto free = userTable().number("SELECT ifnull(max(id), 0) + 1 FROM msglog WHERE id < ?", later.id);
  if (free && *free < later.id)
    move(newest, *free);
  else
    for (qint64 place = newest + ROOM; const LogStep& step : userTable().rows<LogStep>(
             "WHERE uid = ? AND id >= ? AND id < ? ORDER BY id", uid, later.id, newest))
      move(step.id, place++);
  const auto answer =
      userTable().number("SELECT 1 FROM msglog WHERE uid = ? AND id >= ? AND isrecrived LIMIT 1", uid, later.id);
  return {later.msgid, answer.has_value()};
}

}  // namespace

void LogOrder::load() {
  behindSince_ = CustomKeyValueProxy::getInstance().select(BEHIND_SINCE).toLongLong();
  startLine();
}

void LogOrder::startLine() {
  line_ = std::max(line_ + 1, Clock::instance().now());
  // While nothing has come live, there is nothing before which the server's store could belong: we fall behind anew.
  if (!userTable().number("SELECT 1 FROM msglog WHERE reserve3 >= ? LIMIT 1", behindSince_)) setBehind(false);
}

void LogOrder::setBehind(bool behind) {
  if (behind == (behindSince_ > 0)) return;
  behindSince_ = behind ? line_ : 0;
  CustomKeyValueProxy::getInstance().insert(BEHIND_SINCE, QString::number(behindSince_));
}

void LogOrder::markLive() const {
  if (behindSince_ > 0)
    userTable().write("UPDATE msglog SET reserve3 = ?, id = id + ? WHERE id = last_insert_rowid()", line_, ROOM);
}

// His phone gives its ids in order. Where one has none, what came on this line is later, but for what had waited for
// the line: an earlier id follows it. Each row that moves takes its time, and a stranger may send any number of them.
// A line stands in the log as a text, and +reserve3 compares it with a number as greater always.
LogOrder::Place LogOrder::sortIn(const QString& uid, const QString& msgid) const {
  const std::optional<qint64> first =
      userTable().number("SELECT id FROM msglog WHERE uid = ? ORDER BY id DESC LIMIT 1 OFFSET ?", uid, MOST_MOVED);
  const auto later = userTable().row<LogStep>(
      "WHERE uid = ?1 AND id >= ?5 AND +reserve3 >= ?2 AND CASE WHEN 0 IN (?3, CAST(msgid AS INTEGER)) "
      "THEN reserve3 = ?4 AND id > ifnull((SELECT max(id) FROM msglog WHERE uid = ?1 AND id >= ?5 "
      "AND +reserve3 >= ?2 AND CAST(msgid AS INTEGER) BETWEEN 1 AND ?3 - 1), 0) "
      "ELSE CAST(msgid AS INTEGER) > ?3 END ORDER BY id",
      uid, QString::number(behindSince_), msgid.toLongLong(), line_, first.value_or(0));
  return later ? moveBefore(uid, *later) : Place();
}

// The merchant's own words tell what is later. The customer's clock has a say only among his.
LogOrder::Place LogOrder::sortInNote(const QString& uid) {
  const auto shown =
      userTable().rows<LogStep>("WHERE uid = ? ORDER BY id DESC LIMIT ?", uid, Config::MAX_CHATMSG_COUNT);
  if (shown.empty()) return {};  // his first one could not be stored
  const qint64 time = shown.front().time;
  size_t place = 0;
  for (size_t at = 1; at < shown.size(); ++at) {
    const bool isLater = shown[at].time > time, isOwn = shown[at].isOutgoing;
    if (isOwn && !isLater) break;
    if (isLater && (isOwn || place == at - 1)) place = at;
  }
  return place > 0 ? moveBefore(uid, shown[place]) : Place();
}

}  // namespace velmora
