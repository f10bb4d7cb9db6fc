#pragma once

#include <QtCore/QJsonArray>
#include <QtCore/QJsonObject>
#include <QtCore/QJsonValue>
#include <optional>

namespace velmora {

// JSON text and back. What a server wrote is better read as Json.
struct JSONUtil {
  // Nothing when the text is not JSON: a server's error page, for one.
  static std::optional<QJsonValue> decode(const QString& text);
  static QString encode(const QJsonValue& value);
};

}  // namespace velmora
