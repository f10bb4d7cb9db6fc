#pragma once

#include "../app/Session.h"
#include "chat/message/ChatTypeDatas.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "chat/talk/ChatController.h"
#include "chat/talk/ChatManager.h"
#include "chat/talk/ChatModel.h"
#include "chat/talk/ChatRequests.h"
#include "chat/view/ChatView.h"
#include "events/ChatEvent.h"
#include "model/UnReadNews.h"
#include "msg/Msg.pb.h"
#include "sql/proxy/MsglogProxy.h"
#include "test_support/FullDisk.h"
#include "utils/ReportLog.h"

namespace velmora {

// Base of the tests in which customers write to a merchant who is logged in. The connection, the disk and the server
// can be made to fail.
class Talk : public SessionTest {
 protected:
  enum : quint64 { LI = demo::LIN, WANG = demo::WANG, STRANGER = demo::CAO_YING };

  ~Talk() override { ReportLog::resetForTest(); }
  void SetUp() override {
    ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
    manager = bean<ChatManager>("chatManager");
  }

  std::shared_ptr<Friend> contact(quint64 uid) const {
    return bean<UserInfoManager>("userInfoManager")->getFriend(QString::number(uid));
  }
  static std::vector<MsglogRow> log(quint64 uid) {
    return MsglogProxy::getInstance().check_msglog_from_uid(QString::number(uid));
  }
  // The texts of a conversation as they are stored; what the user wrote has a ">" in front.
  static QStringList texts(quint64 uid) {
    QStringList all;
    for (const MsglogRow& row : log(uid))
      all += (row.isOutgoing ? ">" : "") + MsgXMLAnalysis::getMsgItem(row, "1", false)->text;
    return all;
  }
  void breakLine() {
    for (const auto& session : im.sessions()) session->reset();
  }

  // Sends a request to the chat controller as the chat window does. Returns the answer, which comes at once.
  template <class Asked, class Answered>
  Outcome<Answered> ask(const Request<Asked, Answered>& request, const std::type_identity_t<Asked>& data = {}) {
    const auto token = HandleToken::make(request, data);
    token->req(Framework::getInstance().getControllerById(ChatController::ID));
    return token->outcome(request);
  }
  // Like the function above, for requests whose answer carries no data. Returns whether the request succeeded.
  template <class Asked>
  bool ask(const Request<Asked>& request, const std::type_identity_t<Asked>& data = {}) {
    return bool(ask<Asked, Nothing>(request, data));
  }
  bool send(quint64 uid, const QString& text) {
    return bool(
        ask(ChatEvent::SEND_MESSAGE, std::make_shared<SendMessageVo>(SendMessageVo{"common", text, contact(uid)})));
  }

  static inline const QString FAILED = "!消息发送失败，请重新发送";

  // Returns "第1条", "第2条" and so on, up to that number.
  static QStringList upTo(int count) {
    QStringList all;
    for (int i = 1; i <= count; ++i) all += QString("第%1条").arg(i);
    return all;
  }
  // These send the customer's next numbered messages: sayLive() as new ones, sayEarlier() as old ones that wait in the
  // server's store.
  void sayLive(int count = 1) { say(count, 0); }
  void sayEarlier(int count) { say(count, 1'700'000'000); }
  static proto::msg::CMsgPBContent messageFrom(quint64 uid, quint64 id, const char* text) {
    proto::msg::CMsgPBContent message;
    message.set_from_uid(uid);
    message.set_to_uid(BROKER);
    message.set_time(1'700'000'000);
    message.set_msgid(id);
    message.set_msg_type(proto::msg::MSG_TYPE_NORMAL);
    message.set_msg_data(text);
    message.set_from_source_type(8);  // a customer's phone
    return message;
  }
  int onServer() const { return chatServer.mailbox.waiting(BROKER); }
  static int unread() { return UnReadNews::getInstance().msgNewsNum; }

  // Waits until each side has handled everything that the other has sent so far, answers included.
  void quiet() {
    for (size_t before = 0; before != im.requests.size() + 1;) {
      before = im.requests.size() + 1;
      bool heard = false;
      const SocketCallback echo = [&](const SocketDataAgent&) { heard = true; };
      IMSocket::socket().addListener(SocketManage::SOCKET_ERROR, echo);
      IMSocket::echo();
      EXPECT_TRUE(waitFor([&] { return heard; }));
      IMSocket::socket().removeListener(SocketManage::SOCKET_ERROR, echo);
    }
  }
  // Advances the clock by this many seconds, and after each one waits until both sides have handled what was sent.
  void pass(int seconds) {
    for (quiet(); seconds > 0; --seconds) {
      Clock::instance().advance(1000);
      quiet();
    }
  }
  void logInAgain() {
    tell(IMEvent::CHANGE_USER);
    im.requests.clear();
    press("fangchan", BaseIdentityChooseType::HOUSE);
  }
  [[nodiscard]] bool loaded() {
    return within(60, [&] { return asked("get_offline_msg") > 0 && !user->isOffline(); });
  }
  // Checks `holds` each time the server is about to send something, and calls `act` the first time it returns true.
  void when(std::function<bool()> holds, std::function<void(localserver::IMSession&)> act) {
    im.temper.spoil = [=, done = false](localserver::IMSession& session, const QByteArray& frame) mutable {
      if (!done && holds()) {
        done = true;
        act(session);
      }
      return frame;
    };
  }
  // Returns the merchant's messages to friends as they reached the server. A message that was sent again is there
  // several times.
  std::vector<proto::msg::CMsgPBContent> copies() const {
    std::vector<proto::msg::CMsgPBContent> all;
    for (const auto& request : im.requests)
      if (request.sub_cmd() == "send") all.emplace_back().ParseFromString(request.protocol_content());
    return all;
  }

  static std::shared_ptr<ChatView> chat() { return ViewNavigator::instance().getViewByClass<ChatView>(); }
  // Opens the chat without running the event loop, so nothing is sent or received meanwhile.
  void openChat() {
    tell(IMEvent::SHOW_CHAT_VIEW, contact(LI));
    Clock::instance().advance(ChatController::LOCK_MS);
    ASSERT_TRUE(chat());
  }
  void closeChat() {
    ViewNavigator::instance().popView();
    Clock::instance().advance(1000);
  }
  // The lines of the open chat. The merchant's have a ">" in front, tips a "!".
  static QStringList lines() {
    Clock::instance().advance(2 * Clock::FRAME_MS);
    QStringList all;
    for (const auto& item : chat()->messageData->toVector())
      all += (item->type == ChatTypeDatas::BELL_TYPE_TIP ? "!" : item->isOutgoing ? ">" : "") + item->text;
    return all;
  }

  std::shared_ptr<ChatManager> manager;
  int said = 0;

 private:
  void say(int count, qint64 time) {
    for (; count > 0; --count) chatServer.customers.say(LI, BROKER, QString("第%1条").arg(++said), time);
  }
};

}  // namespace velmora
