#include "imsocket/msg/MsgManage.h"

#include "imsocket/SocketErrorCode.h"
#include "imsocket/client/NotifyTable.h"
#include "imsocket/client/WireText.h"
#include "imsocket/line/SocketUtil.h"
#include "imsocket/msg/MsgUtil.h"
#include "runtime/Amf3.h"

namespace velmora {
namespace {

using namespace proto::msg;

constexpr char R_MSG_SEND[] = "send";
constexpr char R_MSG_SEND_TMP[] = "send_tmp";
constexpr char R_ACK[] = "ack";
constexpr char R_ACK_TMP[] = "ack_tmp";
constexpr char R_MSG_CM[] = "cm";
constexpr char MSG_OFFLINE[] = "get_offline_msg";
constexpr char MSG_OFFLINE_COUNT[] = "get_offline_msg_count";

// What the server sends by itself.
constexpr char N_MSG_NOTIFY[] = "notify";
constexpr char N_MSG_NOTIFY_TMP[] = "tmp_notify";
constexpr char N_ACK_NOTIFY[] = "ack_notify";
constexpr char N_ACK_TMP_NOTIFY[] = "ack_tmp_notify";
constexpr char N_MSG_CM_NOTIFY[] = "cm_notify";
constexpr char N_MSG_PUSH_NOTIFY[] = "push_notify";

MsgSendNotify tmpNotify(const CMsgPBContent& message) {
  MsgSendNotify item = MsgUtil::notify(message);
  item.isTmpMsg = true;
  return item;
}

const ReplyTable& replies() {
  static const ReplyTable table{
      ReplyTable::Entry(R_MSG_SEND, MsgUtil::send_resp).receipt(),
      ReplyTable::Entry(R_MSG_SEND_TMP, MsgUtil::send_tmp_resp).receipt(),
      {MSG_OFFLINE_COUNT, MsgUtil::get_offline_msg_count},
  };
  return table;
}

const NotifyTable& notices() {
  static const NotifyTable table{
      {N_MSG_NOTIFY, IMsg::MSG_NOTIFY, MsgUtil::notify},
      {N_MSG_NOTIFY_TMP, IMsg::MSG_NOTIFY, tmpNotify},
      {N_ACK_NOTIFY, IMsg::MSG_ACK_NOTIFY, MsgUtil::ack_notify, limits::SIGN_BYTES},
      {N_ACK_TMP_NOTIFY, IMsg::MSG_ACK_NOTIFY, MsgUtil::ack_notify, limits::SIGN_BYTES},
      {N_MSG_CM_NOTIFY, IMsg::CM_NOTIFY, MsgUtil::cm_notify, limits::SIGN_BYTES},
      {N_MSG_PUSH_NOTIFY, IMsg::PUSH_NOTIFY, MsgUtil::push_notify},
  };
  return table;
}

}  // namespace

void MsgManage::sendMsg(const MsgSendReq& req, const SocketCallback& callback, Args args) {
  if (!req.detail.isNull()) Control::getInstance().sourceDetail = req.detail;
  auto message = std::make_shared<CMsgPBContent>();
  if (const auto uid = SocketUtil::stringToUint64(req.fromUid)) message->set_from_uid(*uid);
  if (const auto uid = SocketUtil::stringToUint64(req.toUid)) message->set_to_uid(*uid);
  if (const auto time = SocketUtil::stringToUint64(req.time)) message->set_time(*time);
  if (const auto id = SocketUtil::stringToUint64(req.msgId)) message->set_msgid(*id);
  if (!req.msgData.isNull()) message->set_msg_data(req.msgData.toStdString());
  message->set_msg_type(req.msgType);
  message->set_from_source_type(quint32(Control::getInstance().clientType));
  if (!req.vCodeInput.isNull()) message->set_vcode_ustring(req.vCodeInput.toStdString());
  if (!req.vCodeSession.isNull()) message->set_vcode_session(bytesOfHex(req.vCodeSession));
  request(CMD, req.isTmpMsg ? R_MSG_SEND_TMP : R_MSG_SEND, req, message, callback, std::move(args));
}

void MsgManage::getOfflineMsg(const MsgGetOffLineReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CMsgGetOfflineMsgReq>();
  if (const auto time = SocketUtil::stringToUint64(req.startTime)) message->set_start_time(*time);
  if (const auto id = SocketUtil::stringToUint64(req.startID)) message->set_start_id(*id);
  message->set_msg_type(quint32(req.msgType));
  if (req.count > 0) message->set_count(req.count);
  request(CMD, MSG_OFFLINE, req, message, callback, std::move(args));
}

void MsgManage::sendCm(const MsgSendCmReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CMsgCommonReq>();
  if (const auto uid = SocketUtil::stringToUint64(Control::getInstance().uid)) message->set_from_uid(*uid);
  if (const auto uid = SocketUtil::stringToUint64(req.toUid)) message->set_to_uid(*uid);
  if (const auto time = SocketUtil::stringToUint64(req.time)) message->set_time(*time);
  message->set_type(quint32(req.type));
  if (req.type == MsgCmTypes::MSG_CM_TYPE_INPUT_STATE)
    message->set_data(Amf3::encode(req.cmData).toStdString());
  else if (!req.cmData.isNull())
    message->set_data(req.cmData.toString().toStdString());
  request(CMD, R_MSG_CM, req, message, callback, std::move(args));
}

void MsgManage::msgAck(const MsgAckReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CMsgAckContent>();
  if (const auto uid = SocketUtil::stringToUint64(req.fromUid)) message->set_from_uid(*uid);
  if (const auto uid = SocketUtil::stringToUint64(req.toUid)) message->set_to_uid(*uid);
  if (const auto id = SocketUtil::stringToUint64(req.ackMsgId)) message->set_ack_msgid(*id);
  if (req.sourceType != 0) message->set_to_source_type(req.sourceType);
  request(CMD, req.isTmpMsg ? R_ACK_TMP : R_ACK, req, message, callback, std::move(args));
}

bool MsgManage::receive(const ReqContextItem& item) {
  if (!item.callBack || item.subCmd != MSG_OFFLINE) {
    handOn(*this, item, replies(), notices());
    return true;
  }
  // The caller hears last: what it does next, such as asking for another page, builds on what came with this one.
  SocketDataAgent agent = agentOf(item);
  MsgGetOffLineResp page;
  const proto::CProtocolServerResp& envelope = item.response();
  if (const auto message = envelope.type() == proto::PACK_TYPE_RESP
                               ? decode<CMsgGetOfflineMsgResp>(envelope.protocol_content())
                               : nullptr) {
    for (const COfflineMsgData& stored : message->msgs())
      if (stored.has_msg_data()) receiveEmbedded(bytesOf(true, stored.msg_data()), SocketDataAgent::OFFLINE);
    page = MsgUtil::get_offline_msg(*message);
  } else if (agent.code == SocketErrorCode::SUCCESS) {
    // Else it would say that nothing is left.
    agent.code = SocketErrorCode::FAILURE;
  }
  agent.content = page;
  item.callBack(agent);
  return true;
}

}  // namespace velmora
