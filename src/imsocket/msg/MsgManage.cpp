#include "imsocket/SocketErrorCode.h"
#include "imsocket/msg/IMsg.h"
#include "imsocket/msg/MsgUtil.h"
#include "runtime/Limits.h"

namespace velmora {
namespace {

// Limit for the number of stored messages in one answer. The app requests only five, but a server may send more, and
// storing many thousands would block the window.
constexpr int MOST_IN_PAGE = 1000;

std::any fromStranger(const Wire::Message& message, int code, QByteArrayView body) {
  auto item = Wire::read<MsgSendNotify>(message, code, body);
  item->isTmpMsg = true;
  return *std::move(item);
}

}  // namespace

MsgManage::MsgManage() : IMsg(CMD, {proto::msg::CMsgPBContent::descriptor()}, Unreadable::FAILS) {
  notifies<MsgSendNotify>(MSG_NOTIFY, "CMsgPBContent", N_MSG_NOTIFY);
  notifies(MSG_NOTIFY, "CMsgPBContent", fromStranger, N_MSG_NOTIFY_TMP, limits::STRANGER_BYTES);
  notifies<MsgAckNotify>(MSG_ACK_NOTIFY, "CMsgAckContent", N_ACK_NOTIFY, limits::SIGN_BYTES);
  notifies<MsgAckNotify>(MSG_ACK_NOTIFY, "CMsgAckContent", N_ACK_TMP_NOTIFY, limits::SIGN_BYTES);
  notifies<MsgSendCmNotify>(CM_NOTIFY, "CMsgCommonReq", N_MSG_CM_NOTIFY, limits::SIGN_BYTES);
  notifies<PushMsgNotify>(PUSH_NOTIFY, "CPushMsgPBContent", N_MSG_PUSH_NOTIFY);
}

bool MsgManage::receive(const ReqContextItem& item) {
  if (!item.callBack || item.subCmd != MSG_OFFLINE) return IMsg::receive(item);
  // Deliver the messages before the callback is called. The callback may request the next page, and the server then
  // deletes this one: messages that were not stored yet would be lost.
  SocketDataAgent agent = agentOf(item);
  MsgGetOffLineResp page;
  // An answer without a body means that no messages are left.
  const auto message = decode<proto::msg::CMsgGetOfflineMsgResp>(item.response().protocol_content());
  if (message && message->msgs_size() <= MOST_IN_PAGE) {
    for (const auto& stored : message->msgs())
      if (stored.has_msg_data())
        receiveEmbedded(QByteArray::fromStdString(stored.msg_data()), SocketDataAgent::OFFLINE);
    if (message->msgs_size() > 0)
      page = {QString::number(message->last_msg_time()), QString::number(message->last_msg_id()),
              quint32(message->msgs_size())};
  } else if (agent.code == SocketErrorCode::SUCCESS) {
    // The page is unreadable or too long, so fail: SUCCESS with an empty `page` means that no messages are left.
    agent.code = SocketErrorCode::FAILURE;
  }
  agent.content = page;
  item.callBack(agent);
  return true;
}

}  // namespace velmora
