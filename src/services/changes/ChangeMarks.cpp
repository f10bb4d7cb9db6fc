/*
 * Stores each sent change as one text row per key and answers which changes are still open.
 * close() only notes in memory up to which send time a key's marks are over; remove() later
 * carries this to the disk, and find() consults both. takeUntold() returns the marks that still
 * have a deed, and strips it from their rows only once it has been read.
 */
#include "services/changes/ChangeMarks.h"

#include "model/UserSession.h"
#include "runtime/Clock.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "ui/alerts/OnceRead.h"

namespace velmora {
namespace {

constexpr qint64 LASTS_MS = 24 * 3'600'000LL;  // then he knows
constexpr char PREFIX[] = "change/";

// "1766872800000 两居室", and on a line of its own "置顶"
QString textOf(const ChangeMarks::Mark& mark) {
  // simplified() removes line breaks from the name, so the first one in the row starts the deed.
  const QString text = QString::number(mark.since) + ' ' + mark.name.simplified();
  return mark.deed.isEmpty() ? text : text + '\n' + mark.deed;
}

ChangeMarks::Mark markOf(const QString& text) {
  const QString first = text.section('\n', 0, 0);
  return {first.section(' ', 0, 0).toLongLong(), first.section(' ', 1), text.section('\n', 1)};
}

bool isOld(const ChangeMarks::Mark& mark) {
  return Clock::instance().now() - mark.since >= LASTS_MS;
}

CustomKeyValueProxy& rows() {
  return CustomKeyValueProxy::getInstance();
}

}  // namespace

bool ChangeMarks::set(const QStringList& keys, const Mark& mark) {
  std::vector<KeyValueRow> all;
  for (const QString& key : keys) {
    // An earlier close() whose limit is at or after mark.since would hide the new mark.
    closed_.erase(key);
    all.push_back({PREFIX + key, textOf(mark)});
  }
  return rows().insertInfos(all);
}

std::optional<ChangeMarks::Mark> ChangeMarks::find(const QStringList& keys) const {
  std::optional<Mark> found;
  for (const QString& key : keys) {
    const Mark mark = markOf(rows().select(PREFIX + key));
    const auto closed = closed_.find(key);
    if (isOld(mark) || (closed != closed_.end() && closed->second >= mark.since)) continue;
    if (!found) found = mark;
    // Collects only keys of the same sending; another open mark with a different time is left out.
    if (mark.since == found->since) found->keys += key;
  }
  return found;
}

void ChangeMarks::close(const QStringList& keys, qint64 until) {
  for (const QString& key : keys) closed_[key] = std::max(closed_[key], until);
}

bool ChangeMarks::remove() {
  std::erase_if(closed_, [](const auto& one) {
    const QString key = PREFIX + one.first;
    // With a limit of 500, a row sent at 400 is deleted, while one sent at 600 stays and only the
    // limit goes. A failed deletion keeps the limit for the next call.
    return markOf(rows().select(key)).since > one.second || rows().deleteInfo(key);
  });
  return closed_.empty();
}

QList<ChangeMarks::Mark> ChangeMarks::takeUntold() const {
  QList<Mark> untold;
  const std::vector<KeyValueRow> all = rows().selectAll(PREFIX);
  // The rows of one change compare equal, since markOf() leaves `keys` empty.
  for (const KeyValueRow& row : all)
    if (const Mark mark = markOf(row.value); !mark.deed.isEmpty() && !untold.contains(mark)) untold += mark;
  onceRead(UserSession::instance().bound([all] {
    for (const auto& [key, value] : all) {
      Mark mark = markOf(value);
      if (rows().select(key) != value) continue;  // it has been closed, or is a later one's by now
      mark.deed.clear();
      isOld(mark) ? rows().deleteInfo(key) : rows().update(key, textOf(mark));
    }
  }));
  return untold;
}

}  // namespace velmora
