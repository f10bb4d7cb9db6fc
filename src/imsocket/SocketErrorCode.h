#pragma once

namespace velmora {

// The IM client's own result codes, beside those of the server. SUCCESS is the server's code, too.
namespace SocketErrorCode {
enum : int {
  SUCCESS = 200000,
  FAILURE = 1010001,               // the TCP socket or the handshake failed, or an answer could not be decoded
  SEND_DATA_TIMEOUT = 1010002,     // the server did not answer in time
  SOCKET_UNCAUGHTERROR = 1010003,  // an unknown error of the TCP socket, or an operation that it does not permit
  // There is no connection, or it was closed: by the server, or by the app after invalid data or missing answers.
  SOCKET_CLOSE = 1010004,
  SOCKET_SECURITYERROR = 1010005,
  SOCKET_ECHO_TEST = 1010006,  // no error: the server answered an echo
};
}

// The server's general result codes under short names.
namespace RespErrorCodes {
enum : int {
  SERVER_ERROR = 500000,
  SERVER_DAS_ERRROR = 500100,
  SERVER_DAS_TIMEOUT = 500101,
  SERVER_DAS_CREATE_ANONYMSESSION = 500102,
  SERVER_DAS_CHECK_ANONYMSESSION = 500103,
  SERVER_UMC_ERROR = 500200,
  SERVER_UMC_TIMEOUT = 500201,
  SERVER_ANTISPAM_ERROR = 500300,
  SERVER_ANTISPAM_TIMEOUT = 500301,
  SERVER_ROUTER_ERROR = 500400,
  SERVER_ROUTER_TIMEOUT = 500401,
  CLIENT_ERROR = 400000,
  CLIENT_OP_NOT_PERMIT = 400001,
  CLIENT_LACK_PARAM = 400002,
  CLIENT_NEED_VCODE = 400003,
  CLIENT_VCODE_WRONG = 400004,
  CLIENT_REQ_FORBID = 400005,
  CLIENT_BLOCKED = 400006,
  PB_RESP_SERVER_CPC_ERROR = 500500,
  PB_RESP_SMS_CODE = 400007,
};
}

}  // namespace velmora
