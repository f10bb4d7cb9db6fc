#pragma once

#include "imsocket/client/Service.h"
#include "imsocket/file/FileItems.h"

namespace velmora {

// The "file" service: offers a file to another user, but does not transfer it. No screen uses it yet.
class IFile : public Service {
 public:
  // FILE_NOTIFY is an event for addListener(), with a FileSendNotify as its content.
  static constexpr char FILE_NOTIFY[] = "notify", FILE_SEND[] = "send";

  Operation<FileSendReq> sendFile{this, FILE_SEND, "CFileSendContent"};

 protected:
  using Service::Service;
};

class FileManage : public IFile {
 public:
  static constexpr char CMD[] = "file";

  FileManage();
};

}  // namespace velmora
