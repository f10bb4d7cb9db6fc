#pragma once

#include <QtCore/QDateTime>
#include <QtCore/QStringList>

namespace velmora {

// The hours in which notifications are silent, as the settings store them: "1|22:00|08:00". The first part is -1 if the
// user has turned the quiet hours off.
struct QuietHours {
  static bool contain(const QString& setting, const QTime& time) {
    const QStringList parts = setting.split('|');
    if (parts.size() < 3 || parts[0] != "1") return false;
    const QTime start = QTime::fromString(parts[1], "H:m"), end = QTime::fromString(parts[2], "H:m");
    if (!start.isValid() || !end.isValid()) return false;
    const QTime now(time.hour(), time.minute());
    if (start < end) return start <= now && now < end;
    // Quiet hours past midnight include the minute in which they end. Otherwise "12:01 to 12:00" would leave out one
    // minute of the day.
    return start == end ? now == end : now >= start || now <= end;
  }
};

}  // namespace velmora
