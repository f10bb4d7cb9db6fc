#pragma once

#include <gmock/gmock.h>

#include <QtCore/QString>

// A test that fails shows texts as they read, and not the numbers of their letters.
inline void PrintTo(const QString& text, std::ostream* out) {
  *out << '"' << text.toStdString() << '"';
}

// Also a constant that is compared with one.
template <>
class testing::internal::FormatForComparison<const char*, QString> {
 public:
  static std::string Format(const char* text) { return PrintToString(QString(text)); }
};
