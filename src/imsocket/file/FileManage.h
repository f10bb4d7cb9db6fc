#pragma once

#include "imsocket/client/ServiceClient.h"
#include "imsocket/file/IFile.h"

namespace velmora {

// The client of the "file" service. It keeps nothing but its listeners.
class FileManage : public ServiceClient, public IFile {
 public:
  static constexpr char CMD[] = "file";

  void sendFile(const FileSendReq& req, const SocketCallback& callback, Args args) override;

  bool receive(const ReqContextItem& item) override;
};

}  // namespace velmora
