#pragma once

#include <QtCore/QJsonArray>
#include <QtCore/QJsonObject>
#include <QtCore/QJsonValue>
#include <optional>

namespace velmora {

// JSON text and back. What a server wrote is better read as Json.
struct JSONUtil {
  // Of a page, be it a whole dictionary. It takes thirty times as much memory once it is read, and the one thread a
  // second.
  static constexpr qsizetype LONGEST = 4 << 20;

  // Nothing when the text is longer, or not JSON: a server's error page, for one.
  static std::optional<QJsonValue> decode(const QString& text);
  static QString encode(const QJsonValue& value);
};

}  // namespace velmora
