#include "chat/pushes/SitePushes.h"

#include "chat/message/MsgXMLAnalysis.h"
#include "events/ChatEvent.h"
#include "events/ChatListEvent.h"
#include "imsocket/IMSocket.h"
#include "imsocket/msg/IMsg.h"
#include "imsocket/user/IUser.h"
#include "model/Chat.h"
#include "model/RechargeInfoVO.h"
#include "runtime/DLogger.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

constexpr char UNREADABLE[] = "pushMessage 异常XML";
constexpr std::string_view RECOMMENDED_CUSTOMER = "002";  // handled by WebMsgManager
constexpr struct {
  std::string_view tid;
  const Event<QString>& event;
} TRADE_NOTICES[] = {{"003", ChatListEvent::RECEIVE_ZP_SYSTEM_MESSAGE},
                     {"004", ChatListEvent::RECEIVE_ZP_TEL_MESSAGE},
                     {"101", ChatListEvent::LAST_COMMENT_PUSH_MSG}};

QString childText(const pugi::xml_node& parent, const char* name) {
  QString text;
  for (const auto& part : parent.child(name).select_nodes(".//text()")) text += QString::fromUtf8(part.node().value());
  return text;
}

UserInfoManager::Message systemMessageOf(int type, const PushMsgNotify& push, const pugi::xml_node& document) {
  const auto message = std::make_shared<SystemMessage>();
  message->type = type;
  message->title = childText(document, "title");
  message->note = childText(document, "body");
  message->picUrl = childText(document, "pic");
  const bool isPage = document.child("url").attribute("type").value() == std::string_view("0");
  message->linkUrl = isPage ? childText(document, "url") : "";
  message->recvTime = TimeShift::fromSeconds(QString::number(push.time)).value_or(Clock::instance().now());
  return message;
}

// Returns the key of a notice. The server may send a notice twice: both copies have the same key.
QStringList keyOf(const SystemMessage& notice) {
  return {QString::number(notice.recvTime), QString::number(notice.type), notice.title, notice.note, notice.linkUrl};
}

RechargeInfoVO paymentOf(const pugi::xml_node& root) {
  return {.result = childText(root, "result"),
          .total_fee = childText(root, "total_fee").toDouble(),
          .pay_charge_id = childText(root, "pay_charge_id"),
          .order_id = childText(root, "order_id"),
          .account_id = childText(root, "account_id"),
          .message_id = childText(root, "message_id")};
}

PayREsultAckReq receiptOf(const pugi::xml_node& root) {
  pugi::xml_document messageResultArc;
  pugi::xml_node receipt = messageResultArc.append_child("root");
  for (const char* name : {"result", "message_id"}) receipt.append_copy(root.child(name));
  PayREsultAckReq request;
  request.data = MsgXMLAnalysis::write(messageResultArc);
  return request;
}

}  // namespace

void SitePushes::listen() {
  IMSocket::msg().addListener(IMsg::PUSH_NOTIFY, {this, &SitePushes::pushMessage});
}

void SitePushes::pushMessage(const SocketDataAgent& agent) {
  const auto* const push = agent.as<PushMsgNotify>();
  if (!push) return;
  pugi::xml_document xml;
  if (!MsgXMLAnalysis::parse(push->msgData, xml)) return DLogger::log(UNREADABLE);
  const pugi::xml_node document = xml.document_element();
  switch (push->msgType) {
    case PushMsgType::PUSH_SYS_MSG:
      return takeNotice(systemMessageOf(SystemMessageType::SYS_BROADCAST, *push, document));
    case PushMsgType::PUSH_PERSONAL_MSG:
      return takePersonal(*push, document);
    case PushMsgType::PUSH_PAY_RESULT_MSG:
      return takePayResult(*push, document);
    default:
      return DLogger::log("未知系统消息，暂不展示");
  }
}

void SitePushes::takePersonal(const PushMsgNotify& push, const pugi::xml_node& document) {
  const std::string_view tid = document.attribute("tid").value();
  if (tid == RECOMMENDED_CUSTOMER) return;
  for (const auto& notice : TRADE_NOTICES)
    if (tid == notice.tid) return broadcast(notice.event, push.msgData);
  takeNotice(systemMessageOf(SystemMessageType::SYS_PUSH, push, document));
}

void SitePushes::takeNotice(const UserInfoManager::Message& message) {
  notices_.keep(keyOf(*message), [=, this] { return listOnce(message); });
}

// Broadcasts the result of a payment, stores a notice about it, and sends the server a receipt.
// - The result is broadcast even if the notice cannot be stored: a purchase may wait for it.
// - The receipt is sent only when the notice is stored: without a receipt, the server sends the result again.
// - After the notice, a key for the result is stored, so that a copy does not bring back a notice that the merchant has
//   deleted. In the other order, the notice could be lost.
// - The key contains the result, because a payment can first fail and later succeed with the same number.
void SitePushes::takePayResult(const PushMsgNotify& push, const pugi::xml_node& document) {
  const pugi::xml_node root = document.child("root");
  if (!root) return DLogger::log(UNREADABLE);
  const auto payment = std::make_shared<RechargeInfoVO>(paymentOf(root));
  const QString number = payment->pay_charge_id.isEmpty() ? payment->message_id : payment->pay_charge_id;
  const QString id = number + '/' + payment->order_id + '/' + payment->result;
  const QString key = "payment/" + id;
  DLogger::log("支付返回结果" + push.msgData);
  const auto message = systemMessageOf(SystemMessageType::SYS_PUSH, push, document);
  const auto isListed = [key] { return !CustomKeyValueProxy::getInstance().select(key).isEmpty(); };
  if (isListed() || recMsgIdDict.contains(id)) {
    DLogger::log("重复支付通知！！！");
  } else {
    recMsgIdDict.insert(id);
    broadcast(ChatEvent::RECHARGE_MESSAGE_REVICE, payment);
  }
  notices_.keep({id, payment->message_id}, [=, this, receipt = receiptOf(root)] {
    if (!isListed() && !(listOnce(message) && CustomKeyValueProxy::getInstance().insert(key, "1"))) return false;
    IMSocket::user().sendPayResultAckReq(receipt, nullptr);
    return true;
  });
}

bool SitePushes::listOnce(const UserInfoManager::Message& message) {
  const QStringList key = keyOf(*message);
  return userInfo->systemMsgListData->find([&](const SystemMessage& one) { return keyOf(one) == key; }) ||
         list(message);
}

bool SitePushes::list(const UserInfoManager::Message& message) {
  if (!userInfoManager->addSystemMessage(message)) return false;
  broadcast(ChatListEvent::RECEIVE_NEW_MESSAGE, NewMessageNotice{RecentMessageType::RECENT_MESSAGE_SYSTEMMESSAGE, {}});
  return true;
}

}  // namespace velmora
