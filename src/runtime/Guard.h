#pragma once

#include <exception>
#include <stdexcept>

#include "runtime/DLogger.h"

namespace velmora {

// An exception for programming errors only. Its text is written for developers.
class Error : public std::runtime_error {
 public:
  explicit Error(const QString& text) : std::runtime_error(text.toStdString()), text_(text) {}
  const QString& text() const { return text_; }

 private:
  QString text_;
};

// Calls a function, such as a handler of the event loop. An exception is logged here, and the app continues.
template <class Function>
void guarded(const char* where, Function&& function) noexcept {
  try {
    function();
  } catch (const std::exception& error) {
    DLogger::log(QString("%1: %2").arg(where, QString::fromUtf8(error.what())), DLogger::ERROR);
  } catch (...) {
    DLogger::log(QString("%1: unknown error").arg(where), DLogger::ERROR);
  }
}

}  // namespace velmora
