#pragma once

#include "imsocket/client/Wire.h"

namespace velmora {

// Requests and answers of the "statis" service. Amounts are in yuan.

struct StatisQueryReq : ServerReqBase {
  QString date;
  QString uid;

  void fields(Wire& wire) { wire("date", date)("uid", uid); }
};

struct StatisQueryResp : ServerRespBase {
  quint32 ask = 0;
  quint32 valid_chat = 0;
  quint32 online_time = 0;
  quint32 resp_speed = 0;
  quint32 ask_avg = 0;
  quint32 valid_chat_avg = 0;
  quint32 online_time_avg = 0;
  quint32 resp_speed_avg = 0;

  void fields(Wire& wire) {
    wire("ask", ask);
    wire("valid_chat", valid_chat);
    wire("online_time", online_time);
    wire("resp_speed", resp_speed);
    wire("ask_avg", ask_avg);
    wire("valid_chat_avg", valid_chat_avg);
    wire("online_time_avg", online_time_avg);
    wire("resp_speed_avg", resp_speed_avg);
  }
};

struct StatisVelmoraQueryReq : ServerReqBase {
  quint32 type = 0;
  quint32 industry_id = 0;  // BaseIdentityChooseType

  void fields(Wire& wire) { wire("type", type)("industry_id", industry_id); }
};

struct StatisVelmoraQueryResp : ServerRespBase {
  QString data;  // a notice from the Velmora team, as JSON

  void fields(Wire& wire) { wire("data", data); }
};

struct StatisInvitedListReq : ServerReqBase {
  QString start_id;
  quint32 count = 0;

  void fields(Wire& wire) { wire("start_id", start_id)("count", count); }
};

// A person whom the merchant has invited to Velmora, and the merchant's reward for the invitation.
struct InvitedInfoValue {
  QString mobile;
  quint32 money = 0;

  void fields(Wire& wire) { wire("mobile", mobile)("money", money); }
};

struct StatisInvitedListResp : ServerRespBase {
  QList<InvitedInfoValue> info;

  void fields(Wire& wire) { wire("info", info); }
};

struct StatisInviteDataReq : ServerReqBase {};

// The person who has invited the merchant to Velmora, and the merchant's reward for accepting the invitation.
struct StatisInviteDataResp : ServerRespBase {
  QString name;
  quint32 money = 0;

  void fields(Wire& wire) { wire("name", name)("money", money); }
};

struct StatisRechangeSumReq : ServerReqBase {};

struct StatisRechangeSumResp : ServerRespBase {
  quint32 sum = 0;  // the merchant's rewards for all invitations, sent and accepted, in yuan

  void fields(Wire& wire) { wire("sum", sum); }
};

}  // namespace velmora
