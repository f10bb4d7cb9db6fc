#pragma once

#include "imsocket/client/Wire.h"

namespace velmora {

// Requests and notifications of the "file" service. Uids and times are decimal texts.

struct OfferedFile {
  QString name;
  QString md5;  // hex text
  QString time;
  quint32 size = 0;
  QString type;
  QString fromUid;
  int fromSourceType = -1;  // ClientType
  QString toUid;
  int sendType = 0;

  void fields(Wire& wire) {
    wire("send_type", sendType)("from_uid", fromUid)("to_uid", toUid)("time", time).hex("file_md5", md5);
    wire("file_name", name)("file_type", type)("file_size", size)("from_source_type", fromSourceType);
  }
};

struct FileSendReq : ServerReqBase, OfferedFile {};
struct FileSendNotify : OfferedFile {};

}  // namespace velmora
