#pragma once

#include <QtCore/QList>
#include <limits>

#include "imsocket/client/Wire.h"

namespace velmora {

// Recommendations, posts, the user's place and pay results: what callers ask the "user" service, and what they hear.

struct GetInfoAbstractReq : ServerReqBase {
  QString infoid;  // of a post

  void fields(Wire& wire) { wire("infoid", infoid); }
};

struct GetInfoAbstractResp : ServerRespBase {
  QString data;

  void fields(Wire& wire) { wire("data", data); }
};

struct GetBrokerParamReq : ServerReqBase {};

// One set of conditions for the customers that a broker wants recommended.
struct BrokerParam {
  // The upper bound that together with a lower bound of 0 means any price. An upper bound of 0 switches the set off.
  static constexpr int ANY_PRICE = 1000000;

  QString userid;
  int usertype = 0;  // UserBrokerType, which gives the unit of the prices
  int cityid = 0;
  int areaid = 0;
  int bizid = 0;
  QString businessname;
  int pricemin = 0;
  int pricemax = 0;
  bool isVip = false;
  quint32 filtertime = 0;

  void fields(Wire& wire) {
    wire("userid", userid)("usertype", usertype)("cityid", cityid)("areaid", areaid)("bizid", bizid);
    wire("businessname", businessname)("pricemin", pricemin)("pricemax", pricemax)("isvip", isVip);
    wire("filtertime", filtertime);
  }
};

struct GetBrokerParamResp : ServerRespBase {
  static constexpr bool LACKS_BODY_WHEN_EMPTY = true;
  QList<BrokerParam> cond_data;

  void fields(Wire& wire) { wire("cond_data", cond_data); }
};

// Replaces the set that the old ids and the user type name.
struct SetBrokerParamReq : ServerReqBase {
  int oldcityid = 0;
  int oldareaid = 0;
  int oldbizid = 0;
  int newcityid = 0;
  int newareaid = 0;
  int newbizid = 0;
  QString newbusinessname;
  int pricemin = 0;
  int pricemax = 0;
  int usertype = 0;  // UserBrokerType
  bool isvip = false;

  bool operator==(const SetBrokerParamReq&) const = default;

  void fields(Wire& wire) {
    wire("oldcityid", oldcityid)("oldareaid", oldareaid)("oldbizid", oldbizid);
    wire("newcityid", newcityid)("newareaid", newareaid)("newbizid", newbizid)("newbusinessname", newbusinessname);
    wire("pricemin", pricemin)("pricemax", pricemax)("usertype", usertype)("isvip", isvip);
  }
};

struct GetUserStateReq : ServerReqBase {};

struct GetUserStateResp : ServerRespBase {
  bool vipstate = false;     // a paying member
  bool brokerstate = false;  // a broker who gets customers recommended
  int remaincounts = 0;      // how many were recommended today, not how many are left
  int maxcounts = 0;         // a day
  int timestep = 0;
  QString timestamp;

  void fields(Wire& wire) {
    wire("vipstate", vipstate)("brokerstate", brokerstate)("remaincounts", remaincounts)("maxcounts", maxcounts);
    wire("timestep", timestep)("timestamp", timestamp);
  }
};

struct GetPostCountReq : ServerReqBase {
  QList<quint32> cateId;  // none counts all

  void fields(Wire& wire) { wire("cateId", cateId); }
};

struct GetPostCountResp : ServerRespBase {
  int count = 0;

  void fields(Wire& wire) { wire("count", count); }
};

// Degrees, in the BD-09 (bd_) and the GCJ-02 datum (gg_).
struct ReportCoordinateReq : ServerReqBase {
  static constexpr double UNSET = std::numeric_limits<double>::quiet_NaN();

  double bd_lat = UNSET;
  double bd_lon = UNSET;
  double gg_lat = UNSET;
  double gg_lon = UNSET;
  QList<quint32> userType;  // the categories that the user pays for

  void fields(Wire& wire) {
    wire("bd_lat", bd_lat)("bd_lon", bd_lon)("gg_lat", gg_lat)("gg_lon", gg_lon)("userType", userType);
  }
};

struct PayREsultAckReq : ServerReqBase {
  QString data;

  void fields(Wire& wire) { wire("data", data); }
};

struct CustomerPostInfoReq : ServerReqBase {
  QString infoid;  // of a post

  void fields(Wire& wire) { wire("infoid", infoid); }
};

struct RecommendInfo {
  QString uid;
  quint32 respTime = 0;

  void fields(Wire& wire) { wire("uid", uid)("respTime", respTime); }
};

struct CustomerPostInfoResp : ServerRespBase {
  QList<RecommendInfo> infos;

  void fields(Wire& wire) { wire("infos", infos); }
};

}  // namespace velmora
