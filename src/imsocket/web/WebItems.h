#pragma once

#include "imsocket/client/Wire.h"

namespace velmora {

// Requests and notifications of the "web" service. Uids and times are decimal texts.

namespace WebRemindTypes {
enum : int { WEB_REMIND_ACCESS = 1 };  // somebody looked at one of the user's posts
}

// The membership of the merchant who recommends a post.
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
  QString detail;  // not set by the app; sent as source_detail with this and all later requests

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
