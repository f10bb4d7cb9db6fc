#pragma once

#include <gmock/gmock.h>

#include <QtCore/QString>

// Prints the text itself when a test fails, not the numbers of its characters.
inline void PrintTo(const QString& text, std::ostream* out) {
  *out << '"' << text.toStdString() << '"';
}

// Prints a C string as text, too, if a test compares it with a QString.
template <>
class testing::internal::FormatForComparison<const char*, QString> {
 public:
  static std::string Format(const char* text) { return PrintToString(QString(text)); }
};
