#include "chat/talk/LogOrder.h"

#include "model/Config.h"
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
  const qint64 first =
      std::ranges::min_element(live_.begin() + qsizetype(move.first), live_.end(), {}, &Entry::row)->row;
  move.way = lastRow() + 1 - first;
  userTable().write("UPDATE msglog SET id = id + ? WHERE id BETWEEN ? AND ?", move.way, first, last);
  // A note that was sorted in may have put earlier ones among them.
  for (size_t i = 0; i < move.first; ++i)
    if (const qint64 row = live_[i].row; row > first)
      userTable().write("UPDATE msglog SET id = ? WHERE id = ?", row, row + move.way);
  move.rows = userTable().rows<MsglogRow>("WHERE id >= ? ORDER BY id", first + move.way);
  return move;
}

void LogOrder::moved(const Move& move) {
  for (size_t i = move.first; i < live_.size(); ++i) live_[i].row += move.way;
}

LogOrder::Place LogOrder::sortIn(const QString& uid) {
  const auto shown = MsglogProxy::getInstance().check_msglog_from_uid(uid, Config::MAX_CHATMSG_COUNT);
  const auto move = [](qint64 from, qint64 to) {
    userTable().write("UPDATE msglog SET id = ? WHERE id = ?", to, from);
  };
  constexpr qint64 ASIDE = -1;
  Place place;
  if (shown.empty()) return place;  // his first one could not be stored
  for (size_t at = shown.size() - 1; at > 0 && shown[at - 1].time_msg > shown.back().time_msg; --at) {
    if (place.moved.empty()) move(shown.back().id, ASIDE);
    move(shown[at - 1].id, shown[at].id);
    place.moved[shown[at - 1].id] = shown[at].id;
    place.moved[shown.back().id] = shown[at - 1].id;
    place.laterId = shown[at - 1].msgid;
  }
  if (!place.moved.empty()) move(ASIDE, place.moved[shown.back().id]);
  return place;
}

void LogOrder::sorted(const Place& place) {
  for (Entry& one : live_) one.row = place.moved.value(one.row, one.row);
}

}  // namespace velmora
