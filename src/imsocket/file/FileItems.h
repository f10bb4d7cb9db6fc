#pragma once

#include "imsocket/client/ServerReqBase.h"

namespace velmora {

// What callers ask the "file" service, and what they hear. Uids and times are decimal texts.

struct FileSendReq : ServerReqBase {
  QString name;
  QString md5;  // hex text
  QString time;
  quint32 size = 0;
  QString type;
  QString fromUid;
  int fromSourceType = -1;  // ClientType
  QString toUid;
  int sendType = 0;
};

struct FileSendNotify {
  QString name;
  QString md5;
  QString time;
  quint32 size = 0;
  QString type;
  QString fromUid;
  int fromSourceType = -1;
  QString toUid;
  int sendType = 0;
};

}  // namespace velmora
