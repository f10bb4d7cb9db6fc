#include "imsocket/line/FrameReader.h"

#include "imsocket/line/SocketUtil.h"

namespace velmora {

FrameReader::Result FrameReader::next(QIODevice& stream, CsHeader& header, QByteArray& body) {
  if (!pending_) {
    if (stream.bytesAvailable() < CsHeader::HEADER_SIZE) return WAIT;
    char bytes[CsHeader::HEADER_SIZE];
    if (stream.read(bytes, sizeof bytes) != sizeof bytes) return NONSENSE;
    SocketUtil::readCsHeader(pending_.emplace(), bytes);
  }
  const int length = pending_->enc_Len;
  if (pending_->magic_Num != CsHeader::CS_HEADER_MAGIC || length < 0 || length > MAX_PASSED) return NONSENSE;
  if (length > MAX_BODY) {
    passed_ += std::max<qint64>(0, stream.skip(std::min(stream.bytesAvailable(), length - passed_)));
    if (passed_ < length) return WAIT;
    *this = {};
    return next(stream, header, body);
  }
  if (stream.bytesAvailable() < length) return WAIT;
  body = QByteArray(length, Qt::Uninitialized);
  if (stream.read(body.data(), length) != length) return NONSENSE;
  // Reset pending_ before the caller handles the frame, so that the next call reads a new header even if that fails.
  header = *std::exchange(pending_, {});
  return FRAME;
}

}  // namespace velmora
