#pragma once

#include <QtCore/QString>

namespace velmora {

// The one debug log of the process: a line on the debug console with date, time, level and category.
class DLogger {
 public:
  enum Level { DEBUG = 2, INFO = 4, WARN = 6, ERROR = 8, FATAL = 1000 };

  static void log(const QString& text, Level level = INFO);

  // Sends the lines elsewhere (tests read them so); nothing gives the console back.
  static void setTarget(std::function<void(const QString& text, Level level)> target);
};

}  // namespace velmora
