#include "imsocket/client/Decode.h"

#include <google/protobuf/descriptor.h>
#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/stubs/logging.h>
#include <google/protobuf/wire_format_lite.h>

#include <QtCore/QVarLengthArray>

#include "runtime/Limits.h"

namespace velmora {
namespace {

using google::protobuf::Descriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::internal::WireFormatLite;

// Returns a field's name for error messages, in camel case. The name "null" becomes "__null", as in clients whose
// programming language reserves the word.
QString accessorOf(const FieldDescriptor& field) {
  return field.name() == "null" ? "__null" : QString::fromStdString(field.camelcase_name());
}

// Checks a message before protobuf decodes it: only repeated fields may occur twice. All repeated and unknown fields
// together may have at most `records` elements, since two received bytes may take hundreds in memory. As in protobuf, a
// field with the wrong wire type counts as unknown.
bool eachFieldOnce(const Descriptor& type, google::protobuf::io::CodedInputStream& bytes, qint64& records,
                   QString* error) {
  QVarLengthArray<bool, 64> seen(type.field_count());
  std::fill(seen.begin(), seen.end(), false);
  while (const quint32 tag = bytes.ReadTag()) {
    const auto wireType = WireFormatLite::GetTagWireType(tag);
    const FieldDescriptor* field = type.FindFieldByNumber(WireFormatLite::GetTagFieldNumber(tag));
    const bool isPacked = field && field->is_packable() && wireType == WireFormatLite::WIRETYPE_LENGTH_DELIMITED;
    if (field && WireFormatLite::WireTypeForFieldType(WireFormatLite::FieldType(field->type())) != wireType)
      field = nullptr;
    if ((!field || field->is_repeated()) && --records < 0) return false;
    if (field && !field->is_repeated() && std::exchange(seen[field->index()], true)) {
      if (error)
        *error = QString("Bad data format: %1.%2 cannot be set twice.")
                     .arg(QString::fromStdString(type.name()), accessorOf(*field));
      return false;
    }
    switch (wireType) {
      case WireFormatLite::WIRETYPE_VARINT: {
        quint64 value;
        if (!bytes.ReadVarint64(reinterpret_cast<uint64_t*>(&value))) return false;
        break;
      }
      case WireFormatLite::WIRETYPE_FIXED64:
        if (!bytes.Skip(8)) return false;
        break;
      case WireFormatLite::WIRETYPE_FIXED32:
        if (!bytes.Skip(4)) return false;
        break;
      case WireFormatLite::WIRETYPE_LENGTH_DELIMITED: {
        quint32 length;
        if (!bytes.ReadVarint32(&length)) return false;
        if (isPacked && (records -= length) < 0) return false;
        if (!field || field->cpp_type() != FieldDescriptor::CPPTYPE_MESSAGE) {
          if (!bytes.Skip(int(length))) return false;
          break;
        }
        const auto limit = bytes.PushLimit(int(length));
        if (!eachFieldOnce(*field->message_type(), bytes, records, error)) return false;
        bytes.PopLimit(limit);
        break;
      }
      default:
        if (error) *error = QString("Invalid wire type: %1").arg(int(wireType));
        return false;
    }
  }
  return true;
}

}  // namespace

bool decodeInto(google::protobuf::Message& message, QByteArrayView bytes, QString* error) {
  // Protobuf logs a line for each text that is not UTF-8. Silence it, or a server could fill the log.
  const google::protobuf::LogSilencer silence;
  if (bytes.size() > INT_MAX) return false;
  google::protobuf::io::CodedInputStream stream(reinterpret_cast<const uint8_t*>(bytes.data()), int(bytes.size()));
  qint64 records = limits::RECORDS;
  return eachFieldOnce(*message.GetDescriptor(), stream, records, error) &&
         message.ParseFromArray(bytes.data(), int(bytes.size()));
}

}  // namespace velmora
