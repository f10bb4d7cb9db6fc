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
  // Reads a time from outside the app, given as seconds in a text; nullopt if it cannot be a time.
  static std::optional<qint64> fromSeconds(const QString& seconds);
};

// Texts that tell a time relative to now.
struct DistanceTimeNow {
  // "现在" in the first minute, "5分钟前" up to an hour, "3小时前" up to a day, then "昨天" if it was yesterday, else
  // "2014-3-5".
  static QString getString(qint64 timeMs);
  static QString getTimeString(qint64 timeMs) { return TimeShift::ShowTime(timeMs); }
  // "09:05" for a time today, "03-05" for another day of this year. Also "12-28" for a day of last year that is less
  // than a month ago. Otherwise only the year, such as "2013".
  static QString getFormatTime(qint64 timeMs);
};

}  // namespace velmora
