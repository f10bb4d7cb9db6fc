#pragma once

#include "imsocket/client/Service.h"
#include "imsocket/media/MediaItems.h"

namespace velmora {

// The "media" service: one user asks another for a media connection, and both learn where their streams are.
// No screen uses it yet.
class IMedia : public Service {
 public:
  // Events for addListener(). Contents, in this order: a MediaStartNotify, a MediaTerminateNotify, a MediaInfoData.
  static constexpr char MEDIA_NOTIFY[] = "media_start";
  static constexpr char TERMINATE_NOTIFY[] = "terminate_notify";
  static constexpr char ACK_NOTIFY[] = "ack_notify";

  Operation<MediaStartReq> start{this, "start", "CMediaStartReq"};
  Operation<MediaTerminateReq> terminate{this, "terminate", "CMediaTerminateReq"};
  // Answers another user's request for a media connection (MediaStartNotify). The callback gets a MediaInfoData with
  // the servers of both users' streams, or without them if the IM server has named none.
  Operation<MediaAckReq, MediaInfoData> ack{this, "ack", "CMediaAckReq", "CMediaAckResp"};

 protected:
  using Service::Service;
};

class MediaManage : public IMedia {
 public:
  static constexpr char CMD[] = "media";

  MediaManage();
  bool receive(const ReqContextItem& item) override;
};

}  // namespace velmora
