#include "runtime/DLogger.h"

#include <QtCore/QLoggingCategory>
#include <cstdio>

#include "runtime/Clock.h"
#include "runtime/Limits.h"

namespace velmora {
namespace {

// The console shows warnings and errors. It shows the other entries, too, if QT_LOGGING_RULES=velmora.app=true is set.
Q_LOGGING_CATEGORY(console, "velmora.app", QtWarningMsg)

std::function<void(const QString&, DLogger::Level)>& target() {
  static std::function<void(const QString&, DLogger::Level)> target;
  return target;
}

const char* nameOf(DLogger::Level level) {
  switch (level) {
    case DLogger::DEBUG:
      return "DEBUG";
    case DLogger::INFO:
      return "INFO";
    case DLogger::WARN:
      return "WARN";
    case DLogger::ERROR:
      return "ERROR";
    case DLogger::FATAL:
      return "FATAL";
  }
  return "";
}

// Cuts long texts, and replaces control characters: a text from outside could control the terminal with them.
QString harmless(const QString& text) {
  QString line = limits::cut(text, limits::LOG_LINE_LENGTH);
  for (QChar& sign : line)
    if (sign.category() == QChar::Other_Control) sign = ' ';
  return line;
}

}  // namespace

void DLogger::log(const QString& text, Level level) {
  QCoreApplication* const loop = QCoreApplication::instance();
  if (loop && QThread::currentThread() != loop->thread())
    return void(QMetaObject::invokeMethod(loop, [=] { log(text, level); }));
  if (target()) return target()(text, level);
  if (level < WARN && !console().isInfoEnabled()) return;
  const QString time = QDateTime::fromMSecsSinceEpoch(Clock::instance().now()).toString("yyyy-MM-dd HH:mm:ss.zzz");
  const QByteArray line = QString("%1 [%2] -- %3\n").arg(time, nameOf(level), harmless(text)).toUtf8();
  std::fwrite(line.constData(), 1, size_t(line.size()), stderr);
}

void DLogger::setTarget(std::function<void(const QString&, Level)> to) {
  target() = std::move(to);
}

}  // namespace velmora
