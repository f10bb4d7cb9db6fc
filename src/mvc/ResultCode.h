#pragma once

namespace velmora {

// What a token is answered with.
namespace ResultCode {
enum : int {
  SUCCESS = 1,
  TIMEOUT = 9,
  FAIL_TRY_CATCH = 100,
  FAIL_CLIENT = 100000,   // a form field failed its check, or input was missing
  FAIL_OFFLINE = 100001,  // refused because the user is offline
  FAIL_RECONNECT = 100002,
  FAIL_LOGIN = 100003,  // a loading step after login failed and may be tried again
  FAIL_NETWORK = 500000,
  FAIL_SERVER = 800000,       // the server answered with a failure, or unreadably
  FAIL_SERVER_DATA = 800001,  // the reply or the local store failed to give the data
  FAIL_OTHER_SERVER = 800002,
  FAIL_OTHER_SERVER_DATA = 800003,
};
}

// What the steps of login and loading hand to their callbacks: 0, or why not.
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
