#pragma once

namespace velmora {

// Codes in the messages of the "user" service.

// Result codes of a refused login.
namespace EConstPBUserLoginRespCodes {
enum : int {
  PB_USER_LOGIN_RESP_PASSWD_ERROR = 401011,
  PB_RESP_CLIENT_ERROR_USERNOTEXIST = 401012,
  PB_USER_LOGIN_RESP_INVALID_COOKIE = 401013,
  PB_USER_LOGIN_RESP_ILLEGAL_CLIENT_IP = 401014,
  PB_USER_LOGIN_RESP_USERNAME_TOO_LONG = 401015,
  PB_USER_LOGIN_RESP_CLIENT_VERSION_TOO_OLD = 401016,
  PB_USER_LOGIN_RESP_COOKIE_ERROR = 401017,
  PB_USER_LOGIN_RESP_SESSION_ERROR = 401018,
};
}

// The lists for which the server keeps a timestamp, which changes with the list.
namespace EConstTimeStampType {
enum : int { FRIEND_TIMESTAMP = 1, BLOCK_TIMESTAMP = 2, TEAM_TIMESTAMP = 3 };
}

// Whether a query asks for the user's own profile or for those of others.
namespace UserQueryType {
enum : int { USER_QUERY_TYPE_SELF = 1, USER_QUERY_TYPE_OTHER = 2 };
}

// Whether the id of a data record is that of a user (uid) or of a group (gid).
namespace UserDataIdType {
enum : int { USERDATA_ID_TYPE_UID = 1, USERDATA_ID_TYPE_GID = 2 };
}

namespace UserDataSubType {
enum : int { USERDATA_Sub_TYPE_CARD = 1 };
}

// The market that a broker's conditions for recommended customers apply to.
namespace UserBrokerType {
enum : int {
  BROKER_TYPE_ZUFANG = 1,  // rentals, prices in yuan
  BROKER_TYPE_ERSHOU = 2,  // second-hand homes, prices in 10,000 yuan
};
}

// The profile fields. All values are texts, also numbers and switches ("1" or "0").
namespace QueryFields {
enum : int {
  USER_FIELD_STATUS = 1,
  USER_FIELD_USER_NAME = 2,
  USER_FIELD_NICK_NAME = 3,
  USER_FIELD_PERSONAL_COMMENT = 4,
  USER_FIELD_SEX = 5,
  USER_FIELD_BIRTHDAY = 6,
  USER_FIELD_FRIEND_LEVEL = 7,
  USER_FIELD_INFO_OPEN_LEVEL = 8,
  USER_FIELD_EMAIL = 9,
  USER_FIELD_BLOOD_TYPE = 10,
  USER_FIELD_CHINESE_ZODIAC = 11,
  USER_FIELD_CONSTELLATION = 12,
  USER_FIELD_COUNTRY = 13,
  USER_FIELD_PROVINCE = 14,
  USER_FIELD_CITY = 15,
  USER_FIELD_MOBILE = 16,
  USER_FIELD_PHONE = 17,
  USER_FIELD_PROFESSION = 18,
  USER_FIELD_SCHOOL = 19,
  USER_FILED_PERSONAL_HOMEPAGE = 20,
  USER_FIELD_ACCEPT_TMP_MSG = 21,
  USER_FIELD_HEAD_IMAGE = 22,
  USER_FIELD_REAL_NAME = 23,
  USER_FIELD_USER_CREDIT = 24,
  USER_FIELD_WEB_STATUS = 25,
  USER_FIELD_MOBILE_STATUS = 26,  // 1 to 3: online with the phone
  USER_FIELD_STATUS_NEW = 27,     // 1 to 3 and 6 to 8: online
  USER_FIELD_MULTI_LOGIN = 28,
  USER_FIELD_SMS_SWITCH = 29,
  USER_FIELD_VERIFIED_MOBILE = 30,
  USER_FIELD_MSGREV_PUSH_SWITCH = 31,
  USER_FILED_JIAOYOU_PUSH_SWITC = 32,
  USER_FIELD_IS_HONEST_BROKER = 33,
  USER_FIELD_SMS_ANTI_DISTURB_SWITCH = 34,
  USER_FILED_IP = 35,
  USER_FILED_RESUME_SWITC = 37,
  USER_FIELD_OUTPATIENT_POP_SWITCH = 38,
  USER_FIELD_RECOMMEND_SWITCH = 39,
};
}

}  // namespace velmora
