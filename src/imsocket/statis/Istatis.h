/*
 * Declares the requests of the statistics service as callable members. Each one ties a request
 * struct and an answer struct to a subcommand and the names of two protobuf messages. The names
 * are strings, so the compiler does not notice if one stops matching its message.
 */
#pragma once

#include "imsocket/client/Service.h"
#include "imsocket/statis/StatisItems.h"

namespace velmora {

// The "statis" service: a merchant's figures, notices from the Velmora team, and rewards for invitations.
class Istatis : public Service {
 public:
  // Default member initialisers run after the Service base is constructed, so the pointer passed
  // here already refers to a finished Service.
  Operation<StatisQueryReq, StatisQueryResp> queryStatis{this, "query", "CStatisQueryReq", "CStatisQueryResp"};
  Operation<StatisVelmoraQueryReq, StatisVelmoraQueryResp> queryStatisVelmora{this, "velmora", "CStatisVelmoraQueryReq",
                                                                              "CStatisVelmoraQueryResp"};
  Operation<StatisInvitedListReq, StatisInvitedListResp> invitedListReq{this, "invited_list", "CStatisInvitedListReq",
                                                                        "CStatisInvitedListResp"};
  Operation<StatisInviteDataReq, StatisInviteDataResp> queryInviteDataReq{this, "invite_data", "CStatisInviteDataReq",
                                                                          "CStatisInviteDataResp"};
  Operation<StatisRechangeSumReq, StatisRechangeSumResp> queryRechangeSumReq{
      this, "rechange_sum", "CStatisRechangeSumReq", "CStatisRechangeSumResp"};

 protected:
  using Service::Service;
};

class StatisManager : public Istatis {
 public:
  static constexpr char CMD[] = "statis";

  StatisManager();
};

}  // namespace velmora
