#include "chat/orders/HouseOrders.h"

#include "chat/ChatReports.h"
#include "chat/cards/ChatCards.h"
#include "chat/cards/Concession.h"
#include "chat/message/ChatTypeDatas.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "imsocket/IMSocket.h"
#include "imsocket/orders/IOrders.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr int ORDERS_SOURCE = 11;

constexpr struct {
  int code;
  const char* words;
  bool endsOrder;
} REFUSALS[] = {{OrdersRushCode::USERS_MAX, QiangdanStatus::FULL, true},
                {OrdersRushCode::REPEATED, QiangdanStatus::WAITING, false},
                {OrdersRushCode::EXPIRED, QiangdanStatus::EXPIRED, true}};

// Moves the order on by the service's reply.
QiangdanStatus settle(DJJData& order, const Outcome<Nothing>& reply) {
  if (reply) {
    order.status = DJJData::STATUS_WAITING_FOR_USER_REPLY;
    return {QiangdanStatus::TAKEN, QiangdanStatus::ACCEPTED};
  }
  for (const auto& refusal : REFUSALS) {
    if (refusal.code != reply.failure().serverCode) continue;
    if (refusal.endsOrder) order.status = DJJData::STATUS_NOT_SURE;
    return {QiangdanStatus::REFUSED, refusal.words};
  }
  return {QiangdanStatus::UNHEARD, "应答失败，请稍后重试"};
}

void setChild(pugi::xml_node message, const char* name, const QString& text) {
  pugi::xml_node child = message.child(name) ? message.child(name) : message.append_child(name);
  child.text() = text.toUtf8().constData();
}

// Null for an order that cannot be read.
QString bodyOf(const OrdersReleaseNotify& order) {
  pugi::xml_document document;
  if (!MsgXMLAnalysis::parse(order.msg_data, document)) return {};
  pugi::xml_node message = document.document_element();
  pugi::xml_node bell = message.append_child("bell");
  bell.append_attribute("type") = ChatTypeDatas::BELL_TYPE_FCDJJ;
  pugi::xml_node content = bell.append_child("content");
  content.append_attribute("rest") = -1;
  content.append_attribute("distance") = order.distance;
  setChild(message, "oid", order.oid);
  setChild(message, "isDjj", "true");
  return MsgXMLAnalysis::write(document);
}

// The stored copy of a voice names the order that it answered, so that it is never sent as a chat message.
QString withOrderId(const QString& body, const QString& oid) {
  pugi::xml_document document;
  if (!MsgXMLAnalysis::parse(body, document)) return body;
  setChild(document.document_element(), "oid", oid);
  return MsgXMLAnalysis::write(document);
}

}  // namespace

void HouseOrders::onCreated() {
  userGone_ = UserSession::instance().onEnd([this] { current_.clear(); });
}

void HouseOrders::listen() {
  IMSocket::orders().addListener(IOrders::D_RELEASE_NOTIFY, {this, &HouseOrders::recvFangchanRequirementMessage});
}

void HouseOrders::recvFangchanRequirementMessage(const SocketDataAgent& agent) {
  const auto* const order = agent.as<OrdersReleaseNotify>();
  if (!order || order->oid.isEmpty() || isNoId(order->release_uid)) return;
  MsgSendNotify message;
  message.msgData = bodyOf(*order);
  if (message.msgData.isNull()) return;
  // The same for each copy of the order, also after a restart.
  message.msgId = DJJData::messageId(order->oid);
  message.fromUid = order->release_uid;
  message.toUid = userInfo->selfUid;
  message.time = QString::number(Clock::instance().now() / 1000);
  message.fromSourceType = ORDERS_SOURCE;
  chatManager->takeIn(message, agent.type == SocketDataAgent::ONLINE);
}

void HouseOrders::getFcdjjOrderInfo(const Order& order, const Reply<OrdersGetResp>& reply) {
  ReportLog::mtrace("get djj order info:" + order->djjOid);
  OrdersGetReq request;
  request.oid = order->djjOid;
  line_.ask<OrdersGetResp>(IMSocket::orders(), &IOrders::getOrderReq, request, reply);
}

// --- Answers

