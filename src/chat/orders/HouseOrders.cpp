#include "chat/orders/HouseOrders.h"

#include "chat/Reports.h"
#include "chat/cards/ChatCards.h"
#include "chat/cards/Concession.h"
#include "chat/message/ChatTypeDatas.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "chat/talk/ChatRequests.h"
#include "chat/view/ChatView.h"
#include "contacts/FindHouseVO.h"
#include "imsocket/IMSocket.h"
#include "imsocket/msg/IMsg.h"
#include "imsocket/orders/IOrders.h"
#include "runtime/DLogger.h"
#include "sql/SQLConnect.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "ui/alerts/HintText.h"
#include "ui/alerts/Hints.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr int ORDERS_SOURCE = 11;
// XML elements in the stored message of an order.
constexpr char SENT[] = "answers";   // ids of the merchant's answers that the customer may have received
constexpr char STATE[] = "djjtype";  // the order's FindHouseVO::State, which the message list shows

constexpr struct Refusal {
  int code;
  const char* words;
  FindHouseVO::State state;
} REFUSALS[] = {{OrdersRushCode::USERS_MAX, QiangdanStatus::FULL, FindHouseVO::FULL},
                {OrdersRushCode::REPEATED, QiangdanStatus::WAITING, FindHouseVO::ANSWERED},
                {OrdersRushCode::EXPIRED, QiangdanStatus::EXPIRED, FindHouseVO::EXPIRED}};

const Refusal* refusalOf(const Outcome<Nothing>& taken) {
  for (const Refusal& refusal : REFUSALS)
    if (!taken && refusal.code == taken.failure().serverCode) return &refusal;
  return nullptr;
}

void setChild(pugi::xml_node message, const char* name, const QString& text) {
  pugi::xml_node child = message.child(name) ? message.child(name) : message.append_child(name);
  child.text() = text.toUtf8().constData();
}

// Returns the body of the chat message for this order; null if the order's XML cannot be parsed.
QString bodyOf(const OrdersReleaseNotify& order) {
  pugi::xml_document document;
  if (!MsgXMLAnalysis::parse(order.msg_data, document)) return {};
  pugi::xml_node message = document.document_element();
  // Remove answer ids and the state ANSWERED. This device adds them to the stored order when the merchant has answered.
  // A received order should not contain them: it would look answered, although it is new.
  while (message.remove_child(SENT)) continue;
  if (message.child(STATE).text().as_int() == FindHouseVO::ANSWERED)
    setChild(message, STATE, QString::number(FindHouseVO::WAITING));
  pugi::xml_node bell = message.append_child("bell");
  bell.append_attribute("type") = ChatTypeDatas::BELL_TYPE_FCDJJ;
  pugi::xml_node content = bell.append_child("content");
  content.append_attribute("rest") = -1;
  content.append_attribute("distance") = order.distance;
  setChild(message, "oid", order.oid);
  setChild(message, "isDjj", "true");
  return MsgXMLAnalysis::write(document);
}

// Returns the order's id from a message that bodyOf() has written, or that looks like one; empty for any other message.
QString orderIn(const QString& body) {
  pugi::xml_document document;
  if (!MsgXMLAnalysis::parse(body, document)) return {};
  const pugi::xml_node message = document.document_element();
  const pugi::xml_node bell = message.find_child_by_attribute("bell", "type", ChatTypeDatas::BELL_TYPE_FCDJJ);
  return bell.child("content").attribute("distance") ? QString::fromUtf8(message.child_value("oid")) : QString();
}

}  // namespace

void HouseOrders::onCreated() {
  userGone_ = UserSession::instance().onEnd([this] {
    current_.clear();
    taken_.clear();
  });
}

void HouseOrders::listen() {
  nameStoredOrders();
  IMSocket::orders().addListener(IOrders::D_RELEASE_NOTIFY, {this, &HouseOrders::recvFangchanRequirementMessage});
}

