#pragma once

#include "imsocket/client/IReceiver.h"
#include "imsocket/client/SocketListener.h"
#include "imsocket/media/MediaItems.h"

namespace velmora {

// The "media" service: one user asks another for a media connection, and both learn where their streams are.
// No screen uses it yet.
class IMedia : public virtual ISocketListener, public IReceiver {
 public:
  using Args = std::vector<std::any>;

  // What listeners hear: MediaStartNotify, MediaTerminateNotify and MediaInfoData.
  static constexpr char MEDIA_NOTIFY[] = "media_start";
  static constexpr char TERMINATE_NOTIFY[] = "terminate_notify";
  static constexpr char ACK_NOTIFY[] = "ack_notify";

  virtual void start(const MediaStartReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void terminate(const MediaTerminateReq& req, const SocketCallback& callback, Args args = {}) = 0;
  // Answered with a MediaInfoData that has the two servers, or neither.
  virtual void ack(const MediaAckReq& req, const SocketCallback& callback, Args args = {}) = 0;
};

}  // namespace velmora
