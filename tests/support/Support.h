#pragma once

#include "runtime/Clock.h"
#include "runtime/DLogger.h"

namespace velmora {

// Runs the event loop until the condition holds. Returns false if it does not hold after this much real time. The app's
// clock does not run meanwhile: move it with Clock::advance().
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

// Records the lines of the debug log while this object exists.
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
  QStringList errors;  // including exceptions of event handlers
};

}  // namespace velmora
