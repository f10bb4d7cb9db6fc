#pragma once

#include <QtCore/QList>
#include <limits>

#include "imsocket/client/Wire.h"

namespace velmora {

// Requests and answers of the "user" service about recommended customers, posts, the user's place and pay results.

struct GetInfoAbstractReq : ServerReqBase {
  QString infoid;  // id of a post

  void fields(Wire& wire) { wire("infoid", infoid); }
};

struct GetInfoAbstractResp : ServerRespBase {
  QString data;

  void fields(Wire& wire) { wire("data", data); }
};

struct GetBrokerParamReq : ServerReqBase {};

// One set of conditions for the customers that a broker wants recommended.
struct BrokerParam {
  // If pricemin is 0 and pricemax is ANY_PRICE, every price fits. If pricemax is 0, the set of conditions is off.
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

// Replaces a set of conditions: the one that has this usertype and the place in oldcityid, oldareaid and oldbizid.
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
  int remaincounts = 0;      // despite its name, the number of customers recommended today
  int maxcounts = 0;         // the limit per day
  int timestep = 0;
  QString timestamp;

  void fields(Wire& wire) {
    wire("vipstate", vipstate)("brokerstate", brokerstate)("remaincounts", remaincounts)("maxcounts", maxcounts);
    wire("timestep", timestep)("timestamp", timestamp);
  }
};

struct GetPostCountReq : ServerReqBase {
  QList<quint32> cateId;  // if empty, the posts of all categories are counted

  void fields(Wire& wire) { wire("cateId", cateId); }
};

struct GetPostCountResp : ServerRespBase {
  int count = 0;

  void fields(Wire& wire) { wire("count", count); }
};

// Coordinates in degrees: bd_ members in the BD-09 datum, gg_ members in GCJ-02.
struct ReportCoordinateReq : ServerReqBase {
  static constexpr double UNSET = std::numeric_limits<double>::quiet_NaN();

  double bd_lat = UNSET;
  double bd_lon = UNSET;
  double gg_lat = UNSET;
  double gg_lon = UNSET;
  QList<quint32> userType;  // the categories of the user's memberships

  void fields(Wire& wire) {
    wire("bd_lat", bd_lat)("bd_lon", bd_lon)("gg_lat", gg_lat)("gg_lon", gg_lon)("userType", userType);
  }
};

struct PayREsultAckReq : ServerReqBase {
  QString data;

  void fields(Wire& wire) { wire("data", data); }
};

struct CustomerPostInfoReq : ServerReqBase {
  QString infoid;  // id of a post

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
