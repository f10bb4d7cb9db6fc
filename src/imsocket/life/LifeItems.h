#pragma once

#include "imsocket/client/Wire.h"

namespace velmora {

// Requests and answers of the "life" service.

namespace EConstLifeGetInfoIsLIfeService {
enum : int { PB_LIFE_GET_INFO_IS_LIFE_SERVICE_YES = 1, PB_LIFE_GET_INFO_IS_LIFE_SERVICE_NO = 2 };
}

// Data of the user who has applied for a shop.
struct LifeApplicant {
  int cateid = 0;
  int cateid_product = 0;
  QString id;  // number of the identity document
  QString id_pic;

  void fields(Wire& wire) {
    wire("cateid", cateid);
    wire("cateid_product", cateid_product);
    wire("id", id);
    wire("id_pic", id_pic);
  }
};

struct LifeShop {
  QString shop_logo;
  QString shop_name;
  QString cell_phone_number;
  QString mapCoordinate;
  QString address;
  QString price;
  QString content;
  QString city;
  int service_state = 0;
  QString driving_license_num;
  int driving_license_date = 0;
  QString driving_license_pic;
  QString hometown;
  int age = 0;
  QString work_exp;
  QString errands_type;

  void fields(Wire& wire) {
    wire("shop_logo", shop_logo);
    wire("shop_name", shop_name);
    wire("cell_phone_number", cell_phone_number);
    wire("mapCoordinate", mapCoordinate);
    wire("address", address);
    wire("price", price);
    wire("content", content);
    wire("city", city);
    wire("service_state", service_state);
    wire("driving_license_num", driving_license_num);
    wire("driving_license_date", driving_license_date);
    wire("driving_license_pic", driving_license_pic);
    wire("hometown", hometown);
    wire("age", age);
    wire("work_exp", work_exp);
    wire("errands_type", errands_type);
  }
};

struct LifeApplyReq : ServerReqBase, LifeApplicant, LifeShop {
  void fields(Wire& wire) {
    LifeApplicant::fields(wire);
    LifeShop::fields(wire);
  }
};

struct LifeGetInfoReq : ServerReqBase {};

struct LifeGetInfoResp : ServerRespBase, LifeApplicant, LifeShop {
  int is_life_service = 0;  // EConstLifeGetInfoIsLIfeService; unless it is YES, the user has no shop
  int state = 0;
  QString productid;

  void fields(Wire& wire) {
    LifeApplicant::fields(wire);
    wire("is_life_service", is_life_service);
    if (is_life_service != EConstLifeGetInfoIsLIfeService::PB_LIFE_GET_INFO_IS_LIFE_SERVICE_YES) return;
    LifeShop::fields(wire);
    wire("state", state)("productid", productid);
  }
};

struct LifeInfoValue {
  int field = 0;  // the server's number for the field
  QString info_value;

  void fields(Wire& wire) { wire("field", field)("info_value", info_value); }
};

struct LifeSetInfoReq : ServerReqBase {
  QList<LifeInfoValue> values;

  void fields(Wire& wire) { wire("values", values); }
};

struct LifeStatisReq : ServerReqBase {};

struct LifeStatisResp : ServerRespBase {
  QString timestamp_today;
  QString timestamp_yesterday;

  void fields(Wire& wire) {
    wire("timestamp_today", timestamp_today);
    wire("timestamp_yesterday", timestamp_yesterday);
  }
};

struct LifeCheckReq : ServerReqBase {
  int cateid = 0;
  int cateid_product = 0;

  void fields(Wire& wire) { wire("cateid", cateid)("cateid_product", cateid_product); }
};

struct LifeCheckResp : ServerRespBase {
  int result = 0;

  void fields(Wire& wire) { wire("result", result); }
};

}  // namespace velmora
