#pragma once

#include "imsocket/client/Wire.h"
#include "model/VipInfo.h"

namespace velmora {

// What post forms are made of: what callers ask the "vip" service, and what they hear.

namespace DisplocalGetType {
enum : int { DISPLOCAL_GET_CHILD = 1, DISPLOCAL_GET_NAME = 2 };
}

inline void fields(Wire& wire, DispLocal& place) {
  wire("displocal_id", place.displocal_id)("displocal_name", place.displocal_name);
}

struct GetGetDisplocalReq : ServerReqBase {
  int displocal_id = 0;  // the children of 0 are the cities
  int get_type = 0;      // DisplocalGetType

  void fields(Wire& wire) { wire("displocal_id", displocal_id)("get_type", get_type); }
};

struct GetGetDisplocalResp : ServerRespBase {
  QList<DispLocal> disp_locals;

  void fields(Wire& wire) { wire("disp_locals", disp_locals); }
};

struct GetNearDicReq : ServerReqBase {
  double latitude = qQNaN();
  double longitude = qQNaN();
  double distance = qQNaN();
  int count = 1;

  void fields(Wire& wire) {
    wire("latitude", latitude);
    wire("longitude", longitude);
    wire("distance", distance);
    wire("count", count);
  }
};

// A residential community.
struct DictInfo {
  int id = 0;
  QString name;

  void fields(Wire& wire) { wire("id", id)("name", name); }
};

struct GetNearDicResp : ServerRespBase {
  QList<DictInfo> dict_infos;

  void fields(Wire& wire) { wire("dict_infos", dict_infos); }
};

// What a value must match, and what the merchant reads when it does not.
struct UnitParameterRegex {
  QString regexText;
  QString errorText;

  void fields(Wire& wire) { wire("regexText", regexText)("errorText", errorText); }
};

// One choice of a field.
struct UnitParaControlValues {
  int paraInstanceID = 0;
  QString value;  // what is published
  QString text;   // what is shown

  void fields(Wire& wire) { wire("paraInstanceID", paraInstanceID)("value", value)("text", text); }
};

// One field of a form. The names of its members are also keys of the stored dictionaries.
struct UnitParam {
  int parameterID = 0;
  int cateID = 0;
  QString parameterName;
  QString valueType;
  quint32 length = 0;
  QString defaultValue;
  int isNull = 0;  // not 0 when it may stay empty
  QString createControlType;
  QString describe;
  QList<UnitParameterRegex> unitParameterRegexs;
  QList<UnitParaControlValues> paraControlValuess;

  void fields(Wire& wire) {
    wire("parameterID", parameterID);
    wire("cateID", cateID);
    wire("parameterName", parameterName);
    wire("valueType", valueType);
    wire("length", length);
    wire("defaultValue", defaultValue);
    wire("null", isNull);
    wire("createControlType", createControlType);
    wire("describe", describe);
    wire("unitParameterRegexs", unitParameterRegexs);
    wire("paraControlValuess", paraControlValuess);
  }
};

struct VipGetUnitParamReq : ServerReqBase {
  quint32 cateId = 0;

  void fields(Wire& wire) { wire("cate_id", cateId); }
};

struct VipGetUnitParamResp : ServerRespBase {
  QList<UnitParam> unitParams;

  void fields(Wire& wire) { wire("unit_params", unitParams); }
};

// The fields that depend on a choice, as the series do on the brand.
struct GetSubordinateParamValueReq : ServerReqBase {
  int superior_param_id = 0;
  QString superior_param_value_text;
  quint32 city_id = 0;
  quint32 cate_id = 0;
  QString superior_param_value;

  void fields(Wire& wire) {
    wire("superior_param_id", superior_param_id);
    wire("superior_param_value_text", superior_param_value_text);
    wire("city_id", city_id);
    wire("cate_id", cate_id);
    wire("superior_param_value", superior_param_value);
  }
};

struct GetSubordinateParamValueResp : ServerRespBase {
  QList<UnitParam> unit_params;

  void fields(Wire& wire) { wire("unit_params", unit_params); }
};

}  // namespace velmora
