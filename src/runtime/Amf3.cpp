#include "runtime/Amf3.h"

namespace velmora {
namespace {

enum Marker : quint8 {
  UNDEFINED,
  NONE,
  FALSE_,
  TRUE_,
  INTEGER,
  DOUBLE,
  STRING,
  XML_DOCUMENT,
  DATE,
  ARRAY,
  OBJECT,
  XML,
  BYTES
};

constexpr int MAX_DEPTH = 64;
constexpr quint32 MAX_U29 = 0x1FFFFFFF;

struct Writer {
  QByteArray out;

  // Writes a number of up to 29 bits in one to four bytes. In the first three bytes, the top bit tells whether another
  // byte follows. The fourth byte holds 8 bits of the number.
  void number(quint32 value) {
    if (value > 0x1FFFFF) {
      out += char(value >> 22 | 0x80);
      out += char(value >> 15 | 0x80);
      out += char(value >> 8 | 0x80);
      out += char(value);
      return;
    }
    if (value > 0x3FFF) out += char(value >> 14 | 0x80);
    if (value > 0x7F) out += char(value >> 7 | 0x80);
    out += char(value & 0x7F);
  }

  void real(double value) {
    char raw[8];
    qToBigEndian(value, raw);
    out.append(raw, 8);
  }

  // Always writes length and content. AMF3 allows references to earlier equal bytes, but readers do not need them.
  void bytes(const QByteArray& value) {
    number(quint32(value.size()) << 1 | 1);
    out += value;
  }

  void value(const QVariant& value) {
    switch (value.typeId()) {
      case QMetaType::UnknownType:
      case QMetaType::Nullptr:
        out += char(NONE);
        return;
      case QMetaType::Bool:
        out += char(value.toBool() ? TRUE_ : FALSE_);
        return;
      case QMetaType::QString:
        out += char(STRING);
        return bytes(value.toString().toUtf8());
      case QMetaType::QByteArray:
        out += char(BYTES);
        return bytes(value.toByteArray());
      case QMetaType::QDateTime:
        out += char(DATE);
        number(1);
        return real(double(value.toDateTime().toMSecsSinceEpoch()));
      case QMetaType::QStringList:
      case QMetaType::QVariantList: {
        const QVariantList list = value.toList();
        out += char(ARRAY);
        number(quint32(list.size()) << 1 | 1);
        number(1);  // the empty name that ends the list of named members
        for (const QVariant& one : list) this->value(one);
        return;
      }
      case QMetaType::QVariantMap: {
        out += char(OBJECT);
        number(0x0B);  // a record without a class, whose members follow as pairs of name and value
        number(1);
        const QVariantMap map = value.toMap();
        for (auto one = map.begin(); one != map.end(); ++one) {
          if (one.key().isEmpty()) continue;  // an empty name would end the record
          bytes(one.key().toUtf8());
          this->value(one.value());
        }
        return number(1);
      }
      default:
        break;
    }
    const double real = value.toDouble();
    if (real == std::floor(real) && std::abs(real) < 0x10000000) {
      out += char(INTEGER);
      number(quint32(qint32(real)) & MAX_U29);
    } else {
      out += char(DOUBLE);
      this->real(real);
    }
  }
};

struct Broken {};

struct Reader {
  explicit Reader(const QByteArray& in) : in(in) {}

  const QByteArray& in;
  qsizetype at = 0;
  int depth = 0;

  struct Traits {
    bool dynamic = false;
    std::vector<QString> members;
  };
  std::vector<QString> texts;
  // The objects that were read so far; later values can refer to them by index. nullopt while an object is being read.
  std::vector<std::optional<QVariant>> objects;
  std::vector<Traits> traits;

  quint8 byte() {
    if (at >= in.size()) throw Broken();
    return quint8(in[at++]);
  }

  quint32 number() {
    quint32 value = 0;
    for (int i = 0; i < 3; ++i) {
      const quint8 next = byte();
      value = value << 7 | (next & 0x7F);
      if (!(next & 0x80)) return value;
    }
    return value << 8 | byte();
  }

  QByteArray bytes(quint32 length) {
    if (length > in.size() - at) throw Broken();
    at += length;
    return in.mid(at - length, length);
  }

  double real() { return qFromBigEndian<double>(bytes(8).constData()); }

  QString text() {
    const quint32 head = number();
    if (!(head & 1)) return known(texts, head >> 1);
    const QString text = QString::fromUtf8(bytes(head >> 1));
    if (!text.isEmpty()) texts.push_back(text);
    return text;
  }

  template <class T>
  static const T& known(const std::vector<T>& all, quint32 index) {
    if (index >= all.size()) throw Broken();
    return all[index];
  }

  // Returns an earlier value if the input refers to one by its index. Otherwise reads a new value with `read`.
  template <class Read>
  QVariant object(Read read) {
    const quint32 head = number();
    if (!(head & 1)) {
      const auto& earlier = known(objects, head >> 1);
      if (!earlier) throw Broken();
      return *earlier;
    }
    if (++depth > MAX_DEPTH) throw Broken();
    const size_t place = objects.size();
    objects.emplace_back();
    QVariant value = read(head >> 1);
    objects[place] = value;
    --depth;
    return value;
  }

  void members(QVariantMap& map) {
    for (QString name = text(); !name.isEmpty(); name = text()) map[name] = value();
  }

  QVariant list(quint32 count) {
    QVariantMap named;
    members(named);
    QVariantList list;
    for (quint32 i = 0; i < count; ++i) list.append(value());
    if (named.isEmpty()) return list;
    for (qsizetype i = 0; i < list.size(); ++i) named[QString::number(i)] = list[i];
    return named;
  }

  QVariant record(quint32 head) {
    Traits shape;
    if (!(head & 1)) {
      shape = known(traits, head >> 1);
    } else {
      if (head & 2) throw Broken();  // a class with a format of its own, which only that class can read
      shape.dynamic = head & 4;
      text();
      for (quint32 i = 0; i < head >> 3; ++i) shape.members.push_back(text());
      traits.push_back(shape);
    }
    QVariantMap map;
    for (const QString& name : shape.members) map[name] = value();
    if (shape.dynamic) members(map);
    return map;
  }

  QVariant value() {
    switch (byte()) {
      case UNDEFINED:
      case NONE:
        return {};
      case FALSE_:
        return false;
      case TRUE_:
        return true;
      case INTEGER:
        return qint32(number() << 3) >> 3;
      case DOUBLE:
        return real();
      case STRING:
        return text();
      case XML_DOCUMENT:
      case XML:
        return object([this](quint32 length) { return QString::fromUtf8(bytes(length)); });
      case DATE:
        return object([this](quint32) { return QDateTime::fromMSecsSinceEpoch(time()); });
      case ARRAY:
        return object([this](quint32 count) { return list(count); });
      case OBJECT:
        return object([this](quint32 head) { return record(head); });
      case BYTES:
        return object([this](quint32 length) { return bytes(length); });
      default:
        throw Broken();
    }
  }

  qint64 time() {
    const double milliseconds = real();
    if (!(std::abs(milliseconds) <= 8.64e15)) throw Broken();
    return qint64(milliseconds);
  }
};

}  // namespace

QByteArray Amf3::encode(const QVariant& value) {
  Writer writer;
  writer.value(value);
  return writer.out;
}

std::optional<Amf3::Decoded> Amf3::decode(const QByteArray& bytes) {
  Reader reader(bytes);
  try {
    const QVariant value = reader.value();
    return Decoded{value, reader.at};
  } catch (const Broken&) {
    return {};
  }
}

}  // namespace velmora
