#pragma once

#include "imsocket/client/ServerReqBase.h"

namespace velmora {

// What callers ask the "web" service, and what they hear. Uids and times are decimal texts.

namespace WebRemindTypes {
enum : int { WEB_REMIND_ACCESS = 1 };  // somebody looked at one of the user's posts
}

// By the membership of whoever recommends.
namespace WebRecommendPostTypes {
enum : int {
  WEB_RECOMMEND_POST_NOT_VIP = 1,
  WEB_RECOMMEND_POST_FANGCHAN_ADVANCED_VIP = 2,
  WEB_RECOMMEND_POST_FANGCHAN_COMMON_VIP = 3,
};
}

struct WebRemindReq : ServerReqBase {
  QString fromUid;
  QString toUid;
  QString time;
  int remindType = 0;  // WebRemindTypes
  QString remindData;
  QString detail;  // named by every request of every service from now on
};

struct WebRecommendPostReq : ServerReqBase {
  QString fromUid;
  QString toUid;
  QString recommendData;  // XML
  int type = WebRecommendPostTypes::WEB_RECOMMEND_POST_NOT_VIP;
};

struct WebRemindNotify {
  QString fromUid;
  QString toUid;
  QString time;
  int remindType = 0;  // WebRemindTypes
  QString remindData;  // XML
};

struct WebRecommendPostNotify {
  QString fromUid;
  QString toUid;
  QString recommendData;
};

}  // namespace velmora
