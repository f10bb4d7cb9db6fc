#include "imsocket/client/Service.h"

#include <google/protobuf/descriptor.h>

#include <stdexcept>

#include "imsocket/SocketErrorCode.h"
#include "imsocket/client/NotifyTable.h"
#include "imsocket/line/AgreeUtil.h"
#include "imsocket/line/Control.h"

namespace velmora {

std::shared_ptr<Wire::Message> Service::make(const char* message) const {
  const auto* const type = schema_->file()->FindMessageTypeByName(message);
  if (!type) throw std::logic_error(schema_->file()->name() + " has no message " + message);
  return std::shared_ptr<Wire::Message>(
      google::protobuf::MessageFactory::generated_factory()->GetPrototype(type)->New());
}

void Service::send(const char* subCmd, const ServerReqBase& item, std::shared_ptr<const Wire::Message> message,
                   const SocketCallback& callback, Args args) const {
  Control::getInstance().addReq(AgreeUtil::getReqContextItem(cmd_, subCmd, callback, std::move(args), item.timeOut,
                                                             item.retryCount, std::move(message)));
}

bool Service::receive(const ReqContextItem& item) {
  const auto& readers = item.callBack ? replies_ : notices_;
  const auto reader = readers.find(item.subCmd);
  SocketDataAgent agent = agentOf(item);

  if (reader != readers.end() && item.response().has_protocol_content()) {
    const std::string& body = item.response().protocol_content();
    const auto message = make(reader->second.message);
    if (decodeInto(*message, body))
      agent.content = reader->second.read(*message, agent.code, body);
    else if (unreadable_ == Unreadable::IGNORED)
      return false;
    else if (item.callBack && agent.code == SocketErrorCode::SUCCESS)
      agent.code = SocketErrorCode::FAILURE;
  }

  if (item.callBack)
    item.callBack(agent);
  else if (reader != readers.end() && (agent.content.has_value() || unreadable_ == Unreadable::EMPTY))
    dispatch(QString::fromStdString(item.subCmd), agent);
  return true;
}

}  // namespace velmora
