#pragma once

#include "localserver/IMServer.h"

namespace localserver {

// An operation for those who are logged in: handler(session, request, reply) gives the code.
template <class Request, class Response, class Handler>
void onLoggedIn(IMServer& server, const char* cmd, const char* subCmd, Handler handler) {
  server.on<Request, Response>(cmd, subCmd,
                               [handler](IMSession& session, const Request& request, Response& reply) -> quint32 {
                                 return session.uid ? quint32(handler(session, request, reply))
                                                    : quint32(velmora::proto::PB_RESP_CLIENT_OP_NOT_PERMIT);
                               });
}

}  // namespace localserver
