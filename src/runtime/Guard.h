#pragma once

#include <exception>
#include <stdexcept>

#include "runtime/DLogger.h"

namespace velmora {

// An error with a text for people, thrown for programming errors only.
class Error : public std::runtime_error {
 public:
  explicit Error(const QString& text) : std::runtime_error(text.toStdString()), text_(text) {}
  const QString& text() const { return text_; }

 private:
  QString text_;
};

// The edge of the event loop: what a handler throws is logged here, and the loop goes on.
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
