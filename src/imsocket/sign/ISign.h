/*
 * Declares the check-in requests as callable members, each tying a request type and an answer type
 * to a sub-command. SignManager supplies the service's command; no notifications are declared
 * here, so data comes only as answers to requests.
 */
#pragma once

#include "imsocket/client/Service.h"
#include "imsocket/sign/SignItems.h"

namespace velmora {

// The "sign" service: real-estate brokers who check in at residential communities.
class ISign : public Service {
 public:
  // After `this` come the sub-command, then the protocol names of the request and the answer.
  Operation<GetStateReq, GetStateResp> getState{this, "get_state", "CGetStateReq", "CGetStateResp"};
  Operation<SignInReq, SignInResp> signIn{this, "sign_in", "CSignInReq", "CSignInResp"};
  // The spelling "vilage" is also part of the sub-command and message names, so renaming the
  // member must leave those strings alone.
  Operation<GetVilageRankReq, GetVilageRankResp> GetVilageRank{this, "get_vilage_rank", "CGetVilageRankReq",
                                                               "CGetVilageRankResp"};
  Operation<GetLastVilageReq, GetLastVilageResp> GetLastVilage{this, "get_last_vilage", "CGetLastVilageReq",
                                                               "CGetLastVilageResp"};
  Operation<GetSignHistoryReq, GetSignHistoryResp> GetSignHistory{this, "get_history", "CGetSignHistoryReq",
                                                                  "CGetSignHistoryResp"};
  Operation<GetNearVilageReq, GetNearVilageResp> GetNearVilage{this, "get_near_vilage", "CGetNearVilageReq",
                                                               "CGetNearVilageResp"};

 protected:
  using Service::Service;
};

class SignManager : public ISign {
 public:
  static constexpr char CMD[] = "sign";

  SignManager();
};

}  // namespace velmora
