#pragma once

#include "imsocket/client/Wire.h"

namespace velmora {

// What callers ask the "hire" service, and what they hear.

namespace HireHttpRequestMethodType {
enum : int { HIRE_HTTP_REQUEST_GET = 1, HIRE_HTTP_REQUEST_POST = 2 };
}

// A command of the recruitment web server, which the IM server runs for the client.
struct HireHttpRequestReq : ServerReqBase {
  QString cmd;
  int method = 0;            // HireHttpRequestMethodType
  QString cookie;            // of the passport
  QList<QString> postparam;  // "name=value" each, sent as it is

  void fields(Wire& wire) {
    wire("cmd", cmd);
    wire("method", method);
    wire("cookie", cookie);
    wire("postparam", postparam);
  }
};

struct HireHttpRequestResp : ServerRespBase {
  QString data;

  void fields(Wire& wire) { wire("data", data); }
};

struct HireGetResumeFreeCountReq : ServerReqBase {};

struct HireGetResumeFreeCountResp : ServerRespBase {
  bool isOpen = false;
  quint32 resumecount = 0;

  void fields(Wire& wire) { wire("isOpen", isOpen)("resumecount", resumecount); }
};

struct HireGetResumeFreeReq : ServerReqBase {};

// Recruitment credit for each day on which the user logs in.
struct HireGetResumeFreeResp : ServerRespBase {
  QList<quint32> logindays;  // of each day: 1 when the user logged in
  quint32 currentDay = 0;    // from 1
  QList<quint32> moneyArr;   // yuan for each day
  int valid = 0;             // 1 when the offer is for this user

  void fields(Wire& wire) {
    wire("loginDays", logindays);
    wire("currentDay", currentDay);
    wire("moneyArr", moneyArr);
    wire("valid", valid);
  }
};

}  // namespace velmora
