#pragma once

#include "imsocket/client/Envelope.h"
#include "imsocket/media/MediaItems.h"
#include "media/Media.pb.h"

namespace velmora {

// Functions that decode the messages of the "media" service from their envelopes, and convert a MediaServerInfo to its
// protocol message and back.
class MediaUtil {
 public:
  static constexpr auto ack = decodeReply<proto::media::CMediaAckResp>;
  static constexpr auto start_notify = decodeNotify<proto::media::CMediaStartNotify>;
  static constexpr auto terminate_notify = decodeNotify<proto::media::CMediaTerminateNotify>;
  static constexpr auto ack_notify = decodeNotify<proto::media::CMediaAckNotify>;

  static MediaServerInfo mediaInfoToOBJ(const proto::media::CMediaInfoData& message) {
    return Wire::read<MediaServerInfo>(message, 0, {}).value();
  }
  static proto::media::CMediaInfoData mediaInfoToPB(const MediaServerInfo& info) {
    proto::media::CMediaInfoData message;
    std::ignore = Wire::write(info, message);
    return message;
  }
};

}  // namespace velmora
