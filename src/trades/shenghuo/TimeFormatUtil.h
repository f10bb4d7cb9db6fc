#pragma once

#include <QtCore/QString>

namespace velmora {

// The shop's times: milliseconds since 1970, shown in local time.
struct TimeFormatUtil {
  // As the server writes one; 0 for what cannot be a time.
  static qint64 read(const QString& milliseconds);
  // "09:05" today, "7-3" on any other day; empty for 0.
  static QString formatTime(qint64 timeMs);
  // "2014-07-03 09:05:00"; empty for 0.
  static QString formatTimeToYmjhis(qint64 timeMs);
};

}  // namespace velmora
