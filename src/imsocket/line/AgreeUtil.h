#pragma once

#include "imsocket/line/ReqContextItem.h"

namespace velmora {

// Builds the envelope of a request, and the ReqContextItem with which Control sends the request and waits for the
// reply.
class AgreeUtil {
 public:
  // Writes the envelope of a request to `out`. A null `sourceDetail` is left out.
  static void createPBHeader(const std::string& cmd, const std::string& subCmd, const QString& uid, quint32 seq,
                             const QString& sourceDetail, const std::string& body, QByteArray& out);

  static ReqContextItem getReqContextItem(std::string cmd, std::string subCmd, SocketCallback callBack,
                                          std::vector<std::any> args, quint32 timeOut, quint32 retryCount,
                                          std::shared_ptr<const google::protobuf::Message> content,
                                          int sendType = HEADER_CMD_COMMON, bool isEncrypt = true);
};

}  // namespace velmora
