#pragma once

#include <QtCore/QIODevice>
#include <optional>

#include "imsocket/line/CsHeader.h"

namespace velmora {

// Cuts a stream into frames, however its bytes arrive.
class FrameReader {
 public:
  enum Result {
    WAIT,      // for more bytes
    FRAME,     // one was read
    NONSENSE,  // this is no stream of frames: close it
  };
  // No honest body is longer. A stranger's message of 16 MB comes with what the server puts around it.
  static constexpr int MAX_BODY = (16 << 20) + (64 << 10);
  // A page of five such messages is passed over: closing the line would bring it again and again.
  static constexpr int MAX_PASSED = 5 * MAX_BODY;

  [[nodiscard]] Result next(QIODevice& stream, CsHeader& header, QByteArray& body);

 private:
  std::optional<CsHeader> pending_;  // read already, while its body is on the way
  qint64 passed_ = 0;                // bytes of a body that is too long
};

}  // namespace velmora
