#include "localserver/calls/Nonsense.h"

#include <google/protobuf/unknown_field_set.h>

#include <QtCore/QJsonArray>
#include <QtCore/QJsonDocument>
#include <QtCore/QJsonObject>
#include <QtCore/QRandomGenerator>

namespace localserver {
namespace {

using google::protobuf::UnknownField;
using google::protobuf::UnknownFieldSet;

constexpr int ONE_VALUE_IN = 6;

class Garbler {
 public:
  explicit Garbler(int seed) : chance_(quint32(seed)) {}

  // The ways to break an answer that know nothing of its form; none when it is to keep its form.
  std::optional<QByteArray> broken(const QByteArray& answer, const QByteArray& unreadable) {
    if (chance_.bounded(3) > 0) return std::nullopt;
    return pick<QByteArray>({unreadable, {}, cut(answer)});
  }
  QByteArray cut(const QByteArray& answer) { return answer.left(chance_.bounded(answer.size() + 1)); }

  QJsonValue json(const QJsonValue& value) {
    if (value.isObject()) {
      QJsonObject object = value.toObject();
      for (const QString& key : object.keys()) object.insert(key, member(object.value(key)));
      return object;
    }
    if (!value.isArray()) return value;
    QJsonArray array;
    for (const QJsonValue& one : value.toArray()) array.append(member(one));
    return array;
  }

  std::optional<std::string> message(const std::string& bytes) {
    UnknownFieldSet fields, changed;
    if (bytes.empty() || !fields.ParseFromString(bytes)) return std::nullopt;
    for (int i = 0; i < fields.field_count(); ++i) {
      UnknownField& field = *fields.mutable_field(i);
      const bool odd = hit();
      if (odd && chance_.bounded(2)) continue;
      if (field.type() == UnknownField::TYPE_VARINT && odd) field.set_varint(quint64(number()));
      if (field.type() == UnknownField::TYPE_LENGTH_DELIMITED) {
        const std::string inner = field.length_delimited();
        field.set_length_delimited(odd ? text().toStdString() : message(inner).value_or(inner));
      }
      changed.AddField(field);
    }
    std::string result;
    changed.SerializeToString(&result);
    return result;
  }

 private:
  template <class Value>
  Value pick(std::initializer_list<Value> values) {
    return values.begin()[chance_.bounded(int(values.size()))];
  }
  bool hit() { return chance_.bounded(ONE_VALUE_IN) == 0; }
  qint64 number() { return pick<qint64>({0, -1, 1, 99, INT32_MAX, INT32_MIN, UINT32_MAX, INT64_MAX, INT64_MIN}); }
  QString text() {
    return pick<QString>(
        {"", " ", "-1", "NaN", "null", "%1%s", "../..", "<b>&'\"", "a|b$c,d;\n😀", QString(3000, u'长')});
  }
  QJsonValue member(const QJsonValue& value) {
    if (!hit()) return json(value);
    return pick<QJsonValue>(
        {QJsonValue::Undefined, QJsonValue::Null, true, 1e300, -0.5, number(), text(), QJsonArray(), QJsonObject()});
  }

  QRandomGenerator chance_;
};

}  // namespace

QByteArray garbledPage(const QByteArray& page, int seed) {
  const QByteArray unreadable = "<html><body><h1>系统繁忙<br></body>";
  if (seed == 0) return unreadable;
  Garbler garbler(seed);
  if (const auto broken = garbler.broken(page, unreadable)) return *broken;
  const QJsonDocument document = QJsonDocument::fromJson(page);
  if (document.isNull()) return garbler.cut(page);
  const QJsonDocument changed = document.isArray() ? QJsonDocument(garbler.json(document.array()).toArray())
                                                   : QJsonDocument(garbler.json(document.object()).toObject());
  return changed.toJson(QJsonDocument::Compact);
}

QByteArray garbledMessage(const QByteArray& message, int seed) {
  const QByteArray unreadable(12, '\xFF');
  if (seed == 0) return unreadable;
  Garbler garbler(seed);
  if (const auto broken = garbler.broken(message, unreadable)) return *broken;
  return QByteArray::fromStdString(garbler.message(message.toStdString()).value_or(""));
}

}  // namespace localserver
