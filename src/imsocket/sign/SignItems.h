#pragma once

#include "imsocket/client/Wire.h"

namespace velmora {

// Requests and answers of the "sign" service: brokers check in at residential communities.

// Result codes of a refused check-in.
namespace ConstPBSignRespCodes {
enum : int {
  PB_RESP_SIGN_IN_COUNT_EXCEED = 410001,  // no check-ins are left for today
  PB_RESP_REPEAT_SIGN_IN = 410002,        // the broker has checked in at this community today
};
}

struct GetStateReq : ServerReqBase {};

struct GetStateResp : ServerRespBase {
  quint32 sign_day_count = 0;       // days in a row with a check-in
  quint32 visit_count = 0;          // how often customers have viewed the broker
  QList<quint32> signed_vilage_id;  // communities of today's check-ins
  quint32 remain_sign_count = 0;    // check-ins left for today
  bool is_interrupt = false;        // there was no check-in yesterday, so the counts begin anew
  bool is_award = false;
  quint32 day = 0;

  void fields(Wire& wire) {
    wire("sign_day_count", sign_day_count);
    wire("visit_count", visit_count);
    wire("signed_vilage_id", signed_vilage_id);
    wire("remain_sign_count", remain_sign_count);
    wire("is_interrupt", is_interrupt);
    wire("is_award", is_award);
    wire("day", day);
  }
};

struct SignInReq : ServerReqBase {
  quint32 vilage_id = 0;
  QString name;
  QString company;
  quint32 cate_id = 0;
  double latitude = 0;
  double longitude = 0;

  void fields(Wire& wire) {
    wire("vilage_id", vilage_id);
    wire("name", name);
    wire("company", company);
    wire("cate_id", cate_id);
    wire("latitude", latitude);
    wire("longitude", longitude);
  }
};

struct SignInResp : ServerRespBase {
  quint32 sign_day_count = 0;
  quint32 rank = 0;  // the broker's rank in this community
  quint32 remain_sign_count = 0;
  quint32 vilage_sign_count = 0;  // days in a row at this community
  // One digit for each of seven days: 0 no reward, 1 a received reward, any other digit a reward that is still to come.
  QString award_day;
  quint32 cur_money = 0;  // reward for this check-in, in yuan
  quint32 total_money = 0;

  void fields(Wire& wire) {
    wire("sign_day_count", sign_day_count);
    wire("rank", rank);
    wire("remain_sign_count", remain_sign_count);
    wire("vilage_sign_count", vilage_sign_count);
    wire("award_day", award_day);
    wire("cur_money", cur_money);
    wire("total_money", total_money);
  }
};

struct GetVilageRankReq : ServerReqBase {
  quint32 vilage_id = 0;

  void fields(Wire& wire) { wire("vilage_id", vilage_id); }
};

struct RankInfo {
  quint32 rank = 0;
  quint32 sign_count = 0;
  QString name;
  QString company;

  void fields(Wire& wire) {
    wire("rank", rank);
    wire("sign_count", sign_count);
    wire("name", name);
    wire("company", company);
  }
};

struct GetVilageRankResp : ServerRespBase {
  QList<RankInfo> rank_infos;
  quint32 self_rank = 0;

  void fields(Wire& wire) { wire("rank_infos", rank_infos)("self_rank", self_rank); }
};

struct VilageInfo {
  quint32 vilage_id = 0;
  quint32 rank = 0;
  quint32 sign_count = 0;
  QString vilage_name;
  bool is_signed = false;  // set by the app, not by the server; is_last is not used
  bool is_last = false;

  void fields(Wire& wire) {
    wire("vilage_id", vilage_id);
    wire("rank", rank);
    wire("sign_count", sign_count);
    wire("vilage_name", vilage_name);
  }
};

struct GetLastVilageReq : ServerReqBase {};

struct GetLastVilageResp : ServerRespBase {
  QList<VilageInfo> vilage_info;

  void fields(Wire& wire) { wire("vilage_info", vilage_info); }
};

struct GetSignHistoryReq : ServerReqBase {
  quint32 pagenum = 0;  // the first page is 1
  quint32 pagesize = 0;

  void fields(Wire& wire) { wire("pagenum", pagenum)("pagesize", pagesize); }
};

struct SignInfo {
  quint32 vilage_id = 0;
  QString vilage_name;
  QString sign_time;  // seconds since 1970

  void fields(Wire& wire) {
    wire("vilage_id", vilage_id);
    wire("vilage_name", vilage_name);
    wire("sign_time", sign_time);
  }
};

struct GetSignHistoryResp : ServerRespBase {
  QList<SignInfo> sign_infos;

  void fields(Wire& wire) { wire("sign_infos", sign_infos); }
};

struct GetNearVilageReq : ServerReqBase {
  double latitude = 0;
  double longitude = 0;

  void fields(Wire& wire) { wire("latitude", latitude)("longitude", longitude); }
};

struct GetNearVilageResp : ServerRespBase {
  QList<VilageInfo> vilage_infos;  // the best match first; `rank` is always 0 here, unlike in a GetLastVilageResp

  void fields(Wire& wire) {
    wire("vilage_infos", vilage_infos);
    for (VilageInfo& near : vilage_infos) near.rank = 0;
  }
};

}  // namespace velmora
