/*
 * Reads requests as calls with named values, and works out an operation's answer, including the
 * effect of a fault. read() and carried() get the parsed content from contentOf(), which needs the
 * registered request type. answer() either replies in the handler's place, or runs the handler and
 * may then garble its body.
 */
#include "localserver/line/Operation.h"

#include <google/protobuf/text_format.h>
#include <google/protobuf/unknown_field_set.h>

#include <QtCore/QUrl>

#include "localserver/calls/Nonsense.h"

namespace localserver {
namespace {

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

constexpr int PAGE_FIELD = 1;

// Only fields that are set are listed, so an absent field leaves no value. A nested field gets a
// dotted key: `b` inside `a` becomes "a.b". Elements of a repeated field share one key.
void addFields(Call& call, const Message& message, const QString& prefix) {
  const auto& fields = *message.GetReflection();
  std::vector<const FieldDescriptor*> given;
  fields.ListFields(message, &given);
  for (const FieldDescriptor* const field : given) {
    const QString key = prefix + QString::fromStdString(field->name());
    const bool many = field->is_repeated();
    for (int i = 0; i < (many ? fields.FieldSize(message, field) : 1); ++i) {
      if (field->cpp_type() == FieldDescriptor::CPPTYPE_MESSAGE) {
        addFields(call, many ? fields.GetRepeatedMessage(message, field, i) : fields.GetMessage(message, field),
                  key + '.');
        continue;
      }
      // Strings are read directly because TextFormat would put them in quotes and escape them.
      std::string text;
      if (field->cpp_type() == FieldDescriptor::CPPTYPE_STRING)
        text = many ? fields.GetRepeatedString(message, field, i) : fields.GetString(message, field);
      else
        google::protobuf::TextFormat::PrintFieldValueToString(message, field, many ? i : -1, &text);
      call.values.insert(key, QString::fromStdString(text));
    }
  }
}

// Takes the first field on the wire, whatever its number. The page is empty if the body has no
// fields or cannot be parsed.
QByteArray pageIn(const std::string& body) {
  google::protobuf::UnknownFieldSet fields;
  if (!fields.ParseFromString(body) || fields.empty()) return {};
  return QByteArray::fromStdString(fields.field(0).length_delimited());
}

std::string bodyOf(const QByteArray& page) {
  google::protobuf::UnknownFieldSet fields;
  fields.AddLengthDelimited(PAGE_FIELD, page.toStdString());
  std::string body;
  fields.SerializeToString(&body);
  return body;
}

}  // namespace

Call Operation::read(const Request& request) const {
  Call call{QString::fromStdString(request.cmd() + '.' + request.sub_cmd())};
  call.body = QByteArray::fromStdString(request.protocol_content());
  if (const auto content = contentOf(request)) addFields(call, *content, {});
  return call;
}

std::optional<Call> Operation::carried(const Request& request) const {
  const auto content = pages ? contentOf(request) : nullptr;
  if (!content) return std::nullopt;
  Call call = pages->call(*content);
  call.carrier = QString::fromStdString(request.cmd() + '.' + request.sub_cmd());
  call.body = QByteArray::fromStdString(request.protocol_content());
  return call;
}

std::unique_ptr<Message> Operation::contentOf(const Request& request) const {
  std::unique_ptr<Message> content(requestType ? requestType->New() : nullptr);
  if (content && !content->ParseFromString(request.protocol_content())) content.reset();
  return content;
}

Operation::Answer Operation::answer(IMSession& session, const Request& request, const Fault& fault, std::string& body,
                                    Untruths& told) const {
  using namespace velmora::proto;
  const auto codeOr = [&](quint32 usual) { return fault.code ? quint32(fault.code) : usual; };
  if (fault.kind == Fault::FAILED) return {codeOr(PB_RESP_SERVER_ERROR)};
  if (fault.kind == Fault::REFUSED && !pages) return {codeOr(PB_RESP_CLIENT_OP_NOT_PERMIT)};
  // These faults skip the handler, so nothing that it would change changes. With pages, even a
  // refusal travels as a page under the success code.
  if (!fault.reachesService()) {
    const QByteArray said = fault.kind == Fault::REFUSED ? pages->refusal(fault) : fault.text;
    if (fault.kind == Fault::SCRIPTED) told.quote(said);
    body = pages ? bodyOf(said) : said.toStdString();
    return {PB_RESP_SUCCESS};
  }
  const quint32 code = reply ? reply(session, request, body) : quint32(PB_RESP_CLIENT_ERROR);
  // Judged before the garbling, so a garbled answer still counts as done if the handler succeeded.
  // A page can refuse under a success code, hence the look into it.
  const bool isDone = code == PB_RESP_SUCCESS && !(pages && isRefusal(pageIn(body)));
  if (fault.kind == Fault::GARBLED)
    body = pages ? bodyOf(garbledPage(pageIn(body), fault.code, &told))
                 : garbledMessage(QByteArray::fromStdString(body), fault.code, &told).toStdString();
  return {code, isDone};
}

void addParameters(Call& call, const google::protobuf::RepeatedPtrField<std::string>& parameters) {
  for (const std::string& parameter : parameters) {
    const QString text = QString::fromStdString(parameter);
    // Splits at the first '=' only, and before decoding: "a=b%3Dc=d" gives `a` the value "b=c=d".
    // Without a '=', the whole text is the name and the value is empty.
    call.values.insert(text.section('=', 0, 0), QUrl::fromPercentEncoding(text.section('=', 1).toUtf8()));
  }
}

}  // namespace localserver
