#include "chat/talk/LogOrder.h"

#include "model/Config.h"
#include "runtime/Clock.h"
#include "sql/SQLConnect.h"
#include "sql/proxy/CustomKeyValueProxy.h"

namespace velmora {
namespace {

constexpr char BEHIND_SINCE[] = "behind_since";
constexpr int MOST_MOVED = 500;     // a late message moves up by this many rows at most: moving rows takes time
constexpr qint64 ROOM = 1'000'000;  // ids left free before a live message, for older messages that arrive later

// A row of the message log without the message's text, so that long texts are not copied. SQLite still reads through
// the text to the columns after it, which takes time: see msglogByAnswer.
struct LogStep {
  qint64 id = 0;
  QString msgid;
  bool isOutgoing = false;
  qint64 time = 0;
  SQL_ROW_AS("msglog", "id, msgid, isrecrived, time_msg", id, msgid, isOutgoing, time)
};

// Moves the newest row of the conversation directly before the row `later`. The rows are sorted by id, so it gets an id
// between those of `later` and of the row before.
// If no id is free there, the newest row keeps its id, and `later` and the rows after it get new ones. These begin ROOM
// above the newest row's id, which leaves ids free for further messages.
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
  // markLive() marks messages that were delivered at once. If it has marked none since behindSince_, no such message
  // can have overtaken those that wait on the server. Then reset behindSince_: the next setBehind(true) sets it to the
  // start of this connection.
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

// Places a message that has waited on the server above the first live message that is newer.
// - The newer message is the one with the higher id, since the customer's phone assigns ascending ids.
// - If one of the two has no numeric id, the live message counts as newer if it came on the current connection, and if
//   no live message below it has a lower id than the waiting message.
// - Only the last MOST_MOVED rows are searched, because moving rows takes time.
// - The connection (reserve3) is stored as text. Compare `+reserve3` only with a text: the "+" removes the column's
//   type, and SQLite then takes every text as greater than any number.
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

// Moves the note up from the end of the conversation, by its time. It goes above all of the merchant's own messages
// that are newer than the note. From there, it goes on above the customer's messages, as long as they are newer, too.
// The customer's clock may be wrong, so the times of their messages must not decide alone.
LogOrder::Place LogOrder::sortInNote(const QString& uid) {
  const auto shown =
      userTable().rows<LogStep>("WHERE uid = ? ORDER BY id DESC LIMIT ?", uid, Config::MAX_CHATMSG_COUNT);
  if (shown.empty()) return {};  // not even the note is there: it could not be stored, and the chat was empty before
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
