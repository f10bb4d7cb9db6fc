#pragma once

#include "imsocket/client/Wire.h"

namespace velmora {

// Requests to the "mis" service, which takes complaints about users and groups.

namespace ComplainClass {
enum : int { COMPLAIN_USER = 1, COMPLAIN_GROUP = 2, COMPLAIN_GROUP_MEMBER = 3 };
}

namespace ComplainContentType {
enum : int { CONTENT_TYPE_TEXT = 1, CONTENT_TYPE_PIC = 2, CONTENT_TYPE_AUDIO = 3 };
}

// A piece of evidence for a complaint.
struct ComplainContent {
  QVariant content;  // a text, or the bytes of a picture or sound
  QString extension;
  int type = ComplainContentType::CONTENT_TYPE_TEXT;

  void fields(Wire& wire);
};

// A complaint. It is only sent if it has a class and a reason.
struct ComplainReq : ServerReqBase {
  QString gid;
  QString targetUid;
  int complainClass = 0;  // ComplainClass
  int type = -1;          // the server's number for the reason
  QString description;
  QList<ComplainContent> evidence;

  void fields(Wire& wire);
};

}  // namespace velmora
