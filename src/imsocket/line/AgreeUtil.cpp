#include "imsocket/line/AgreeUtil.h"

#include "imsocket/IMSocket.h"
#include "imsocket/line/Control.h"
#include "imsocket/line/SocketUtil.h"
#include "runtime/Clock.h"

namespace velmora {

void AgreeUtil::createPBHeader(const std::string& cmd, const std::string& subCmd, const QString& uid, quint32 seq,
                               const QString& sourceDetail, const std::string& body, QByteArray& out) {
  static proto::CProtocolClientReq envelope;  // static, to reuse the memory of its strings
  envelope.Clear();
  envelope.set_cmd(cmd);
  envelope.set_sub_cmd(subCmd);
  envelope.set_version(IMSocket::VERSION);
  if (const auto id = SocketUtil::stringToUint64(uid)) envelope.set_uid(*id);
  envelope.set_seq(seq);
  envelope.set_source_type(quint32(Control::getInstance().clientType));
  envelope.set_protocol_content(body);
  if (!sourceDetail.isNull()) envelope.set_source_detail(sourceDetail.toStdString());
  const auto length = qsizetype(envelope.ByteSizeLong());
  out.reserve(length + 16);  // room for encryption in place, which pads the last block of 16 bytes
  out.resize(length);
  envelope.SerializeWithCachedSizesToArray(reinterpret_cast<uint8_t*>(out.data()));
}

ReqContextItem AgreeUtil::getReqContextItem(std::string cmd, std::string subCmd, SocketCallback callBack,
                                            std::vector<std::any> args, quint32 timeOut, quint32 retryCount,
                                            std::shared_ptr<const google::protobuf::Message> content, int sendType,
                                            bool isEncrypt) {
  ReqContextItem item;
  item.cmd = std::move(cmd);
  item.subCmd = std::move(subCmd);
  item.callBack = std::move(callBack);
  item.content = std::move(content);
  item.time = Clock::instance().ticks();
  item.sendType = sendType;
  item.retryCount = retryCount;
  item.timeOut = timeOut;
  item.isEncrypt = isEncrypt;
  item.args = std::move(args);
  return item;
}

}  // namespace velmora
