#pragma once

#include <QtCore/QJsonArray>
#include <QtCore/QJsonObject>
#include <QtCore/QJsonValue>
#include <optional>

namespace velmora {

// Converts JSON text into values and back. The class Json is better for reading what a server wrote.
struct JSONUtil {
  // The greatest length of a text that decode() accepts, and of any answer to a WebLoader. The longest real texts, the
  // dictionaries of the post forms, still fit. Decoding a longer text would block the window for more than a second,
  // and take thirty times the text's size in memory.
  static constexpr qsizetype LONGEST = 4 << 20;

  // Returns nullopt if the text is longer than LONGEST, or is not JSON but, for example, a server's error page.
  static std::optional<QJsonValue> decode(const QString& text);
  static QString encode(const QJsonValue& value);
};

}  // namespace velmora