void HouseOrders::recvFangchanRequirementMessage(const SocketDataAgent& agent) {
  const auto* const order = agent.as<OrdersReleaseNotify>();
  if (!order || order->oid.isEmpty() || isNoId(order->release_uid)) return;
  MsgSendNotify message;
  message.msgData = bodyOf(*order);
  if (message.msgData.isNull()) return;
  // Each copy of the order gets the same message id, also after a restart, so that the order is stored only once.
  message.msgId = DJJData::messageId(order->oid);
  message.fromUid = order->release_uid;
  message.toUid = userInfo->selfUid;
  message.time = QString::number(Clock::instance().now() / 1000);
  message.fromSourceType = ORDERS_SOURCE;
  chatManager->takeIn(message, agent.type == SocketDataAgent::ONLINE);
}

// Gives the stored orders the message ids that this version uses, since earlier versions of the app have stored them
// with other ids. Here, an order is recognised by its text, which another user could imitate in a chat message. So this
// is done only once, before the first new message is received.
void HouseOrders::nameStoredOrders() {
  constexpr char DONE[] = "house_orders_named";
  CustomKeyValueProxy& marks = CustomKeyValueProxy::getInstance();
  if (!marks.select(DONE).isEmpty()) return;
  const bool stored = userTable().together([&] {
    for (const MsglogRow& row : userTable().rows<MsglogRow>(
             "WHERE isrecrived = 0 AND instr(content, '<isDjj>true</isDjj>') > 0 ORDER BY id")) {
      const QString oid = orderIn(row.content);
      if (oid.isEmpty()) continue;
      const QString id = DJJData::messageId(oid);
      userTable().write("UPDATE msglog SET msgid = ?, reserve1 = ? WHERE id = ?", id, id, row.id);
    }
    marks.insert(DONE, "1");
  });
  if (!stored) DLogger::log("order ids not stored");
}

void HouseOrders::setCurrent(const Friend& customer, const Order& order) {
  current_[customer.uid] = order;
  // The status of `order` comes from the messages in the chat: it is "answered" if one of the merchant's answers is
  // shown as sent. But if it is unknown which answer the orders service has accepted, the chat shows none as sent. So
  // the stored state ANSWERED takes precedence.
  if (order && stored(customer, order->djjOid, STATE).toInt() == FindHouseVO::ANSWERED)
    order->status = DJJData::STATUS_WAITING_FOR_USER_REPLY;
}

void HouseOrders::getFcdjjOrderInfo(const Order& order, const Reply<OrdersGetResp>& reply) {
  DLogger::log("get djj order info:" + order->djjOid);
  OrdersGetReq request;
  request.oid = order->djjOid;
  // The service may also refuse the request because enough merchants have answered the order, or because it has
  // expired. Convert such a refusal to the order's state.
  line_.ask<OrdersGetResp>(IMSocket::orders(), &IOrders::getOrderReq, request, [reply](const auto& told) {
    using namespace EConstPBOrdersGetRespState;
    const int code = told ? 0 : told.failure().serverCode;
    OrdersGetResp over;
    if (code == OrdersRushCode::USERS_MAX) over.state = PB_ORDERS_GET_STATE_USERS_MAX;
    if (code == OrdersRushCode::EXPIRED) over.state = PB_ORDERS_GET_STATE_EXPIRED;
    over.state ? reply(over) : reply(told);
  });
}

// --- Answers to orders

MessageRoad HouseOrders::roadTo(const Contact& customer, const SendMessageVo* message) {
  using namespace OtherReportLogData;
  const Order order = current_.value(customer->uid);
  if (!order) return {};
  Answer answer{customer, order->djjOid};
  if (message) {
    if (message->type == ChatTypeDatas::CHAT_TYPE_COMMON) answer.text = message->content;
    answer.house = std::dynamic_pointer_cast<PostsFCChatVo>(message->postsChatVo);
    if (answer.house) answer.discount = Concession::granted(answer.house->concession);
    if (order->status != DJJData::STATUS_WAITING_FOR_USER_REPLY) {
      report(DJJ_REQUIRENT_REPLY, answer.oid);
      if (answer.house) report(DJJ_REQUIRENT_REPLY_HOUSE, answer.oid);
      if (answer.discount) report(DJJ_REQUIRENT_REPLY_HOUSE_DISCOUNT, answer.oid);
    }
  }
  return [this, answer](const SendMessageData& one, const Reply<Nothing>& reply) { rush(answer, one, reply); };
}

