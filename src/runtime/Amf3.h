#pragma once

#include <QtCore/QVariant>
#include <optional>

namespace velmora {

// Converts values to and from AMF3, a binary format: booleans, numbers, texts (QString), bytes (QByteArray), times
// (QDateTime), lists (QVariantList), records (QVariantMap) and null (an invalid QVariant). A value of another type,
// such as a QUrl, is written as 0.
class Amf3 {
 public:
  static QByteArray encode(const QVariant& value);

  struct Decoded {
    QVariant value;
    qsizetype length;  // the length of the encoded value, in bytes
  };
  // Returns the value at the start of the bytes; nullopt if it is incomplete, invalid, nested too deep or contains
  // itself. The class names of records are dropped.
  static std::optional<Decoded> decode(const QByteArray& bytes);
};

}  // namespace velmora
