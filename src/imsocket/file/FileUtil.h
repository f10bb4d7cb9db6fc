#pragma once

#include "file/File.pb.h"
#include "imsocket/client/Envelope.h"

namespace velmora {

// Functions that decode the messages of the "file" service from their envelopes.
class FileUtil {
 public:
  static constexpr auto file_send_notify = decodeNotify<proto::file::CFileSendContent>;
};

}  // namespace velmora
