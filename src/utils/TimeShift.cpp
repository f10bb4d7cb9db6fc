#include "utils/TimeShift.h"

#include "runtime/Clock.h"

namespace velmora {
namespace {

QDateTime local(qint64 timeMs) {
  return QDateTime::fromMSecsSinceEpoch(timeMs);
}

}  // namespace

QDate TimeShift::today() {
  return local(Clock::instance().now()).date();
}

QString TimeShift::ShowTime(qint64 timeMs) {
  const QDateTime time = local(timeMs);
  return time.toString(time.date() == today() ? "HH:mm" : "MM-dd HH:mm");
}

QString TimeShift::getTimeByFormat(const QString& pattern, qint64 timeMs) {
  QString format = pattern;
  format.replace("YYYY", "yyyy").replace("DD", "dd").replace("NN", "mm").replace("SS", "ss");
  return local(timeMs).toString(format);
}

std::optional<qint64> TimeShift::fromSeconds(const QString& seconds) {
  constexpr double YEAR_2100 = 4'102'444'800;
  const double value = seconds.toDouble();
  return value > 0 && value < YEAR_2100 ? std::optional(qint64(value * 1000)) : std::nullopt;
}

QString DistanceTimeNow::getString(qint64 timeMs) {
  // HOURS_END is a little less than a whole day, since the text must never say "24小时前".
  constexpr qint64 MINUTE = 60'000, HOUR = 3'600'000, HOURS_END = 86'000'000;
  const qint64 age = Clock::instance().now() - std::max<qint64>(timeMs, 0);
  if (age < MINUTE) return "现在";
  if (age <= HOUR) return QString("%1分钟前").arg(age / MINUTE);
  if (age <= HOURS_END) return QString("%1小时前").arg(age / HOUR);
  const QDate date = local(timeMs).date();
  return date.addDays(1) == TimeShift::today() ? "昨天" : date.toString("yyyy-M-d");
}

QString DistanceTimeNow::getFormatTime(qint64 timeMs) {
  const QDateTime time = local(timeMs);
  const QDate day = time.date(), today = TimeShift::today();
  if (day == today) return time.toString("HH:mm");
  // Dates of this year, and those less than a month old, are shown as "12-28". Of older dates, only the year is shown.
  const bool isLate = day.year() == today.year() || day > today.addMonths(-1);
  return time.toString(isLate ? "MM-dd" : "yyyy");
}

}  // namespace velmora