void HouseOrders::rush(const Answer& answer, const SendMessageData& sending, const Reply<Nothing>& reply) {
  const MsgSendReq& message = *sending.msgSendReq;
  const QString id = message.msgId;
  const QStringList sent = sentTo(answer);
  const bool isCopy = sent.contains(id);
  // If the customer has written something else since the order, there is no current order to answer: send a normal chat
  // message. But an answer that was sent to the orders service before (`isCopy`) goes there again.
  if (!isCopy && !hasCurrent(*answer.customer))
    return line_.ask<Nothing>(IMSocket::msg(), &IMsg::sendMsg, message, reply);
  // Whether this answer has certainly reached the service before the merchant's other answers. If so, the refusal
  // REPEATED ("already answered") means that the service has accepted an earlier copy of this answer. The conditions
  // are:
  // - The answer was sent before, and is the first of those that the service may have accepted.
  // - It was resent only because of a new login. The lost connection has delivered the answers in order, so no other
  //   one came first. A resend for lack of a reply lowers resendCount: this answer alone may then have been lost.
  const bool isFirst = isCopy && sent.first() == id && sending.resendCount == SendMessageData::RESENDS;
  const auto ended = [=, this](const Outcome<Nothing>& taken) {
    const Refusal* const refusal = refusalOf(taken);
    const bool hasIt = isFirst && refusal && refusal->code == OrdersRushCode::REPEATED;
    rushed(answer, id, isCopy, hasIt ? Nothing() : taken, reply);
  };
  const Order order = watched(answer);
  if (!isCopy && order && order->status == DJJData::STATUS_WAITING_FOR_USER_REPLY)
    return ended(Failure{ResultCode::FAIL_SERVER, {}, OrdersRushCode::REPEATED});
  // Store the answer's id before the answer is sent: without it, a resent answer would be shown as refused, although
  // the customer has it. If that fails, return without calling `reply`: the outbox then tries again later.
  if (!isCopy && !store(answer, SENT, (sent + QStringList{id}).join(' '))) return;
  DLogger::log(QString("抢单中... %1 %2 %3").arg(message.toUid, answer.oid, id));
  OrdersRushReq request;
  request.oid = answer.oid;
  request.uid = message.toUid;
  request.msg_data = message.msgData;
  request.msg_id = id;
  request.timeOut = Outbox::PATIENCE_MS;
  line_.ask<Nothing>(IMSocket::orders(), &IOrders::rushOrderReq, request, ended);
}

