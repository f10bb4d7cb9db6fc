/*
 * Carries out the operations and notifications that a service client declares in its tables. A
 * request passes through send() to the request engine, and what comes back arrives in receive().
 * There the sub-command selects a reader, make() creates an empty message of the type it names,
 * and the decoded item goes to the callback or the listeners. An Operation registers its reply
 * reader before it sends, so the reader is there when the answer comes.
 */
#include "imsocket/client/Service.h"

#include <google/protobuf/descriptor.h>

#include <stdexcept>

#include "imsocket/SocketErrorCode.h"
#include "imsocket/line/Control.h"

namespace velmora {

std::shared_ptr<Wire::Message> Service::make(const char* message) const {
  // The name is looked up among the top-level messages of each schema file in turn, and the first
  // match wins. A name that no file has throws, as it is an error in the client's table and not in
  // received data.
  for (const auto* const one : schema_)
    if (const auto* const type = one->file()->FindMessageTypeByName(message))
      return std::shared_ptr<Wire::Message>(
          google::protobuf::MessageFactory::generated_factory()->GetPrototype(type)->New());
  throw std::logic_error(std::string("no message ") + message + " in " + cmd_);
}

std::vector<Service::Notice> Service::notices() const {
  std::vector<Notice> all;
  for (const auto& [subCmd, reader] : notices_) all.push_back({subCmd, make(reader.message), reader.most});
  return all;
}

void Service::send(const char* subCmd, const ServerReqBase& item, std::shared_ptr<const Wire::Message> message,
                   const SocketCallback& callback, Args args, Kind kind) const {
  // RECEIPT is sent like PLAIN, because it only matters when the answer is read. QUICK_CONNECT is
  // the one kind sent with isEncrypt false.
  const int sendType = kind == LOGIN           ? HEADER_CMD_LOGIN
                       : kind == QUICK_CONNECT ? HEADER_CMD_QUICK_CONNECT
                                               : HEADER_CMD_COMMON;
  ServiceClient::request(cmd_, subCmd, item, std::move(message), callback, std::move(args), sendType,
                         kind != QUICK_CONNECT);
}

void Service::setDetail(const QString& detail) {
  // Null keeps the detail of an earlier request, while an empty text that is not null replaces it.
  if (!detail.isNull()) Control::getInstance().sourceDetail = detail;
}

SocketDataAgent Service::agentOf(const ReqContextItem& item) {
  SocketDataAgent agent;
  agent.code = int(item.response().code());
  agent.type = item.dataType;
  agent.args = item.args;
  return agent;
}

bool Service::receive(const ReqContextItem& item) {
  // The callback tells a reply from a notification, so the same sub-command may stand in both maps
  // with different readers.
  const auto& readers = item.callBack ? replies_ : notices_;
  const auto reader = readers.find(item.subCmd);
  SocketDataAgent agent = agentOf(item);

  if (reader != readers.end() && item.response().has_protocol_content()) {
    const std::string& body = item.response().protocol_content();
    // An oversized notification is dropped before any decoding, and true reports it as handled.
    // Replies have no such limit here.
    if (!item.callBack && body.size() > reader->second.most) return true;
    const auto message = make(reader->second.message);
    // With an unreadable body, IGNORED leaves before the callback is called, so the request stays
    // open. Otherwise only a success is changed: 200000 becomes 1010001, while a refusal such as
    // 400002 keeps its code.
    if (decodeInto(*message, body))
      agent.content = reader->second.read(*message, agent.code, body);
    else if (unreadable_ == Unreadable::IGNORED)
      return false;
    else if (item.callBack && agent.code == SocketErrorCode::SUCCESS && !reader->second.isReceipt)
      agent.code = SocketErrorCode::FAILURE;
  }

  if (item.callBack) {
    // This runs first and gets the agent by reference, so a subclass can still change what the
    // callback sees.
    answered(agent);
    item.callBack(agent);
  } else if (reader != readers.end() && (agent.content.has_value() || unreadable_ == Unreadable::EMPTY)) {
    dispatch(reader->second.event, agent);
  }
  return true;
}

}  // namespace velmora
