/*
 * Connects the service clients to Control: it packs a request's parts into one context item and
 * adds that to the engine, feeds in envelopes that came embedded in other data, and clears the
 * engine.
 */
#include "imsocket/client/ServiceClient.h"

#include "imsocket/line/AgreeUtil.h"

namespace velmora {

void ServiceClient::request(std::string cmd, std::string subCmd, const ServerReqBase& item,
                            std::shared_ptr<const google::protobuf::Message> content, const SocketCallback& callBack,
                            std::vector<std::any> args, int sendType, bool isEncrypt) {
  // Of `item`, only the time-out and the retry count are passed on, so everything the server needs
  // must already be in `content`.
  Control::getInstance().addReq(AgreeUtil::getReqContextItem(std::move(cmd), std::move(subCmd), callBack,
                                                             std::move(args), item.timeOut, item.retryCount,
                                                             std::move(content), sendType, isEncrypt));
}

void ServiceClient::receiveEmbedded(const QByteArray& envelope, int dataType) {
  Control::getInstance().receive(envelope, dataType);
}

void ServiceClient::clearEngine() {
  Control::getInstance().clear();
}

}  // namespace velmora
