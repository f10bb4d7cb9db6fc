/*
 * Converts between the protocol messages of the "media" service and the plain items that callers
 * see. Replies and notifications are copied field by field, with a presence flag for optional
 * values. Both acknowledgements share setServers(), which converts the server data of each side
 * through mediaInfoToOBJ(); mediaInfoToPB() goes the other way.
 */
#include "imsocket/media/MediaUtil.h"

#include "imsocket/client/WireText.h"

namespace velmora {
namespace {

// Of a port with a fraction, the whole part; 0 for what is no number.
int portOf(const std::string& text) {
  // The bound keeps the cast to qint64 in range and also turns "inf" and "nan" into 0. The result
  // then wraps to 32 bits: "8080.7" gives 8080, "4294967297" gives 1.
  bool known = false;
  const double number = QString::fromStdString(text).trimmed().toDouble(&known);
  return known && std::abs(number) < 1e15 ? int(quint32(qint64(number))) : 0;
}

template <class Message>
void setServers(const Message& message, MediaInfoData& item) {
  // A side that the message lacks keeps its initial value in `item`.
  if (message.has_peer_info()) item.peerMedia = MediaUtil::mediaInfoToOBJ(message.peer_info());
  if (message.has_self_info()) item.selfMedia = MediaUtil::mediaInfoToOBJ(message.self_info());
}

}  // namespace

using namespace proto::media;

MediaInfoData MediaUtil::ack(const CMediaAckResp& message) {
  MediaInfoData item;
  setServers(message, item);
  return item;
}

MediaStartNotify MediaUtil::start_notify(const CMediaStartNotify& message) {
  return {idOf(message.has_from_uid(), message.from_uid()), message.media_type(),
          hexOf(message.has_session(), message.session())};
}

MediaTerminateNotify MediaUtil::terminate_notify(const CMediaTerminateNotify& message) {
  return {idOf(message.has_from_uid(), message.from_uid()), message.media_type()};
}

MediaInfoData MediaUtil::ack_notify(const CMediaAckNotify& message) {
  MediaInfoData item;
  item.fromUid = idOf(message.has_from_uid(), message.from_uid());
  item.ackCode = int(message.ack_code());
  setServers(message, item);
  return item;
}

MediaServerInfo MediaUtil::mediaInfoToOBJ(const CMediaInfoData& message) {
  return {textOf(message.has_ip(), message.ip()), portOf(message.port()),
          textOf(message.has_app_name(), message.app_name()), textOf(message.has_stream_id(), message.stream_id())};
}

CMediaInfoData MediaUtil::mediaInfoToPB(const MediaServerInfo& info) {
  CMediaInfoData message;
  // A null text leaves its field unset, while an empty one is sent as empty. The port is set in
  // either case, even if it is 0.
  if (!info.ip.isNull()) message.set_ip(info.ip.toStdString());
  message.set_port(std::to_string(info.port));
  if (!info.mediaLinkName.isNull()) message.set_app_name(info.mediaLinkName.toStdString());
  if (!info.mediaStreamId.isNull()) message.set_stream_id(info.mediaStreamId.toStdString());
  return message;
}

}  // namespace velmora
