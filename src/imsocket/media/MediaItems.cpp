#include "imsocket/media/MediaItems.h"

namespace velmora {

void MediaServerInfo::fields(Wire& wire) {
  // The protocol message has the port as a text. A server may send a fraction in it, or no number at all, which is read
  // as 0.
  QString text = QString::number(port);
  wire("ip", ip)("port", text)("app_name", mediaLinkName)("stream_id", mediaStreamId);
  const double number = text.trimmed().toDouble();
  port = std::abs(number) < 1e15 ? int(quint32(qint64(number))) : 0;
}

void MediaInfoData::fields(Wire& wire) {
  if (wire.knows("from_uid")) wire("from_uid", fromUid)("ack_code", ackCode);  // only notifications have these
  wire("peer_info", peerMedia)("self_info", selfMedia);
}

}  // namespace velmora
