#pragma once

#include "imsocket/client/Wire.h"

namespace velmora {

// Messages of the "vip" service about promotions that are paid per click. Amounts are in fen, a hundredth of a yuan. An
// sms_code is sent only if the server has asked for one.

namespace ESecurityCodeBizType {
enum : int { CPC_SECURITY = 1 };
}

struct CpcCityInfo {
  int displocal_id = 0;
  QString displocal_name;  // only in answers
  quint32 percent = 0;

  void fields(Wire& wire) {
    wire("displocal_id", displocal_id)("percent", percent);
    if (wire.reading()) wire("displocal_name", displocal_name);
  }
};

struct GetCpcEntryReq : ServerReqBase {
  QString info_id;  // id of the post

  void fields(Wire& wire) { wire("info_id", info_id); }
};

struct GetCpcEntryByCityReq : ServerReqBase {
  QString info_id;
  QList<CpcCityInfo> city_info_list;

  void fields(Wire& wire) { wire("info_id", info_id)("city_info_list", city_info_list); }
};

// The promotion of a post. If the server refuses the request, its answer has no content.
struct CpcEntry : ServerRespBase {
  QString info_id;
  QString creative_id;
  int subscribe_id = 0;  // 0 if the post is not promoted
  int reference_price = 0;
  int default_budget = 0;
  int subscribe_state = 0;  // 0 if the promotion is running, but also if there is none: check subscribe_id first
  int bid = 0;
  int budget = 0;
  QList<CpcCityInfo> city_info_list;
  int creative_state = 0;  // 8 if the link to the post has expired

  void fields(Wire& wire) {
    if (!wire.succeeded()) return wire.drop();
    wire("info_id", info_id);
    wire("creative_id", creative_id);
    wire("subscribe_id", subscribe_id);
    wire("reference_price", reference_price);
    wire("default_budget", default_budget);
    wire("subscribe_state", subscribe_state);
    wire("bid", bid);
    wire("budget", budget);
    wire("city_info_list", city_info_list);
    wire("creative_state", creative_state);
  }
};

struct GetCpcEntryResp : CpcEntry {};

struct GetCpcEntryByCityResp : CpcEntry {};

struct SubmitToCpcReq : ServerReqBase {
  QString info_id;
  int bid = 0;
  int budget = 0;
  QList<CpcCityInfo> city_info_list;
  QString sms_code;

  void fields(Wire& wire) {
    wire("info_id", info_id);
    wire("bid", bid);
    wire("budget", budget);
    wire("city_info_list", city_info_list);
    wire("sms_code", sms_code);
  }
};

struct UpdateCpcInfoReq : ServerReqBase {
  int subscribe_id = 0;
  int bid = 0;
  int budget = 0;
  QList<CpcCityInfo> city_info_list;
  QString sms_code;

  void fields(Wire& wire) {
    wire("subscribe_id", subscribe_id);
    wire("bid", bid);
    wire("budget", budget);
    wire("city_info_list", city_info_list);
    wire("sms_code", sms_code);
  }
};

struct CpcSwitch : ServerReqBase {
  int subscribe_id = 0;
  QString sms_code;

  void fields(Wire& wire) { wire("subscribe_id", subscribe_id)("sms_code", sms_code); }
};

struct BeginCpcReq : CpcSwitch {};

struct StopCpcReq : CpcSwitch {};

struct DeleteCpcReq : ServerReqBase {
  int subscribe_id = 0;
  QString creative_id;
  QString sms_code;

  void fields(Wire& wire) {
    wire("subscribe_id", subscribe_id);
    wire("creative_id", creative_id);
    wire("sms_code", sms_code);
  }
};

// The answer to a change for which the server may demand an SMS code.
struct CpcReceipt : ServerRespBase {
  QString resp_data;  // reason for a refusal
  int valid_time = 0;
  int interval_time = 0;

  void fields(Wire& wire) {
    wire("resp_data", resp_data);
    wire("valid_time", valid_time);
    wire("interval_time", interval_time);
  }
};

struct SubmitToCpcResp : CpcReceipt {};

struct UpdateCpcInfoResp : CpcReceipt {};

struct BeginCpcResp : CpcReceipt {};

struct StopCpcResp : CpcReceipt {};

struct DeleteCpcResp : CpcReceipt {};

struct UpdateCpcBidReq : ServerReqBase {
  int subscribe_id = 0;
  int bid = 0;

  void fields(Wire& wire) { wire("subscribe_id", subscribe_id)("bid", bid); }
};

struct UpdateCpcBudgetReq : ServerReqBase {
  int subscribe_id = 0;
  int budget = 0;

  void fields(Wire& wire) { wire("subscribe_id", subscribe_id)("budget", budget); }
};

struct UpdateCpcCityReq : ServerReqBase {
  int subscribe_id = 0;
  QList<CpcCityInfo> city_info_list;

  void fields(Wire& wire) { wire("subscribe_id", subscribe_id)("city_info_list", city_info_list); }
};

// The answer to a request that changes only the bid, the budget or the cities of a promotion. Contains only a text.
struct CpcRemark : ServerRespBase {
  QString resp_data;

  void fields(Wire& wire) { wire("resp_data", resp_data); }
};

struct UpdateCpcBidResp : CpcRemark {};

struct UpdateCpcBudgetResp : CpcRemark {};

struct UpdateCpcCityResp : CpcRemark {};

struct GetSecurityCodeReq : ServerReqBase {
  quint32 biz_type = 0;  // ESecurityCodeBizType

  void fields(Wire& wire) { wire("biz_type", biz_type); }
};

struct GetSecurityCodeResp : ServerRespBase {
  int valid_time = 0;
  int interval_time = 0;

  void fields(Wire& wire) { wire("valid_time", valid_time)("interval_time", interval_time); }
};

}  // namespace velmora
