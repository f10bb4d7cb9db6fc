/*
 * Maps the session messages whose fields need more than a plain pairing of names and members.
 */
#include "imsocket/user/SessionItems.h"

#include "imsocket/SocketErrorCode.h"
#include "imsocket/line/Control.h"

namespace velmora {

void UserLoginResp::fields(Wire& wire) {
  wire("uid", uid).hex("session", session)("username", userName)("pc_code", pcCode);
  // Resets only the base part, so the uid and the other members read above survive for every code.
  if (wire.code() != RespErrorCodes::CLIENT_NEED_VCODE) static_cast<ServerRespBase&>(*this) = {};
}

void UserGetTimeStampResp::fields(Wire& wire) {
  struct Stamp {
    int type;
    quint32 value;

    void fields(Wire& wire) { wire("type", type)("value", value); }
  };
  QList<Stamp> stamps;
  wire("timestamp_infos", stamps);
  // If a type occurs twice, the later value wins.
  for (const Stamp& stamp : stamps) timestamp[stamp.type] = stamp.value;
}

void UserPassportLoginResp::fields(Wire& wire) {
  QByteArray bytes;
  wire("uid", uid)("cookie", bytes)("resp_data", resp_data);
  QStringDecoder utf8(QStringDecoder::Utf8, QStringDecoder::Flag::Stateless);
  const QString text = utf8(bytes);
  // The decoder converts lazily, so the text must be built before hasError() means anything. A
  // cookie that is absent or not valid UTF-8 stays null, while one that is present but empty
  // becomes empty and not null.
  if (wire.has("cookie") && !utf8.hasError()) cookie = text.isNull() ? QString("") : text;
}

void UserQuickConnectReq::fields(Wire& wire) {
  QByteArray key = Control::getInstance().getEncryptKey();
  wire("status", status)("device_token", deviceToken);
  if (!key.isEmpty()) wire("encrypted_key", key);
}

}  // namespace velmora
