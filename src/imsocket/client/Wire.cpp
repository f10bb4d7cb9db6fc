#include "imsocket/client/Wire.h"

#include <google/protobuf/descriptor.h>
#include <google/protobuf/message.h>

#include <cctype>
#include <stdexcept>

#include "imsocket/SocketErrorCode.h"
#include "imsocket/line/SocketUtil.h"

namespace velmora {
namespace {

using Field = google::protobuf::FieldDescriptor;

const Field* fieldOf(const Wire::Message& message, const char* name) {
  const Field* const field = message.GetDescriptor()->FindFieldByName(name);
  if (!field) throw std::logic_error(message.GetTypeName() + " has no field " + name);
  return field;
}

// Converts hex digits to bytes: "12:3" becomes 01 23. Blanks and colons are skipped, and any other character counts as
// 0.
QByteArray bytesOfHex(const QString& text) {
  QByteArray digits;
  for (const QChar sign : text)
    if (!sign.isSpace() && sign != ':') digits += std::isxdigit(uchar(sign.toLatin1())) ? sign.toLatin1() : '0';
  return QByteArray::fromHex(digits);
}

}  // namespace

bool Wire::has(const char* field) const {
  return message_.GetReflection()->HasField(message_, fieldOf(message_, field));
}

bool Wire::knows(const char* field) const {
  return message_.GetDescriptor()->FindFieldByName(field);
}

bool Wire::succeeded() const {
  return code_ == SocketErrorCode::SUCCESS;
}

void Wire::value(const char* field, int index, QString& text) {
  const auto type = fieldOf(message_, field)->cpp_type();
  if (reading()) {
    const QVariant found = get(field, index);
    if (!found.isValid())
      text = QString();
    else if (type == Field::CPPTYPE_STRING)
      text = QString::fromUtf8(found.toByteArray());
    else
      text = type == Field::CPPTYPE_UINT64 ? QString::number(quint64(found.toLongLong())) : found.toString();
  } else if (type == Field::CPPTYPE_STRING) {
    if (!text.isNull()) put(field, text.toUtf8());
  } else if (type == Field::CPPTYPE_INT64) {
    if (const auto number = SocketUtil::stringToInt64(text)) put(field, *number);
  } else if (const auto number = SocketUtil::stringToUint64(text)) {
    put(field, qint64(*number));
  }
}

void Wire::value(const char* field, int index, QByteArray& bytes) {
  if (reading())
    bytes = get(field, index).toByteArray();
  else if (!bytes.isNull())
    put(field, bytes);
}

Wire& Wire::hex(const char* field, QString& text) {
  if (reading())
    text = has(field) ? QString(get(field, SINGLE).toByteArray().toHex().constData()) : QString();
  else if (!text.isNull())
    put(field, bytesOfHex(text));
  return *this;
}

Wire& Wire::given(const char* field, QString& text) {
  value(field, SINGLE, text);
  if (reading() && text.isNull()) text = fieldOf(message_, field)->cpp_type() == Field::CPPTYPE_STRING ? "" : "0";
  return *this;
}

QVariant Wire::get(const char* name, int index) const {
  if (index == SINGLE && !has(name)) return {};
  using R = google::protobuf::Reflection;
  const Field* const field = fieldOf(message_, name);
  const auto read = [&](auto single, auto repeated) {
    const R& reflection = *message_.GetReflection();
    return index == SINGLE ? (reflection.*single)(message_, field) : (reflection.*repeated)(message_, field, index);
  };
  switch (field->cpp_type()) {
    case Field::CPPTYPE_INT32:
      return qint64(read(&R::GetInt32, &R::GetRepeatedInt32));
    case Field::CPPTYPE_UINT32:
      return qint64(read(&R::GetUInt32, &R::GetRepeatedUInt32));
    case Field::CPPTYPE_INT64:
      return qint64(read(&R::GetInt64, &R::GetRepeatedInt64));
    case Field::CPPTYPE_UINT64:
      return qint64(read(&R::GetUInt64, &R::GetRepeatedUInt64));
    case Field::CPPTYPE_BOOL:
      return qint64(read(&R::GetBool, &R::GetRepeatedBool));
    case Field::CPPTYPE_DOUBLE:
      return read(&R::GetDouble, &R::GetRepeatedDouble);
    case Field::CPPTYPE_STRING:
      return QByteArray::fromStdString(read(&R::GetString, &R::GetRepeatedString));
    default:
      throw std::logic_error(field->full_name() + " is no plain value");
  }
}

void Wire::put(const char* name, const QVariant& value) {
  using R = google::protobuf::Reflection;
  const Field* const field = fieldOf(message_, name);
  const auto write = [&](auto set, auto add, auto converted) {
    (out_->GetReflection()->*(field->is_repeated() ? add : set))(out_, field, std::move(converted));
  };
  switch (field->cpp_type()) {
    case Field::CPPTYPE_INT32:
      return write(&R::SetInt32, &R::AddInt32, qint32(value.toLongLong()));
    case Field::CPPTYPE_UINT32:
      return write(&R::SetUInt32, &R::AddUInt32, quint32(value.toLongLong()));
    case Field::CPPTYPE_INT64:
      return write(&R::SetInt64, &R::AddInt64, value.toLongLong());
    case Field::CPPTYPE_UINT64:
      return write(&R::SetUInt64, &R::AddUInt64, quint64(value.toLongLong()));
    case Field::CPPTYPE_BOOL:
      return write(&R::SetBool, &R::AddBool, value.toBool());
    case Field::CPPTYPE_DOUBLE:
      return write(&R::SetDouble, &R::AddDouble, value.toDouble());
    case Field::CPPTYPE_STRING:
      return write(&R::SetString, &R::AddString, value.toByteArray().toStdString());
    default:
      throw std::logic_error(field->full_name() + " is no plain value");
  }
}

int Wire::count(const char* field) const {
  return message_.GetReflection()->FieldSize(message_, fieldOf(message_, field));
}

Wire Wire::nested(const char* name, int index) const {
  const Field* const field = fieldOf(message_, name);
  const auto& reflection = *message_.GetReflection();
  const bool single = index == SINGLE;
  if (reading())
    return {single ? reflection.GetMessage(message_, field) : reflection.GetRepeatedMessage(message_, field, index),
            nullptr,
            code_,
            {}};
  Message* const added = single ? reflection.MutableMessage(out_, field) : reflection.AddMessage(out_, field);
  return {*added, added, code_, {}};
}

void Wire::removeLast(const char* field) {
  const Field* const added = fieldOf(message_, field);
  if (added->is_repeated())
    out_->GetReflection()->RemoveLast(out_, added);
  else
    out_->GetReflection()->ClearField(out_, added);
}

void Wire::answerChallenge(ServerReqBase& request) {
  if (knows("vcode_ustring")) hex("vcode_session", request.vCodeSession)("vcode_ustring", request.vCodeInput);
}

void Wire::takeChallenge(ServerRespBase& answer) {
  if (knows("vcode_pic")) hex("vcode_session", answer.vCodeSession)("vcode_pic", answer.vCodeImage);
}

}  // namespace velmora
