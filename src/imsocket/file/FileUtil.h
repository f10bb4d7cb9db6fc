#pragma once

#include "file/File.pb.h"
#include "imsocket/file/FileItems.h"

namespace velmora {

// Turns the messages of the "file" service into the items that listeners see.
class FileUtil {
 public:
  static FileSendNotify file_send_notify(const proto::file::CFileSendContent& message);
};

}  // namespace velmora
