#pragma once

#include "imsocket/client/Wire.h"

namespace velmora {

// Checking in at communities: what callers ask the "sign" service, and what they hear.

// Why a check-in was refused.
namespace ConstPBSignRespCodes {
enum : int {
  PB_RESP_SIGN_IN_COUNT_EXCEED = 410001,  // today's are used up
  PB_RESP_REPEAT_SIGN_IN = 410002,        // this community has had its own
};
}

struct GetStateReq : ServerReqBase {};

struct GetStateResp : ServerRespBase {
  quint32 sign_day_count = 0;       // days in a row
  quint32 visit_count = 0;          // by customers
  QList<quint32> signed_vilage_id;  // today's communities
  quint32 remain_sign_count = 0;    // that may follow today
  bool is_interrupt = false;        // yesterday was missed, and the counts begin anew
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
  quint32 rank = 0;  // in this community
  quint32 remain_sign_count = 0;
  quint32 vilage_sign_count = 0;  // days in a row at this community
  QString award_day;              // "0" or "1" for each of seven days
  quint32 cur_money = 0;          // yuan granted just now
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
  bool is_signed = false;  // this and the next are for the screens to set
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
  quint32 pagenum = 0;  // from 1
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
  QList<VilageInfo> vilage_infos;  // the best match first, all without a rank

  void fields(Wire& wire) {
    wire("vilage_infos", vilage_infos);
    for (VilageInfo& near : vilage_infos) near.rank = 0;
  }
};

}  // namespace velmora
