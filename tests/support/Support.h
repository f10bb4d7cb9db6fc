#pragma once

#include "runtime/Clock.h"
#include "runtime/DLogger.h"

namespace velmora {

// Lets sockets and replies do their work until the condition holds; false when it still does not after the real time
// given. The clock of the app stands still meanwhile: step it with Clock::advance().
template <class Condition>
bool waitFor(Condition holds, int milliseconds = 60000) {
  QElapsedTimer timer;
  timer.start();
  bool held = holds();
  while (!held) {
    if (timer.elapsed() > milliseconds) return false;
    QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents | QEventLoop::AllEvents, 5);
    held = holds();
    if (!held) QThread::usleep(100);
  }
  return true;
}

// Keeps the lines of the debug log while it lives.
class LogLines {
 public:
  LogLines() {
    DLogger::setTarget([this](const QString& text, DLogger::Level level) {
      lines.append(text);
      if (level == DLogger::ERROR) errors.append(text);
    });
  }
  ~LogLines() { DLogger::setTarget(nullptr); }

  QStringList lines;
  QStringList errors;  // among them what a handler threw
};

}  // namespace velmora
