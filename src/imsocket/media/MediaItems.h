#pragma once

#include <optional>

#include "imsocket/client/Wire.h"

namespace velmora {

// Requests, answers and notifications of the "media" service, which sets up a media connection between two users. Uids
// are decimal texts, sessions hex texts.

struct MediaStartReq : ServerReqBase {
  QString uid;
  int mediaType = 0;

  void fields(Wire& wire) { wire("to_uid", uid)("media_type", mediaType); }
};

struct MediaTerminateReq : MediaStartReq {};

struct MediaAckReq : ServerReqBase {
  QString uid;  // fromUid of the MediaStartNotify
  quint32 ackCode = 0;
  QString session;  // copied from the MediaStartNotify

  void fields(Wire& wire) { wire("to_uid", uid)("ack_code", ackCode).hex("session", session); }
};

struct MediaStartNotify {
  QString fromUid;
  quint32 mediaType = 0;
  QString session;

  void fields(Wire& wire) { wire("from_uid", fromUid)("media_type", mediaType).hex("session", session); }
};

struct MediaTerminateNotify {
  QString fromUid;
  quint32 mediaType = 0;

  void fields(Wire& wire) { wire("from_uid", fromUid)("media_type", mediaType); }
};

struct MediaServerInfo {
  QString ip;
  int port = 0;
  QString mediaLinkName;
  QString mediaStreamId;

  void fields(Wire& wire);
};

struct MediaInfoData {
  QString fromUid;
  int ackCode = 0;
  std::optional<MediaServerInfo> peerMedia;
  std::optional<MediaServerInfo> selfMedia;

  void fields(Wire& wire);
};

}  // namespace velmora
