#pragma once

#include <optional>

#include "imsocket/client/ServerReqBase.h"

namespace velmora {

// What callers ask the "media" service, and what they hear. Uids are decimal texts, sessions hex texts.

struct MediaStartReq : ServerReqBase {
  QString uid;
  int mediaType = 0;
};

struct MediaTerminateReq : ServerReqBase {
  QString uid;
  int mediaType = 0;
};

struct MediaAckReq : ServerReqBase {
  QString uid;  // who asked to start
  quint32 ackCode = 0;
  QString session;  // of the notification that it answers
};

struct MediaStartNotify {
  QString fromUid;
  quint32 mediaType = 0;
  QString session;
};

struct MediaTerminateNotify {
  QString fromUid;
  quint32 mediaType = 0;
};

struct MediaServerInfo {
  QString ip;
  int port = 0;
  QString mediaLinkName;
  QString mediaStreamId;
};

struct MediaInfoData {
  QString fromUid;
  int ackCode = 0;
  std::optional<MediaServerInfo> peerMedia;
  std::optional<MediaServerInfo> selfMedia;
};

}  // namespace velmora
