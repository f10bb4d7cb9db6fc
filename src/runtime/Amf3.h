#pragma once

#include <QtCore/QVariant>
#include <optional>

namespace velmora {

// The AMF3 form of a value: nothing, boolean, number, text, bytes (QByteArray), time (QDateTime), list (QVariantList)
// or record (QVariantMap).
class Amf3 {
 public:
  static QByteArray encode(const QVariant& value);

  struct Decoded {
    QVariant value;
    qsizetype length;  // how many of the bytes the value took
  };
  // The value at the start of the bytes; none when there is no whole one. Class names are dropped, and a record that
  // holds itself is refused.
  static std::optional<Decoded> decode(const QByteArray& bytes);
};

}  // namespace velmora
