#pragma once

#include "file/File.pb.h"
#include "imsocket/client/Envelope.h"

namespace velmora {

// The messages of the "file" service, out of their envelopes.
class FileUtil {
 public:
  static constexpr auto file_send_notify = decodeNotify<proto::file::CFileSendContent>;
};

}  // namespace velmora