// Handles the orders service's reply when the merchant has answered an order. The service accepts only the first
// answer, and refuses even a copy of it. So if a reply was lost, it may be unknown which answer was accepted. The chat
// then shows none as sent.
void HouseOrders::rushed(const Answer& answer, const QString& id, bool isCopy, const Outcome<Nothing>& taken,
                         const Reply<Nothing>& reply) {
  const Refusal* const refusal = refusalOf(taken);
  if (!taken && !refusal) return reply(taken);
  const bool hasOne = refusal && refusal->code == OrdersRushCode::REPEATED;
  const QStringList sent = sentTo(answer);
  QStringList his = taken ? QStringList{id} : sent;
  // If an answer is refused when it is sent for the first time, the order was answered or closed already. So the
  // service has accepted neither this answer nor one that was sent later, but perhaps one that was sent earlier.
  if (refusal && !isCopy && sent.contains(id)) his.resize(sent.indexOf(id));
  if (refusal && !hasOne) his.removeOne(id);
  if (his != sent && !store(answer, SENT, his.join(' '))) DLogger::log("answers to an order not stored");
  if (his == QStringList{id}) {
    // With this status, rush() refuses further answers to this order without asking the service.
    if (const Order order = watched(answer)) order->status = DJJData::STATUS_WAITING_FOR_USER_REPLY;
    const bool isKnown = taken_.contains(id);
    taken_.insert(id);
    reply(Nothing{});
    if (isKnown) return;
    reportTaken(answer);
    return tell(answer, {}, {true, QiangdanStatus::ACCEPTED});
  }
  // The service may have refused this answer because it had accepted a different one of the merchant's. If it is clear
  // which one, show that one as sent, since the chat may have shown it as failed. Do not do so while it is still being
  // sent: its own result will be shown.
  if (hasOne && his.size() == 1 && !chatManager->isSending(his.first()) && chatManager->arrived(his.first()) &&
      !taken_.contains(his.first())) {
    taken_.insert(his.first());
    reportTaken({answer.customer, answer.oid});
    tell(answer, DJJData::STATUS_WAITING_FOR_USER_REPLY, {true, QiangdanStatus::ACCEPTED});
  }
  // Do not show a result twice: if the answer is no longer being sent, the merchant knows its result already.
  if (!chatManager->isSending(id)) return reply(taken);
  if (!store(answer, STATE, QString::number(refusal->state))) DLogger::log("state of an order not stored");
  if (his.contains(id)) {
    tell(answer, DJJData::STATUS_WAITING_FOR_USER_REPLY, {true, QiangdanStatus::ONE_ARRIVED});
    return reply(taken);
  }
  // First show the refusal, then return the text to the input field. In the other order, the keyboard would stay open,
  // because the returned text would look as if the merchant was typing.
  const bool isOver = refusal->state != FindHouseVO::ANSWERED;
  tell(answer, isOver ? std::optional(DJJData::STATUS_NOT_SURE) : std::nullopt, {false, refusal->words});
  if (!answer.text.isEmpty() && chatManager->takeBack(answer.customer, id))
    ChatView::comeBack(*answer.customer, answer.text, id.toLongLong());
  else
    reply(taken);
}

bool HouseOrders::store(const Answer& answer, const char* name, const QString& text) {
  MsglogProxy& log = MsglogProxy::getInstance();
  for (const MsglogRow& row : log.check_msglog_from_mid(DJJData::messageId(answer.oid))) {
    pugi::xml_document body;
    if (row.uid != answer.customer->uid || !MsgXMLAnalysis::parse(row.content, body)) continue;
    setChild(body.document_element(), name, text);
    return log.updateContent(row.id, MsgXMLAnalysis::write(body));
  }
  return false;
}

QString HouseOrders::stored(const Friend& customer, const QString& oid, const char* name) {
  for (const MsglogRow& row : MsglogProxy::getInstance().check_msglog_from_mid(DJJData::messageId(oid))) {
    pugi::xml_document body;
    if (row.uid == customer.uid && MsgXMLAnalysis::parse(row.content, body))
      return QString::fromUtf8(body.document_element().child_value(name));
  }
  return {};
}

QStringList HouseOrders::sentTo(const Answer& answer) {
  return stored(*answer.customer, answer.oid, SENT).split(' ', Qt::SkipEmptyParts);
}

void HouseOrders::tell(const Answer& answer, std::optional<DJJData::Status> status, const QiangdanStatus& outcome) {
  const Order order = watched(answer);
  if (order && status) order->status = *status;
  if (order && answer.customer->isUse) return order->onQiangDanResult(outcome);
  showPassingHint(QString("“%1”%2").arg(nameForHint(answer.customer->showName), outcome.content), outcome.isTaken);
}

HouseOrders::Order HouseOrders::watched(const Answer& answer) const {
  const Order order = current_.value(answer.customer->uid);
  return order && order->djjOid == answer.oid ? order : nullptr;
}

void HouseOrders::reportTaken(const Answer& answer) const {
  using namespace OtherReportLogData;
  report(DJJ_REQUIRENT_REPLY_SUCCESS, answer.oid);
  if (answer.house) report(DJJ_REQUIRENT_REPLY_HOUSE_SUCCESS, answer.oid);
  if (answer.discount) report(DJJ_REQUIRENT_REPLY_HOUSE_DISCOUNT_SUCCESS, answer.oid, answer.discount);
}

void HouseOrders::report(const char* key, const QString& oid, std::optional<int> discount) const {
  if (!discount) return ReportLog::report(key, {"orderid"}, {oid});
  ReportLog::report(key, {"orderid", "discount"}, {oid, QString::number(*discount)});
}

}  // namespace velmora
