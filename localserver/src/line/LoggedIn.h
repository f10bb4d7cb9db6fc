#pragma once

#include <google/protobuf/empty.pb.h>

#include "localserver/line/IMServer.h"

namespace localserver {

// The reply of an operation that answers with a code alone.
using Nothing = google::protobuf::Empty;

inline quint32 done(bool right) {
  return right ? velmora::proto::PB_RESP_SUCCESS : velmora::proto::PB_RESP_CLIENT_ERROR;
}

// Registers an operation for users who are logged in; others are refused. handler(session, request, reply) returns the
// code.
template <class Request, class Response, class Handler>
void onLoggedIn(IMServer& server, const char* cmd, const char* subCmd, Handler handler) {
  server.on<Request, Response>(cmd, subCmd,
                               [handler](IMSession& session, const Request& request, Response& reply) -> quint32 {
                                 return session.uid ? quint32(handler(session, request, reply))
                                                    : quint32(velmora::proto::PB_RESP_CLIENT_OP_NOT_PERMIT);
                               });
}

}  // namespace localserver
