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

// A merchant who is logged in, and the customers who write to him. His line, disk and server may let him down.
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

  // Asks the chat model as the window does; it answers at once.
  template <class Asked, class Answered>
  Outcome<Answered> ask(const Request<Asked, Answered>& request, const std::type_identity_t<Asked>& data = {}) {
    const auto token = HandleToken::make(request, data);
    token->req(Framework::getInstance().getControllerById(ChatController::ID));
    return token->outcome(request);
  }
  // The same for a request that answers nothing, and whether it succeeded.
  template <class Asked>
  bool ask(const Request<Asked>& request, const std::type_identity_t<Asked>& data = {}) {
    return bool(ask<Asked, Nothing>(request, data));
  }
  bool send(quint64 uid, const QString& text) {
    return bool(
        ask(ChatEvent::SEND_MESSAGE, std::make_shared<SendMessageVo>(SendMessageVo{"common", text, contact(uid)})));
  }

  static inline const QString FAILED = "!消息发送失败，请重新发送";

  // "第1条" up to that number.
  static QStringList upTo(int count) {
    QStringList all;
    for (int i = 1; i <= count; ++i) all += QString("第%1条").arg(i);
    return all;
  }
  // The customer's next numbered messages: told at once, or left in the server's store.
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

  // Whatever either side has sent so far has been handled by the other, and so have the answers.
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
  // Time passes, and the line keeps up with it.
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
  // Does it once, just before the server says the first thing for which the condition holds.
  void when(std::function<bool()> holds, std::function<void(localserver::IMSession&)> act) {
    im.temper.spoil = [=, done = false](localserver::IMSession& session, const QByteArray& frame) mutable {
      if (!done && holds()) {
        done = true;
        act(session);
      }
      return frame;
    };
  }
  // The copies of the merchant's messages, as they reached the server.
  std::vector<proto::msg::CMsgPBContent> copies() const {
    std::vector<proto::msg::CMsgPBContent> all;
    for (const auto& request : im.requests)
      if (request.sub_cmd() == "send") all.emplace_back().ParseFromString(request.protocol_content());
    return all;
  }

  static std::shared_ptr<ChatView> chat() { return ViewNavigator::instance().getViewByClass<ChatView>(); }
  // No socket has its turn meanwhile.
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
