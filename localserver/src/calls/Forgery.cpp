#include "localserver/calls/Forgery.h"

#include <google/protobuf/unknown_field_set.h>

#include <QtCore/QRegularExpression>

namespace localserver {

QByteArray forgedPage(const QByteArray& page, const QString& link) {
  static const QRegularExpression named(R"re(https?://[^\s"'<>|,;\\]+|/[^\s"'<>|,;\\]*\.(jpe?g|png|gif))re");
  static const QRegularExpression missing(R"re(("\w*(url|pic|im(a)?g|photo)\w*"\s*:\s*)"")re",
                                          QRegularExpression::CaseInsensitiveOption);
  return QString::fromUtf8(page).replace(named, link).replace(missing, "\\1\"" + link + '"').toUtf8();
}

std::string forgedMessage(const std::string& message, const QString& link) {
  google::protobuf::UnknownFieldSet fields;
  if (message.empty() || !fields.ParseFromString(message)) {
    const QByteArray text = QByteArray::fromStdString(message);
    return text.isValidUtf8() ? forgedPage(text, link).toStdString() : message;
  }
  for (int i = 0; i < fields.field_count(); ++i) {
    google::protobuf::UnknownField& field = *fields.mutable_field(i);
    if (field.type() == google::protobuf::UnknownField::TYPE_LENGTH_DELIMITED)
      field.set_length_delimited(forgedMessage(field.length_delimited(), link));
  }
  std::string result;
  fields.SerializeToString(&result);
  return result;
}

}  // namespace localserver
