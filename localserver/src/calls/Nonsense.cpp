#include "localserver/calls/Nonsense.h"

#include <google/protobuf/unknown_field_set.h>

#include <QtCore/QJsonArray>
#include <QtCore/QJsonDocument>
#include <QtCore/QJsonObject>
#include <QtCore/QRandomGenerator>
#include <QtCore/QRegularExpression>

#include "localserver/calls/Calls.h"

namespace localserver {
namespace {

using google::protobuf::UnknownField;
using google::protobuf::UnknownFieldSet;

constexpr int ONE_VALUE_IN = 6;
// If a call contains a value from a false answer, that answer may have misled the client. Shorter values do not count
// as such a sign: a call may contain the same "1" by chance.
constexpr qsizetype SHORTEST_CLUE = 3;
constexpr int SHORTEST_CUT = 50;

QByteArray withoutFigures(const QByteArray& page) {
  static const QRegularExpression figures(
      R"re(("(?!\w*(code|id|type|state|status|flag|ret|remain|freeresume|looknum|\bage)"))re"
      R"re(\w+"\s*:\s*)("?)-?\d{1,8}(\.\d+)?\3(?=\s*[,}]))re",
      QRegularExpression::CaseInsensitiveOption);
  return QString::fromUtf8(page).replace(figures, "\\1null").toUtf8();
}

// Returns the number as an integer of type Whole. A number out of range becomes the type's nearest limit, as in a
// client that does not check the range.
template <class Whole>
QString squeezed(double number) {
  if (number <= double(std::numeric_limits<Whole>::min())) return QString::number(std::numeric_limits<Whole>::min());
  if (number >= double(std::numeric_limits<Whole>::max())) return QString::number(std::numeric_limits<Whole>::max());
  return QString::number(Whole(number));
}

void quoteJson(Untruths& told, const QJsonValue& value) {
  if (value.isObject())
    for (const QJsonValue& one : value.toObject()) quoteJson(told, one);
  else if (value.isArray())
    for (const QJsonValue& one : value.toArray()) quoteJson(told, one);
  else if (value.isString())
    told.quote(value.toString().toUtf8());
  else
    told.noteUntrue(value.toVariant().toString());
}

// Notes the values of an untrue answer, a serialised message, so that class Terms accepts them if a client sends them
// back. Returns false if the bytes are no message.
bool quoteMessage(Untruths& told, const std::string& bytes) {
  UnknownFieldSet fields;
  if (!fields.ParseFromString(bytes)) return false;
  for (int i = 0; i < fields.field_count(); ++i) {
    const UnknownField& field = fields.field(i);
    if (field.type() == UnknownField::TYPE_VARINT) told.noteUntrue(QString::number(field.varint()));
    if (field.type() == UnknownField::TYPE_LENGTH_DELIMITED)
      told.quote(QByteArray::fromStdString(field.length_delimited()));
  }
  return true;
}

class Garbler {
 public:
  Garbler(int seed, Untruths* told) : told_(told ? *told : unheard_), chance_(quint32(seed)) {}

  // Returns an unreadable, empty or shortened answer in a third of all cases, at random. Otherwise returns nullopt: the
  // caller then garbles the answer in another way.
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
      if (odd) told_.omit();
      if (odd && chance_.bounded(2)) continue;
      if (field.type() == UnknownField::TYPE_VARINT && odd) {
        const qint64 other = number();
        field.set_varint(quint64(other));
        told_.noteUntrue(QString::number(other));
        told_.noteUntrue(QString::number(quint64(other)));
      }
      if (field.type() == UnknownField::TYPE_LENGTH_DELIMITED) {
        const std::string inner = field.length_delimited();
        const QString other = odd ? text() : QString();
        if (odd) told_.noteUntrue(other);
        field.set_length_delimited(odd ? other.toStdString() : message(inner).value_or(inner));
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
    const QJsonValue other = pick<QJsonValue>(
        {QJsonValue::Undefined, QJsonValue::Null, true, 1e300, -0.5, number(), text(), QJsonArray(), QJsonObject()});
    told_.omit();
    told_.noteUntrue(other.toVariant().toString());
    return other;
  }

  Untruths unheard_;
  Untruths& told_;
  QRandomGenerator chance_;
};

}  // namespace

void Untruths::noteUntrue(const QString& value) {
  values_ += value;
  values_ += value.trimmed();
  bool isNumber = false;
  if (const double number = value.toDouble(&isNumber); isNumber && std::isfinite(number))
    for (const QString& whole : {squeezed<qint64>(number), squeezed<qint32>(number), squeezed<quint32>(number),
                                 QString::number(number, 'f', QLocale::FloatingPointShortest)})
      values_ += whole;
  // Also note the lower 32 bits of the number, signed and unsigned: a client that stores it in a 32-bit field sends
  // back those.
  if (const qint64 whole = value.toLongLong(&isNumber); isNumber)
    values_ += {QString::number(quint32(whole)), QString::number(qint32(whole))};
}

void Untruths::omit() {
  omitted_ = true;
  for (const char* nothing : {"", "0"}) values_ += nothing;
}

void Untruths::quote(const QByteArray& answer) {
  const QJsonDocument document = QJsonDocument::fromJson(answer);
  if (document.isObject()) return quoteJson(*this, document.object());
  if (document.isArray()) return quoteJson(*this, document.array());
  const QString text = QString::fromUtf8(answer);
  noteUntrue(text);
  static const QRegularExpression marks("[<>\"'=&?]+");
  if (text.contains('<'))
    for (const QString& part : text.split(marks, Qt::SkipEmptyParts)) noteUntrue(part);
  else
    quoteMessage(*this, answer.toStdString());
}

bool Untruths::has(const QString& value) const {
  const auto begins = [&](const QString& one) { return one.startsWith(value); };
  return values_.contains(value) || (value.size() >= SHORTEST_CUT && std::ranges::any_of(values_, begins));
}

bool Untruths::mayExplain(const Call& call) const {
  return omitted_ || std::ranges::any_of(call.values, [this](const QString& value) {
           return value.size() >= SHORTEST_CLUE && has(value);
         });
}

QByteArray garbledPage(const QByteArray& page, int seed, Untruths* told) {
  const QByteArray unreadable = "<html><body><h1>系统繁忙<br></body>";
  if (seed == 0) return unreadable;
  if (seed == NO_FIGURES) return withoutFigures(page);
  Garbler garbler(seed, told);
  const QJsonDocument document = QJsonDocument::fromJson(page);
  // To a client, a plain text that was cut short looks complete. After omit(), class Terms does not complain if the
  // client's later calls lack the missing values.
  if (document.isNull() && told) told->omit();
  if (const auto broken = garbler.broken(page, unreadable)) return *broken;
  if (document.isNull()) return garbler.cut(page);
  const QJsonDocument changed = document.isArray() ? QJsonDocument(garbler.json(document.array()).toArray())
                                                   : QJsonDocument(garbler.json(document.object()).toObject());
  return changed.toJson(QJsonDocument::Compact);
}

QByteArray garbledMessage(const QByteArray& message, int seed, Untruths* told) {
  const QByteArray unreadable(12, '\xFF');
  if (seed == 0) return unreadable;
  if (seed == NO_FIGURES) return message;
  Garbler garbler(seed, told);
  if (const auto broken = garbler.broken(message, unreadable)) {
    // A client may be able to read a shortened message without noticing that values are missing. After omit(), class
    // Terms does not complain if the client's later calls lack these values.
    if (told) told->omit();
    return *broken;
  }
  return QByteArray::fromStdString(garbler.message(message.toStdString()).value_or(""));
}

}  // namespace localserver
