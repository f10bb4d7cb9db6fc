#pragma once

#include <QtCore/QIODevice>
#include <optional>

#include "imsocket/line/CsHeader.h"

namespace velmora {

// Splits a byte stream into frames, in whatever portions the bytes arrive.
class FrameReader {
 public:
  enum Result {
    WAIT,      // more bytes are needed
    FRAME,     // `header` and `body` contain the next frame
    NONSENSE,  // the bytes are no frames: close the connection
  };
  // The longest body that is read: a message of 16 MB, and what the server adds around it. If a stored message were
  // longer, the app could not fetch those behind it.
  static constexpr int MAX_BODY = (16 << 20) + (64 << 10);
  // A body between MAX_BODY and this length is skipped, and the connection stays open. Five stored messages in one
  // frame can be so long: if they closed the connection, the server would send them again after each reconnection.
  static constexpr int MAX_PASSED = 5 * MAX_BODY;

  [[nodiscard]] Result next(QIODevice& stream, CsHeader& header, QByteArray& body);

 private:
  std::optional<CsHeader> pending_;  // header of a frame whose body has not arrived yet
  qint64 passed_ = 0;                // bytes skipped so far of a body that is too long
};

}  // namespace velmora
