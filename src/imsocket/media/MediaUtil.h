#pragma once

#include "imsocket/media/MediaItems.h"
#include "media/Media.pb.h"

namespace velmora {

// Turns the messages of the "media" service into the items that callers see.
class MediaUtil {
 public:
  static MediaInfoData ack(const proto::media::CMediaAckResp& message);

  static MediaStartNotify start_notify(const proto::media::CMediaStartNotify& message);
  static MediaTerminateNotify terminate_notify(const proto::media::CMediaTerminateNotify& message);
  static MediaInfoData ack_notify(const proto::media::CMediaAckNotify& message);

  static MediaServerInfo mediaInfoToOBJ(const proto::media::CMediaInfoData& message);
  static proto::media::CMediaInfoData mediaInfoToPB(const MediaServerInfo& info);
};

}  // namespace velmora
