#pragma once

#include "imsocket/client/Wire.h"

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

  void fields(Wire& wire) {
    wire("from_uid", fromUid)("to_uid", toUid)("time", time)("remind_type", remindType)("remind_data", remindData);
  }
};

struct WebRecommendPostReq : ServerReqBase {
  QString fromUid;
  QString toUid;
  QString recommendData;  // XML
  int type = WebRecommendPostTypes::WEB_RECOMMEND_POST_NOT_VIP;

  void fields(Wire& wire) { wire("from_uid", fromUid)("to_uid", toUid)("recommend_data", recommendData)("type", type); }
};

struct WebRemindNotify {
  QString fromUid;
  QString toUid;
  QString time;
  int remindType = 0;  // WebRemindTypes
  QString remindData;  // XML

  void fields(Wire& wire) {
    wire.given("from_uid", fromUid).given("to_uid", toUid).given("time", time);
    wire("remind_type", remindType).given("remind_data", remindData);
  }
};

struct WebRecommendPostNotify {
  QString fromUid;
  QString toUid;
  QString recommendData;

  void fields(Wire& wire) {
    wire.given("from_uid", fromUid).given("to_uid", toUid).given("recommend_data", recommendData);
  }
};

}  // namespace velmora
