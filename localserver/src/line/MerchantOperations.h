#pragma once

#include "localserver/line/LoggedIn.h"
#include "localserver/people/People.h"

namespace localserver {

// Registers the operations of one service. Only merchants who are logged in can use them.
//
//   MerchantOperations vip(world, "vip");
//   vip.on<CGetVipInfoReq, CGetVipInfoResp>("get_info", [](Person& merchant, const auto& request, auto& reply) {
//     reply = merchant.membership;
//     return PB_RESP_SUCCESS;
//   });
class MerchantOperations {
 public:
  MerchantOperations(World& world, const char* cmd)
      : server_(world.get<IMServer>()), people_(world.get<People>()), cmd_(cmd) {}

  template <class Request, class Response, class Handler>
  void on(const char* subCmd, Handler handler) {
    onLoggedIn<Request, Response>(server_, cmd_, subCmd,
                                  [&people = people_, handler](auto& session, const auto& request, auto& reply) {
                                    return handler(*people.find(session.uid), request, reply);
                                  });
  }
  // Registers an operation that answers with one of the merchant's records as it is.
  template <class Request, class Response>
  void tell(const char* subCmd, Response Person::*record) {
    on<Request, Response>(subCmd, [record](Person& merchant, const Request&, Response& reply) {
      reply = merchant.*record;
      return velmora::proto::PB_RESP_SUCCESS;
    });
  }

 private:
  IMServer& server_;
  People& people_;
  const char* cmd_;
};

}  // namespace localserver
