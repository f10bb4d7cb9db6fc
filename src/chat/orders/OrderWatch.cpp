#include "chat/orders/OrderWatch.h"

#include "chat/Reports.h"
#include "chat/cards/ChatCards.h"
#include "chat/view/ChatView.h"
#include "model/UserSession.h"
#include "ui/alerts/Hints.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr qint64 REFUSAL_HINT_MS = 900;  // delay of the hint, so that the keyboard closes first
constexpr int KILOMETRE = 1000;

bool isCustomersWord(const MsgItem& message) {
  return !message.isOutgoing && !message.isNote();
}

bool isOnItsWay(const MsgItem& message) {
  return message.msgVoiceData ? message.msgVoiceData->voiceStatus == MsgVoiceData::SENDING : message.isUnderWay;
}

bool isWithTheCustomer(const MsgItem& message) {
  const auto& voice = message.msgVoiceData;
  return !isOnItsWay(message) && !(voice ? voice->voiceStatus == MsgVoiceData::SEND_FAILED : message.isUnsent);
}

QString distanceTip(int metres) {
  if (metres <= 0) return "来自OrvaneAPP的找房需求，赶紧应答！";
  if (metres < KILOMETRE) return "距离您" + QString::number(metres) + "米的找房需求, 赶紧应答！";
  return "距离您" + QString::number(double(metres) / KILOMETRE, 'f', 1) + "千米的找房需求, 赶紧应答！";
}

}  // namespace

// --- Which order is current

void OrderWatch::scanHistory() {
  window_.request(ChatEvent::PROCESS_HOUSE_REQUIREMENT, nullptr);
  const ListOf<MsgItem>& messages = *window_.messageData;
  bool isAnswered = false;
  for (int i = messages.count() - 1; i >= 0; --i) {
    const auto message = messages.at(i);
    isAnswered |= message->isOutgoing && isWithTheCustomer(*message);
    if (!isCustomersWord(*message)) continue;
    if (message->djjOid.isEmpty()) return customerWrote(messages.count());
    return follow(message, isAnswered ? DJJData::STATUS_WAITING_FOR_USER_REPLY : DJJData::STATUS_NO_AUSWER);
  }
}

void OrderWatch::messageCame(int index) {
  const auto message = window_.messageData->at(index);
  if (!isCustomersWord(*message)) return;
  message->djjOid.isEmpty() ? customerWrote(index) : follow(message, DJJData::STATUS_NO_AUSWER);
}

void OrderWatch::follow(const std::shared_ptr<MsgItem>& message, DJJData::Status status) {
  setCountDown(0);
  const auto card = std::dynamic_pointer_cast<UiyZFDJJChatVo>(message->msgBellData);
  djjData = std::make_shared<DJJData>(DJJData{message->djjOid, card ? card->distance : 0, status});
  djjData->onQiangDanResult = bound([this](const QiangdanStatus& outcome) { showOutcome(outcome); });
  currentFCDJJMsgItem = message;
  window_.request(ChatEvent::PROCESS_HOUSE_REQUIREMENT, djjData);
  askState();
  ReportLog::report(OtherReportLogData::DJJ_REQUIRENT_VIEW, {"orderid"}, {message->djjOid});
}

void OrderWatch::customerWrote(int messagesBefore) {
  // Report the customer's reply to an answered order. This usage report is defined by the order's place, three before
  // `messagesBefore`:
  // - If the reply has just arrived, `messagesBefore` is its index. The messages are order, answer, tip, reply.
  // - If the chat was just opened, `messagesBefore` is the number of messages. The last ones are order, answer, reply.
  // If the chat has stayed open since the merchant answered, there is one more tip. The order is then in another place,
  // and the reply is not reported.
  const auto third = window_.messageData->value(messagesBefore - 3);
  if (third && !third->isOutgoing && !third->djjOid.isEmpty())
    ReportLog::report(OtherReportLogData::DJJ_RECEIVE_USER_REPLY, {"orderid"}, {third->djjOid});
  if (!djjData) return;
  setCountDown(0);
  djjData.reset();
  window_.request(ChatEvent::PROCESS_HOUSE_REQUIREMENT, nullptr);
}

void OrderWatch::stop() {
  dropCallbacks();
  countDown_.stop();
}

// --- State of the order

void OrderWatch::askState() {
  window_.request(ChatEvent::GET_FCDJJ_ORDER_INFO, djjData,
                  bound([this, asked = djjData](const Outcome<OrdersGetResp>& state) {
                    if (asked == djjData) state ? showState(*state) : showWarning("网络不给力哦～～");
                  }));
}

void OrderWatch::showState(const OrdersGetResp& state) {
  using namespace EConstPBOrdersGetRespState;
  const bool isUnanswered = djjData->status == DJJData::STATUS_NO_AUSWER;
  const bool isOver = state.state == PB_ORDERS_GET_STATE_EXPIRED || state.state == PB_ORDERS_GET_STATE_USERS_MAX;
  setCountDown(0);
  // Do not say that the order is over while an answer is being sent: the answer may have arrived in time, and its
  // result will be shown.
  if (isOver && window_.messageData->find(isOnItsWay)) return;
  if (state.state == PB_ORDERS_GET_STATE_EXPIRED) {
    if (isUnanswered) window_.showTipWithNoRepeat(QiangdanStatus::EXPIRED);
    djjData->status = DJJData::STATUS_NOT_SURE;
  } else if (djjData->status == DJJData::STATUS_WAITING_FOR_USER_REPLY) {
    window_.showTipWithNoRepeat(QiangdanStatus::ACCEPTED);
  } else if (state.state == PB_ORDERS_GET_STATE_USERS_MAX) {
    window_.showTipWithNoRepeat(QiangdanStatus::FULL);
  } else if (isUnanswered) {
    showOpen(state.rest);
  }
}

void OrderWatch::showOpen(int restSeconds) {
  if (djjData->refreshOrderInfoFlag && restSeconds > 0)
    window_.offerGuide(ChatEvent::CHECK_ZFDJJ_FIRSTTIMEADD_GUIDE_STATE, "resource3_0/house/djj_time_add.png");
  window_.showTipWithNoRepeat(distanceTip(djjData->distance));
  setCountDown(restSeconds);
  // Point to the tab for listings: a listing is the best answer to the order.
  window_.chatViewOperate->showInfosTip();
}

void OrderWatch::showOutcome(const QiangdanStatus& outcome) {
  setCountDown(0);
  if (outcome.isTaken) return window_.showTipWithNoRepeat(outcome.content);
  const auto& field = window_.chatViewOperate->msgInputTxt;
  // Close the keyboard a moment later: after a text is sent, the input bar sets the focus to the field again.
  if (field->text().isEmpty())
    callLater(0, bound([this, field] {
                if (field->focused()) window_.stage()->setFocus(nullptr);
              }));
  // Bound to the session, not to this object: the hint is shown even if the merchant has left the chat by then.
  callLater(REFUSAL_HINT_MS, UserSession::instance().bound([text = outcome.content] { showWarning(text); }));
}

// Starts the countdown on the order's message; 0 removes it.
void OrderWatch::setCountDown(int seconds) {
  countDown_.stop();
  if (!currentFCDJJMsgItem) return;
  const qint64 milliseconds = seconds * qint64(1000);
  currentFCDJJMsgItem->djjCountDownTimerObject = {Clock::instance().now() + milliseconds};
  window_.messageList->updateRenderer(*currentFCDJJMsgItem);
  if (seconds <= 0) return;
  countDown_.start(milliseconds, [this] {
    djjData->refreshOrderInfoFlag = true;
    askState();
  });
}

}  // namespace velmora
