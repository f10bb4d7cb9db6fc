#pragma once

#include <QtCore/QString>

namespace velmora {

// The debug log of the process. Each entry is a line on the console with date, time, level and text. Entries below WARN
// are shown only if QT_LOGGING_RULES=velmora.app=true is set.
class DLogger {
 public:
  enum Level { DEBUG = 2, INFO = 4, WARN = 6, ERROR = 8, FATAL = 1000 };

  static void log(const QString& text, Level level = INFO);

  // Sends the entries to this function instead of the console; tests use it. An empty one restores the console.
  static void setTarget(std::function<void(const QString& text, Level level)> target);
};

}  // namespace velmora
