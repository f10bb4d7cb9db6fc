#pragma once

namespace velmora {

// The result of a request or a change: SUCCESS, or the reason for a failure (Failure::code). After some failures, a
// change may have been made all the same: services/calls/Call.h lists them. FAIL_TRY_CATCH and FAIL_LOGIN are not in
// use.
namespace ResultCode {
enum : int {
  SUCCESS = 1,
  TIMEOUT = 9,
  FAIL_TRY_CATCH = 100,
  FAIL_CLIENT = 100000,  // refused by the app itself, or failed in it: this request has changed nothing at a server
  FAIL_OFFLINE = 100001,
  FAIL_RECONNECT = 100002,
  FAIL_LOGIN = 100003,
  FAIL_NETWORK = 500000,
  FAIL_SERVER = 800000,       // the IM server has reported a failure, or an answer was unreadable
  FAIL_SERVER_DATA = 800001,  // the answer lacks the expected data, or reading or changing the local store has failed
  FAIL_OTHER_SERVER = 800002,
  FAIL_OTHER_SERVER_DATA = 800003,
};
}

// The reasons why a step of the login has failed, as Failure::code. Only CONNECT_FAIL and LOGIN_FAIL are in use.
namespace APIErrorCode {
enum : int {
  SUCCESS = 0,
  FAIL = -1001,
  ACCOUNT_EMPTY = -1,
  PASSWORD_EMPTY = -2,
  PARAMETER_EMPTY = -10,
  PARAMETER_ERROR = -11,
  CONNECT_FAIL = -12,
  LOGIN_FAIL = -13,
  USERQUERY_FAIL = -14,
  TIMESTAMPQUERY_FAIL = -15,
  FRIENDTEAMQUERY_FAIL = -16,
  FRIENDBLACKQUERY_FAIL = -17,
  FRIENDLISTQUERY_FAIL = -18,
  TIMESTAMP_IDENTICAL = -19,
  GETOFFLINEMSGQUERY_FAIL = -20,
  GETVIPBROKERINFO_FAIL = -21,
  GETPOSTLIST_FAIL = -22,
  GETVIPPOSTLIST_FAIL = -23,
  GETPUSHREMAIN_FAIL = -24,
  GETREFRESHREMAIN_FAIL = -25,
  GETPPUCOOKIE_FAIL = -26,
  GETISSUEINFO_FAIL = -27,
  REPEAT_LOGIN = -100,
  REPEAT_FRIEND = -101,
};
}

}  // namespace velmora
