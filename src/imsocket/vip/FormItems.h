#pragma once

#include "imsocket/client/Wire.h"
#include "model/VipInfo.h"

namespace velmora {

// Requests and answers of the "vip" service about post forms: their fields, and the places to choose from.

namespace DisplocalGetType {
enum : int { DISPLOCAL_GET_CHILD = 1, DISPLOCAL_GET_NAME = 2 };
}

inline void fields(Wire& wire, DispLocal& place) {
  wire("displocal_id", place.displocal_id)("displocal_name", place.displocal_name);
}

struct GetGetDisplocalReq : ServerReqBase {
  int displocal_id = 0;  // id of a city, district or business area; 0: the country, whose children are the cities
  int get_type = 0;      // a DisplocalGetType: the places inside this one, or only this one with its name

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

// A pattern that a field's value must match, and the text that the merchant reads if it does not.
struct UnitParameterRegex {
  QString regexText;
  QString errorText;

  void fields(Wire& wire) { wire("regexText", regexText)("errorText", errorText); }
};

// One of the choices that a field offers.
struct UnitParaControlValues {
  int paraInstanceID = 0;
  QString value;  // sent to the site in the published post if the merchant has made this choice
  QString text;   // the displayed text

  void fields(Wire& wire) { wire("paraInstanceID", paraInstanceID)("value", value)("text", text); }
};

// A field of a post's form. The members are named like the keys under which DictionaryFormats stores them.
struct UnitParam {
  int parameterID = 0;
  int cateID = 0;
  QString parameterName;
  QString valueType;
  quint32 length = 0;
  QString defaultValue;
  int isNull = 0;  // not 0 if the field may stay empty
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

// Requests the fields that depend on a choice, as a car's series depends on its brand.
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
