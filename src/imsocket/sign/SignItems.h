#pragma once

#include <QtCore/QList>

#include "imsocket/client/ServerReqBase.h"

namespace velmora {

// Checking in at communities: what callers ask the "sign" service, and what they hear.

struct GetStateReq : ServerReqBase {};

struct GetStateResp : ServerRespBase {
  quint32 sign_day_count = 0;       // days in a row
  quint32 visit_count = 0;          // by customers
  QList<quint32> signed_vilage_id;  // today's communities
  quint32 remain_sign_count = 0;    // that may follow today
  bool is_interrupt = false;        // yesterday was missed, and the counts begin anew
  bool is_award = false;
  quint32 day = 0;
};

}  // namespace velmora
