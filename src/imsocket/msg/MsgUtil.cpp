/*
 * Turns decoded protocol messages of the "msg" service into the items that callers and listeners
 * get. Ids and times become texts, and absent optional values are passed on as absent or keep the
 * item's default. Only cm_notify() can refuse a message; the other functions return an item for
 * whatever they are given.
 */
#include "imsocket/msg/MsgUtil.h"

#include "imsocket/client/WireText.h"
#include "runtime/Amf3.h"

namespace velmora {

using namespace proto::msg;

MsgSendResp MsgUtil::send_resp(const CMsgSendResp& message) {
  // The inner braces fill the base ServerRespBase, since MsgSendResp adds no fields of its own.
  return {{hexOf(message.has_vcode_session(), message.vcode_session()),
           bytesOf(message.has_vcode_pic(), message.vcode_pic())}};
}

MsgSendTmpResp MsgUtil::send_tmp_resp(const CMsgSendTmpResp& message) {
  return {{hexOf(message.has_vcode_session(), message.vcode_session()),
           bytesOf(message.has_vcode_pic(), message.vcode_pic())}};
}

MsgGetOffLineResp MsgUtil::get_offline_msg(const CMsgGetOfflineMsgResp& message) {
  // An empty page gives a count of 0 and null texts, whatever position the server sent with it. A
  // page of five messages gives a count of 5 and the position from which to request the next.
  if (message.msgs().empty()) return {};
  return {idOf(true, message.last_msg_time()), idOf(true, message.last_msg_id()), quint32(message.msgs_size())};
}

MsgGetOfflineMsgCountResp MsgUtil::get_offline_msg_count(const CMsgGetOfflineMsgCountResp& message) {
  MsgGetOfflineMsgCountResp item;
  // Without a count the item keeps -1, which tells "unknown" from 0.
  if (message.has_msg_count()) item.msgCount = int(message.msg_count());
  return item;
}

MsgSendNotify MsgUtil::notify(const CMsgPBContent& message) {
  MsgSendNotify item;
  item.msgId = idOf(true, message.msgid());
  item.toUid = idOf(true, message.to_uid());
  item.fromUid = idOf(true, message.from_uid());
  item.time = idOf(message.has_time(), message.time());
  // If the field is missing, `time2` stays NaN. `isTmpMsg` is not set here either and stays false.
  if (message.has_time32()) item.time2 = message.time32();
  item.fromSourceType = int(message.from_source_type());
  item.msgData = textOf(true, message.msg_data());
  item.noticeMsg = textOf(message.has_notice_msg(), message.notice_msg());
  item.msgType = message.msg_type();
  return item;
}

MsgAckNotify MsgUtil::ack_notify(const CMsgAckContent& message) {
  // The values follow the order of the fields in MsgAckNotify. Swapping two ids there would still
  // compile but mix them up here.
  return {idOf(true, message.ack_msgid()), idOf(true, message.from_uid()), int(message.to_source_type()),
          idOf(true, message.to_uid())};
}

std::optional<MsgSendCmNotify> MsgUtil::cm_notify(const CMsgCommonReq& message) {
  if (!message.has_data()) return std::nullopt;
  MsgSendCmNotify item{idOf(true, message.from_uid()), idOf(true, message.to_uid()), message.type(),
                       textOf(true, message.data()), idOf(true, message.time())};
  if (message.type() == MSG_CM_TYPE_INPUT_STATE) {
    // Decodes the raw bytes, not the text made from them above. The decoded value then replaces
    // that text; for other types the text remains.
    const auto state = Amf3::decode(bytesOf(true, message.data()));
    if (!state) return std::nullopt;
    item.cmData = state->value;
  }
  return item;
}

PushMsgNotify MsgUtil::push_notify(const CPushMsgPBContent& message) {
  PushMsgNotify item;
  item.pid = message.pid();
  item.cid = message.cid();
  item.time = int(message.time());
  item.msgTtl = int(message.msg_ttl());
  item.msgType = int(message.msg_type());
  item.msgId = idOf(true, message.msgid());
  item.msgData = textOf(true, message.msg_data());
  return item;
}

}  // namespace velmora
