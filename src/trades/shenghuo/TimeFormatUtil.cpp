/*
 * Turns the server's text into milliseconds, with 0 for an unusable time, and turns milliseconds
 * into text for the screens.
 */
#include "shenghuo/TimeFormatUtil.h"

#include <QtCore/QDateTime>

#include "utils/TimeShift.h"

namespace velmora {

// Text that is not a number becomes 0. The check uses whole seconds, but the result keeps its
// milliseconds.
qint64 TimeFormatUtil::read(const QString& milliseconds) {
  const qint64 time = milliseconds.toLongLong();
  return TimeShift::fromSeconds(QString::number(time / 1000)) ? time : 0;
}

QString TimeFormatUtil::formatTime(qint64 timeMs) {
  if (timeMs <= 0) return {};
  const QDateTime time = QDateTime::fromMSecsSinceEpoch(timeMs);
  const QDate today = TimeShift::today();
  return time.toString(time.date() == today ? "HH:mm" : "M-d");
}

QString TimeFormatUtil::formatTimeToYmjhis(qint64 timeMs) {
  return timeMs == 0 ? QString() : TimeShift::getTimeByFormat("YYYY-MM-DD HH:NN:SS", timeMs);
}

}  // namespace velmora
