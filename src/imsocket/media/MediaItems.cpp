#include "imsocket/media/MediaItems.h"

namespace velmora {

void MediaServerInfo::fields(Wire& wire) {
  QString text = QString::number(port);  // read, it may have a fraction, or be no number
  wire("ip", ip)("port", text)("app_name", mediaLinkName)("stream_id", mediaStreamId);
  const double number = text.trimmed().toDouble();
  port = std::abs(number) < 1e15 ? int(quint32(qint64(number))) : 0;
}

void MediaInfoData::fields(Wire& wire) {
  if (wire.knows("from_uid")) wire("from_uid", fromUid)("ack_code", ackCode);  // an answer names nobody
  wire("peer_info", peerMedia)("self_info", selfMedia);
}

}  // namespace velmora
