#include "chat/orders/HouseOrders.h"

#include "chat/Reports.h"
#include "chat/cards/ChatCards.h"
#include "chat/cards/Concession.h"
#include "chat/message/ChatTypeDatas.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "chat/view/ChatView.h"
#include "imsocket/IMSocket.h"
#include "imsocket/orders/IOrders.h"
#include "runtime/DLogger.h"
#include "sql/SQLConnect.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr int ORDERS_SOURCE = 11;
constexpr quint32 REPEAT_MS = 15'000;  // so long is the service asked whether it has an answer

// It tells what the customer has: perhaps an earlier answer.
constexpr Change<OrderAnswer, TakenAnswer> ANSWER_ORDER{"answer_house_order", "应答"};

constexpr struct {
  int code;
  const char* words;
  bool endsOrder;
} REFUSALS[] = {{OrdersRushCode::USERS_MAX, QiangdanStatus::FULL, true},
                {OrdersRushCode::REPEATED, QiangdanStatus::WAITING, false},
                {OrdersRushCode::EXPIRED, QiangdanStatus::EXPIRED, true}};

std::optional<Failure> refusalOf(const Failure& failure) {
  for (const auto& refusal : REFUSALS)
    if (refusal.code == failure.serverCode)
      return Failure{ResultCode::FAIL_OTHER_SERVER, refusal.words, failure.serverCode};
  return {};
}

// Moves the order on by what came of its answer.
QiangdanStatus settle(DJJData& order, const Failure& failure, const QString& words) {
  for (const auto& refusal : REFUSALS) {
    if (refusal.code != failure.serverCode) continue;
    if (refusal.endsOrder) order.status = DJJData::STATUS_NOT_SURE;
    return {QiangdanStatus::REFUSED, refusal.words};
  }
  return {QiangdanStatus::UNHEARD, words};
}

QString keyOf(const QString& oid) {
  return "order_answer/" + oid;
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

// The id of the order that bodyOf() has written; null for any other message.
QString orderIn(const QString& body) {
  pugi::xml_document document;
  if (!MsgXMLAnalysis::parse(body, document)) return {};
  const pugi::xml_node message = document.document_element();
  const pugi::xml_node bell = message.find_child_by_attribute("bell", "type", ChatTypeDatas::BELL_TYPE_FCDJJ);
  return bell.child("content").attribute("distance") ? QString::fromUtf8(message.child_value("oid")) : QString();
}

// The stored copy of a voice names the order that it answered, so that it is never sent as a chat message.
QString withOrderId(const QString& body, const QString& oid) {
  pugi::xml_document document;
  if (!MsgXMLAnalysis::parse(body, document)) return body;
  setChild(document.document_element(), "oid", oid);
  return MsgXMLAnalysis::write(document);
}

// As he typed it; empty for a card or a voice.
QString textIn(const QString& body) {
  const auto item = MsgXMLAnalysis::getMsgItem({.content = body}, {}, true);
  return item->msgBellData ? QString() : item->text.replace("&lt;", "<").replace("&amp;", "&");
}

}  // namespace

void HouseOrders::onCreated() {
  userGone_ = UserSession::instance().onEnd([this] {
    current_.clear();
    answering_.clear();
    unheard_.clear();
  });
  defineAnswer();
}

