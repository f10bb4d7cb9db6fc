#include "chat/talk/LogOrder.h"

#include "sql/SQLConnect.h"

namespace velmora {

qint64 LogOrder::lastRow() {
  return userTable().number("SELECT max(id) FROM msglog").value_or(0);
}

void LogOrder::load() {
  constexpr qint64 LAST_ROWS = 200;
  catchUp();
  fallBehind();
  for (const auto& row :
       userTable().rows<MsglogRow>("WHERE isrecrived = 0 AND id > ? ORDER BY id", lastRow() - LAST_ROWS))
    live_.push_back({row.id, row.time_msg, row.msgid.toULongLong()});
  // A wrong time in the middle of them tells nothing.
  for (size_t i = live_.size(); i-- > 1;) live_[i - 1].time = std::min(live_[i - 1].time, live_[i].time);
}

void LogOrder::catchUp() {
  isBehind_ = false;
  live_.clear();
}

void LogOrder::cameLive(const std::vector<Entry>& entries) {
  if (isBehind_) live_.insert(live_.end(), entries.begin(), entries.end());
}

LogOrder::Move LogOrder::makeWay(const Entry& stored, qint64 last) const {
  Move move{.first = live_.size()};
  while (move.first > 0 && live_[move.first - 1].isLaterThan(stored)) --move.first;
  if (move.first == live_.size()) return move;
  const qint64 first = live_[move.first].row;
  move.way = lastRow() + 1 - first;
  userTable().write("UPDATE msglog SET id = id + ? WHERE id BETWEEN ? AND ?", move.way, first, last);
  move.rows = userTable().rows<MsglogRow>("WHERE id >= ? ORDER BY id", first + move.way);
  return move;
}

void LogOrder::moved(const Move& move) {
  for (size_t i = move.first; i < live_.size(); ++i) live_[i].row += move.way;
}

}  // namespace velmora
