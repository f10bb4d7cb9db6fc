#pragma once

#include "imsocket/client/Wire.h"
#include "model/VipInfo.h"

namespace velmora {

// Requests and answers of the "vip" service about memberships, accounts, and the figures on the merchant's desk (the
// first tab of the main screen).

namespace GetAccountType {
enum : int { ACCOUNT_CASH = 1, ACCOUNT_GIFT = 2, ACCOUNT_ORVANE = 3 };
}

inline void fields(Wire& wire, CateInfo& category) {
  wire("cate_id", category.cateID)("cate_name", category.cateName);
}

inline void fields(Wire& wire, VipInfo& info) {
  wire("service_end_time", info.serviceEndTime)("business_area", info.businessArea)("cate_infos", info.cateInfos);
  wire("city_id", info.city_id)("qrn_type", info.qrn_type)("qrn_father_type", info.qrn_father_type);
}

struct GetVipInfoReq : ServerReqBase {};

struct GetVipInfoResp : ServerRespBase {
  std::vector<VipInfo> vipInfos;
  QString company;

  void fields(Wire& wire) { wire("vip_infos", vipInfos)("company", company); }
};

struct GetVipUserInfoReq : ServerReqBase {
  quint32 cate_id = 0;

  void fields(Wire& wire) { wire("cate_id", cate_id); }
};

// The name and phone number of the contact that the app suggests in post forms.
struct GetVipUserInfoResp : ServerRespBase {
  QString user_name;
  QString phone;

  void fields(Wire& wire) { wire("user_name", user_name)("phone", phone); }
};

struct GetAccountBalanceReq : ServerReqBase {
  QList<int> account_type;  // GetAccountType of each account; the answer is the sum of their balances

  void fields(Wire& wire) { wire("account_type", account_type); }
};

struct GetAccountBalanceResp : ServerRespBase {
  double balance = 0;  // in yuan; -1024 if paid publishing is not open to the user
  bool hasBalance = false;

  void fields(Wire& wire) {
    wire("balance", balance);
    hasBalance = wire.has("balance");
  }
};

struct VipGetIssueInfoReq : ServerReqBase {};

struct VipGetIssueInfoResp : ServerRespBase {
  int yesterdayAddCount = 0;  // new posts
  int yesterdayVisitCount = 0;

  void fields(Wire& wire) {
    wire("yesterday_add_count", yesterdayAddCount);
    wire("yesterday_visit_count", yesterdayVisitCount);
  }
};

struct GetRecommendCountReq : ServerReqBase {};

struct GetRecommendCountResp : ServerRespBase {
  int remind_count = 0;     // today's visits to the user's posts
  int recommend_count = 0;  // customers recommended to the user today

  void fields(Wire& wire) { wire("remind_count", remind_count)("recommend_count", recommend_count); }
};

struct GetPushRemainCountReq : ServerReqBase {
  quint32 qrn_type = 0;
  quint32 cate_id = 0;
  quint32 city_id = 0;

  void fields(Wire& wire) { wire("qrn_type", qrn_type)("cate_id", cate_id)("city_id", city_id); }
};

struct GetPushRemainCountResp : ServerRespBase {
  quint32 remain_count = 0;
  quint32 total_count = 0;

  void fields(Wire& wire) { wire("remain_count", remain_count)("total_count", total_count); }
};

struct UserGetRefreshRemainReq : ServerReqBase {};

struct GetShortUrlReq : ServerReqBase {
  QString url;

  void fields(Wire& wire) { wire("url", url); }
};

struct GetShortUrlResp : ServerRespBase {
  QString short_url;

  void fields(Wire& wire) { wire("short_url", short_url); }
};

}  // namespace velmora