void HouseOrders::startQiangDan(const QString& body, const Contact& customer, const std::shared_ptr<BaseChatVo>& card,
                                const std::shared_ptr<ImageUploadData>& picture, const Reply<Nothing>& reply) {
  using namespace OtherReportLogData;
  const Order order = current_.value(customer->uid);
  const QString oid = order->djjOid;
  const auto house = std::dynamic_pointer_cast<PostsFCChatVo>(card);
  const auto discount = house ? Concession::granted(house->concession) : std::nullopt;
  if (!obstacle(*order)) {
    report(DJJ_REQUIRENT_REPLY, oid);
    if (house) report(DJJ_REQUIRENT_REPLY_HOUSE, oid);
    if (discount) report(DJJ_REQUIRENT_REPLY_HOUSE_DISCOUNT, oid);
  }
  rush(body, customer, [=, this](const Outcome<QString>& msgid) {
    if (!msgid) return reply(msgid.failure());
    if (house) report(DJJ_REQUIRENT_REPLY_HOUSE_SUCCESS, oid);
    if (discount) report(DJJ_REQUIRENT_REPLY_HOUSE_DISCOUNT_SUCCESS, oid, discount);
    chatManager->keepDelivered(*msgid, body, customer, picture);
    reply(Nothing{});
  });
}

void HouseOrders::startVoiceQiangDan(const QString& md5, qint64 durationMs, const Contact& customer,
                                     const Reply<std::shared_ptr<MsgVoiceData>>& reply) {
  const QString& name = chatManager->ownName();
  const QString stored = withOrderId(MsgXMLAnalysis::createVoiceMsgXml(md5, name, durationMs, MsgVoiceData::SENDING),
                                     current_.value(customer->uid)->djjOid);
  rush(MsgXMLAnalysis::createVoiceMsgXml(md5, name, durationMs), customer, [=, this](const Outcome<QString>& msgid) {
    if (!msgid) return reply(msgid.failure());
    reply(chatManager->keepDelivered(*msgid, stored, customer, nullptr)->msgVoiceData);
  });
}

std::optional<QiangdanStatus> HouseOrders::obstacle(const DJJData& order) {
  if (order.status == DJJData::STATUS_WAITING_FOR_USER_REPLY)
    return QiangdanStatus{QiangdanStatus::REFUSED, QiangdanStatus::WAITING};
  if (order.isAnswering) return QiangdanStatus{QiangdanStatus::UNHEARD, "正在应答，请稍候"};
  return {};
}

void HouseOrders::rush(const QString& body, const Contact& customer, const Reply<QString>& reply) {
  const Order order = current_.value(customer->uid);
  if (const auto status = obstacle(*order)) {
    reply(Failure{NOT_TAKEN});
    return order->onQiangDanResult(*status);
  }
  OrdersRushReq request;
  request.oid = order->djjOid;
  request.uid = customer->uid;
  request.msg_data = body;
  request.msg_id = chatManager->newMsgId();
  ReportLog::mtrace(QString("抢单中... %1 %2 %3").arg(request.uid, request.oid, request.msg_id));
  order->isAnswering = true;
  line_.ask<Nothing>(IMSocket::orders(), &IOrders::rushOrderReq, request, [=, this](const Outcome<Nothing>& taken) {
    order->isAnswering = false;
    // The chat may have been opened anew meanwhile.
    const Order now = current_.value(request.uid);
    const Order watched = now && now->djjOid == request.oid ? now : order;
    const QiangdanStatus status = settle(*watched, taken);
    if (taken) report(OtherReportLogData::DJJ_REQUIRENT_REPLY_SUCCESS, request.oid);
    taken ? reply(request.msg_id) : reply(Failure{NOT_TAKEN});
    // A window that was opened after the order had ended knows nothing of this answer.
    if (!taken && watched != now && customer->isUse) ChatManager::tellOfFailure(*customer);
    watched->onQiangDanResult(status);
  });
}

void HouseOrders::report(const char* key, const QString& oid, std::optional<int> discount) const {
  if (!discount) return ReportLog::startReport(userInfo->selfUid, key, {"orderid"}, {oid});
  ReportLog::startReport(userInfo->selfUid, key, {"orderid", "discount"}, {oid, QString::number(*discount)});
}

}  // namespace velmora
