#pragma once

#include "imsocket/client/IReceiver.h"
#include "imsocket/client/SocketListener.h"
#include "imsocket/file/FileItems.h"

namespace velmora {

// The "file" service: offers a file to another user. The file itself travels elsewhere. No screen uses it yet.
class IFile : public virtual ISocketListener, public IReceiver {
 public:
  using Args = std::vector<std::any>;

  // What listeners hear: a FileSendNotify.
  static constexpr char FILE_NOTIFY[] = "notify";

  // The answer is its code.
  virtual void sendFile(const FileSendReq& req, const SocketCallback& callback, Args args = {}) = 0;
};

}  // namespace velmora
