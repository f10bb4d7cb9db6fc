/*
 * Maps chat and control messages to named wire fields. The sender's client type, and the sender of
 * a control message, come from Control and not from the request.
 */
#include "imsocket/msg/MsgItems.h"

#include "imsocket/line/Control.h"
#include "runtime/Amf3.h"

namespace velmora {

void MsgSendReq::fields(Wire& wire) {
  wire("from_uid", fromUid)("to_uid", toUid)("time", time)("msgid", msgId)("msg_data", msgData)("msg_type", msgType);
  wire("from_source_type", Control::getInstance().clientType);
}

void MsgSendCmReq::fields(Wire& wire) {
  wire("from_uid", Control::getInstance().uid)("to_uid", toUid)("time", time)("type", type);
  // Stays null for a null `cmData`, unless the type is an input state: that is encoded even then.
  QByteArray data;
  if (type == MsgCmTypes::MSG_CM_TYPE_INPUT_STATE)
    data = Amf3::encode(cmData);
  else if (!cmData.isNull())
    data = cmData.toString().toUtf8();
  wire("data", data);
}

// Drops the notification if it has no data. Also drops an input state whose data does not decode.
void MsgSendCmNotify::fields(Wire& wire) {
  QByteArray data;
  wire.given("from_uid", fromUid).given("to_uid", toUid).given("time", time)("type", type)("data", data);
  cmData = QString::fromUtf8(data);
  // Tests for presence, so data that is there but empty still counts for the types that carry
  // text.
  if (!wire.has("data")) return wire.drop();
  if (type != MsgCmTypes::MSG_CM_TYPE_INPUT_STATE) return;
  if (const auto state = Amf3::decode(data))
    cmData = state->value;
  else
    wire.drop();
}

}  // namespace velmora