void HouseOrders::listen() {
  nameStoredOrders();
  settleUnheard();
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

// Those of earlier versions have a number for an id, as any message has. It is done before the first message comes, and
// once: whoever writes such a one later has only said so himself.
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

void HouseOrders::getFcdjjOrderInfo(const Order& order, const Reply<OrdersGetResp>& reply) {
  DLogger::log("get djj order info:" + order->djjOid);
  OrdersGetReq request;
  request.oid = order->djjOid;
  line_.ask<OrdersGetResp>(IMSocket::orders(), &IOrders::getOrderReq, request, reply);
}

// --- Answers

void HouseOrders::startQiangDan(const QString& body, const Contact& customer, const std::shared_ptr<BaseChatVo>& card,
                                const std::shared_ptr<ImageUploadData>& picture, const Reply<Nothing>& reply,
                                const std::function<void()>& delivered) {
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
  const QString msgid = chatManager->newMsgId();
  answer({customer, oid, msgid, body, {}, picture, delivered}, [=, this](const Outcome<TakenAnswer>& taken) {
    if (!taken && !card) textCameBack(oid, msgid);
    if (!taken) return reply(taken.failure());
    if (house) report(DJJ_REQUIRENT_REPLY_HOUSE_SUCCESS, oid);
    if (discount) report(DJJ_REQUIRENT_REPLY_HOUSE_DISCOUNT_SUCCESS, oid, discount);
    reply(Nothing{});
  });
}

void HouseOrders::startVoiceQiangDan(const QString& md5, qint64 durationMs, const Contact& customer,
                                     const Reply<std::shared_ptr<MsgVoiceData>>& reply) {
  const QString& name = chatManager->ownName();
  const QString oid = current_.value(customer->uid)->djjOid;
  const QString stored =
      withOrderId(MsgXMLAnalysis::createVoiceMsgXml(md5, name, durationMs, MsgVoiceData::SENDING), oid);
  answer({customer, oid, chatManager->newMsgId(), MsgXMLAnalysis::createVoiceMsgXml(md5, name, durationMs), stored},
         [reply](const Outcome<TakenAnswer>& taken) {
           taken ? reply(taken->message->msgVoiceData) : reply(taken.failure());
         });
}

void HouseOrders::setCurrent(const Friend& customer, const Order& order) {
  current_[customer.uid] = order;
  if (order) order->isAnswering = answering_.contains(order->djjOid);
}

std::optional<QiangdanStatus> HouseOrders::obstacle(const DJJData& order) {
  if (order.status == DJJData::STATUS_WAITING_FOR_USER_REPLY)
    return QiangdanStatus{QiangdanStatus::REFUSED, QiangdanStatus::WAITING};
  if (order.isAnswering) return QiangdanStatus{QiangdanStatus::UNHEARD, "正在应答，请稍候"};
  return {};
}

void HouseOrders::defineAnswer() {
  Changes::instance()
      .define(ANSWER_ORDER,
              [this](const OrderAnswer& answer, const Reply<TakenAnswer>& reply) {
                keepUnheard(answer);
                rush(answer, false, reply);
              })
      .to([](const OrderAnswer& answer) {
        return Thing{answer.oid, answer.customer->showName.value()};
      })
      .provedBy([this](const OrderAnswer& answer, const Reply<std::optional<TakenAnswer>>& reply) {
        const auto former = unheard(answer);
        if (!former) return reply(std::optional<TakenAnswer>());
        rush(*former, true, [reply](const Outcome<TakenAnswer>& taken) {
          if (taken) return reply(std::optional(*taken));
          refusalOf(taken.failure()) ? reply(std::optional<TakenAnswer>()) : reply(taken.failure());
        });
      })
      .saying([](auto&, auto&) { return QString(QiangdanStatus::ACCEPTED); })
      .orSaying("应答失败，请稍后重试");
}

void HouseOrders::answer(const OrderAnswer& answer, const Reply<TakenAnswer>& reply) {
  const Order order = current_.value(answer.customer->uid);
  if (const auto status = obstacle(*order)) {
    reply(Failure{NOT_TAKEN});
    return order->onQiangDanResult(*status);
  }
  make(answer, order, reply);
}

void HouseOrders::make(const OrderAnswer& answer, const Order& order, const Reply<TakenAnswer>& reply) {
  DLogger::log(QString("抢单中... %1 %2 %3").arg(answer.customer->uid, answer.oid, answer.msgid));
  order->isAnswering = true;
  Watch& watch = answering_[answer.oid];
  watch.change = std::make_shared<ChangeWatch>(
      ChangeWatch{.ended = [=, this](const ChangeEnd& end) { answerEnded(answer, end, reply); },
                  .isInFront = [=, this] { return answer.customer->isUse && watched(answer, nullptr); }});
  watch.patience.start(PATIENCE_MS, [=, this] {
    const auto tell = watched(answer, order)->onQiangDanResult;
    if (tell) tell({QiangdanStatus::UNHEARD, "应答还没有收到回复，请稍候"});
  });
  Changes::instance().make(ANSWER_ORDER, answer, watch.change);
}

void HouseOrders::answerEnded(const OrderAnswer& answer, const ChangeEnd& end, const Reply<TakenAnswer>& reply) {
  const auto held = answering_.extract(answer.oid);
  const Order order = watched(answer, std::make_shared<DJJData>());
  order->isAnswering = false;
  const auto* const taken = std::any_cast<TakenAnswer>(&end.answer);
  if (!taken) {
    if (end.failure && !Changes::instance().isOpen(ANSWER_ORDER, answer.oid)) drop(answer);
    // Not made: of the former one nothing can be heard yet.
    const QString words = end.failure ? end.words : Changes::noAnswerYet(ANSWER_ORDER.deed);
    const QiangdanStatus status = settle(*order, end.failure.value_or(Failure()), words);
    reply(Failure{NOT_TAKEN});
    if (!end.isTold && order->onQiangDanResult) order->onQiangDanResult(status);
    return;
  }
  order->status = DJJData::STATUS_WAITING_FOR_USER_REPLY;
  report(OtherReportLogData::DJJ_REQUIRENT_REPLY_SUCCESS, answer.oid);
  // What he has may be an earlier one.
  const bool isThis = taken->answer == answer;
  isThis ? reply(*taken) : reply(Failure{NOT_TAKEN});
  if (!order->onQiangDanResult) return;
  isThis ? order->onQiangDanResult({QiangdanStatus::TAKEN, QiangdanStatus::ACCEPTED})
         : order->onQiangDanResult({QiangdanStatus::REFUSED, QiangdanStatus::WAITING});
}

HouseOrders::Order HouseOrders::watched(const OrderAnswer& answer, const Order& order) const {
  const Order now = current_.value(answer.customer->uid);
  return now && now->djjOid == answer.oid ? now : order;
}

void HouseOrders::rush(const OrderAnswer& answer, bool isRepeated, const Reply<TakenAnswer>& reply) {
  OrdersRushReq request;
  request.oid = answer.oid;
  request.uid = answer.customer->uid;
  request.msg_data = answer.body;
  request.msg_id = answer.msgid;
  request.timeOut = isRepeated ? REPEAT_MS : Changes::LISTENING_MS;
  line_.ask<Nothing>(IMSocket::orders(), &IOrders::rushOrderReq, request, [=, this](const Outcome<Nothing>& taken) {
    const auto refusal = taken ? std::nullopt : refusalOf(taken.failure());
    if (taken || (isRepeated && refusal && refusal->serverCode == OrdersRushCode::REPEATED)) {
      forgetUnheard(answer.oid);
      const auto item = chatManager->keepDelivered(answer.msgid, answer.inLog(), answer.customer, answer.picture);
      if (answer.delivered) answer.delivered();
      return reply(TakenAnswer{answer, item});
    }
    if (refusal) drop(answer);
    reply(refusal ? *refusal : taken.failure());
  });
}

void HouseOrders::keepUnheard(const OrderAnswer& answer) {
  unheard_[answer.oid] = answer;
  CustomKeyValueProxy::getInstance().insert(keyOf(answer.oid),
                                            answer.msgid + (answer.isBack ? "\n\n" : "\n") + answer.body);
  holdPlace(answer, answer.customer->uid);
}

// He has it before him: it neither comes back again, nor does the log show it as unsent one day.
void HouseOrders::textCameBack(const QString& oid, const QString& msgid) {
  const auto found = unheard_.find(oid);
  if (found == unheard_.end() || found->second.msgid != msgid) return;
  OrderAnswer answer = found->second;
  answer.isBack = true;
  keepUnheard(answer);
}

// It stands where he sent it, however late that is known.
void HouseOrders::holdPlace(const OrderAnswer& answer, const QString& customer) {
  chatManager->holdPlace({customer, answer.msgid, answer.inLog(), true, Clock::instance().now(),
                          answer.picture ? Unsent::PICTURE : Unsent::MESSAGE});
}

std::optional<OrderAnswer> HouseOrders::unheard(const OrderAnswer& next) const {
  if (const auto found = unheard_.find(next.oid); found != unheard_.end()) return found->second;
  const QString kept = CustomKeyValueProxy::getInstance().select(keyOf(next.oid));
  if (kept.isEmpty()) return {};
  const QString body = kept.section('\n', 1);
  return OrderAnswer{.customer = next.customer,
                     .oid = next.oid,
                     .msgid = kept.section('\n', 0, 0),
                     .body = body.trimmed(),
                     .isBack = body.startsWith('\n')};
}

void HouseOrders::forgetUnheard(const QString& oid) {
  unheard_.erase(oid);
  CustomKeyValueProxy::getInstance().deleteInfo(keyOf(oid));
}

// The customer does not have it.
void HouseOrders::drop(const OrderAnswer& answer) {
  forgetUnheard(answer.oid);
  chatManager->releasePlace(answer.msgid);
}

// What was on its way when the app ended or the merchant logged out: his customer may have it, and reply to it.
void HouseOrders::settleUnheard() {
  const QString prefix = keyOf({});
  for (const KeyValueRow& row : userTable().rows<KeyValueRow>("WHERE substr(key, 1, ?) = ?", prefix.size(), prefix)) {
    const QString oid = row.key.mid(prefix.size());
    if (unheard_.contains(oid)) continue;
    const auto orders = MsglogProxy::getInstance().check_msglog_from_mid(DJJData::messageId(oid));
    const auto customer = orders.empty() ? nullptr : chatManager->userInfoManager->getFriend(orders.front().uid);
    const auto answer = unheard({customer, oid});
    if (!answer) continue;
    if (!Changes::instance().isOpen(ANSWER_ORDER, oid)) {
      // Too long ago to ask: the log has it as unsent.
      answer->isBack && !answer->body.contains("<capimg") ? drop(*answer) : forgetUnheard(oid);
      continue;
    }
    if (!orders.empty()) holdPlace(*answer, orders.front().uid);
    // One whose customer is not known now waits for the next answer to him.
    if (!customer) continue;
    make(*answer, std::make_shared<DJJData>(), [=](const Outcome<TakenAnswer>& taken) {
      if (!taken && !answer->isBack && !Changes::instance().isOpen(ANSWER_ORDER, oid))
        ChatView::comeBack({}, *customer, textIn(answer->body));
    });
  }
}

void HouseOrders::report(const char* key, const QString& oid, std::optional<int> discount) const {
  if (!discount) return ReportLog::startReport(userInfo->selfUid, key, {"orderid"}, {oid});
  ReportLog::startReport(userInfo->selfUid, key, {"orderid", "discount"}, {oid, QString::number(*discount)});
}

}  // namespace velmora
