#pragma once

#include <QtCore/QString>

namespace velmora {

// Reads and formats the shop's times, for example those of comments and appointments. They are milliseconds since 1970,
// and are shown in local time.
struct TimeFormatUtil {
  // Reads a time as the server writes it. Returns 0 if it cannot be a time.
  static qint64 read(const QString& milliseconds);
  // "09:05" today, "7-3" on any other day; empty for 0.
  static QString formatTime(qint64 timeMs);
  // "2014-07-03 09:05:00"; empty for 0.
  static QString formatTimeToYmjhis(qint64 timeMs);
};

}  // namespace velmora
