#pragma once

#include <QtCore/QtGlobal>

namespace velmora {

// The kind of a frame. It is sent in the header, which is not encrypted.
enum HeaderCmdType : int {
  HEADER_CMD_HANDSHAKE = 1,
  HEADER_CMD_COMMON = 2,
  HEADER_CMD_KEEPALIVE = 3,
  HEADER_CMD_LOGIN = 4,
  HEADER_CMD_LOGOUT = 5,
  HEADER_CMD_KICKOUT = 6,
  HEADER_CMD_ANONYM_LOGIN = 7,
  HEADER_CMD_QUICK_CONNECT = 8,
  HEADER_CMD_SET_BACKGROUND = 9,
  HEADER_CMD_ECHO_TEST = 10,
};

// The four flag bytes of a frame, one in each member. The enums list the values of the members, in the same order.
struct ProtoFlag {
  enum : int {
    CONNECT_STATUS_STEP_1 = 1,
    CONNECT_STATUS_STEP_2 = 2,
    CONNECT_STATUS_STEP_3 = 3,
    CONNECT_STATUS_STEP_4 = 4,
    CONNECT_STATUS_OK = 5,
  };
  enum : int { UNSYM_METHOD_NONE = 1, UNSYM_METHOD_RSA = 2 };
  enum : int { SYM_METHOD_NONE = 1, SYM_METHOD_AES = 2 };
  enum : int { COMPACT_METHOD_NONE = 1, COMPACT_METHOD_ZIP = 2 };

  int connect_status = 0;  // the step of the handshake; OK for an ordinary frame
  int unsym_method = 0;    // how the session key is exchanged
  int sym_method = 0;      // how the body is encrypted
  int compact_method = 0;  // how the body is compressed
};

// The header of a frame: 48 bytes in front of the body, in both directions. Each word is big-endian.
struct CsHeader {
  static constexpr int HEADER_SIZE = 48;
  static constexpr qint32 CS_HEADER_VERSION = 1;
  static constexpr qint32 CS_HEADER_MAGIC = 0x20110708;
  static constexpr qint32 SUB_CMD = 0x01234567;

  qint32 version = 0;
  qint32 magic_Num = 0;
  qint32 cmd = 0;
  qint32 sub_Cmd = 0;
  ProtoFlag proto_Flag;
  qint32 org_Len = 0;  // length of the plain body
  qint32 zip_Len = 0;
  qint32 enc_Len = 0;  // length of the body as it is sent
  qint32 reserved1 = 0;
  qint32 reserved2 = 0;
  qint32 reserved3 = 0;
  qint32 reserved4 = 0;

  CsHeader copy() const { return *this; }
};

}  // namespace velmora
