#pragma once

#include "imsocket/client/Wire.h"

namespace velmora {

// Requests and answers of the "hire" service. It passes commands on to the recruitment web server, and tells what a
// recruiter gets free of charge: a number of résumés, and credit for logging in.

namespace HireHttpRequestMethodType {
enum : int { HIRE_HTTP_REQUEST_GET = 1, HIRE_HTTP_REQUEST_POST = 2 };
}

// A command that the IM server passes on to the recruitment web server.
struct HireHttpRequestReq : ServerReqBase {
  QString cmd;
  int method = 0;            // HireHttpRequestMethodType
  QString cookie;            // the passport cookie
  QList<QString> postparam;  // each is "name=value", sent unchanged: the caller has to escape the value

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
  QList<quint32> logindays;  // for each day, 1 if the user logged in
  quint32 currentDay = 0;    // the first day is 1
  QList<quint32> moneyArr;   // for each day, the credit in yuan
  int valid = 0;             // 1 if this user gets the credit

  void fields(Wire& wire) {
    wire("loginDays", logindays);
    wire("currentDay", currentDay);
    wire("moneyArr", moneyArr);
    wire("valid", valid);
  }
};

}  // namespace velmora
