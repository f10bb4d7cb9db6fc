#pragma once

#include <QtCore/QDate>
#include <QtCore/QString>
#include <optional>

namespace velmora {

// Times as lists and chats show them. Times are milliseconds since 1970 UTC; the texts are in local time.
struct TimeShift {
  static QDate today();
  // "09:05" today, "03-05 21:40" on any other day.
  static QString ShowTime(qint64 timeMs);
  // The patterns are made of YYYY, MM, DD, HH, NN (minutes) and SS.
  static QString getTimeByFormat(const QString& pattern, qint64 timeMs);
  // The door for times from outside, which come as seconds in a text. Nothing for what cannot be one.
  static std::optional<qint64> fromSeconds(const QString& seconds);
};

// Times as seen from now.
struct DistanceTimeNow {
  // "现在", "5分钟前", "3小时前", "昨天", "2014-3-5".
  static QString getString(qint64 timeMs);
  static QString getTimeString(qint64 timeMs) { return TimeShift::ShowTime(timeMs); }
  // "09:05" today, "03-05" this year, else "2013".
  static QString getFormatTime(qint64 timeMs);
};

}  // namespace velmora
