#pragma once

#include "Talk.h"
#include "chat/message/ChatTypeDatas.h"
#include "chat/view/ChatView.h"
#include "msg/Msg.pb.h"
#include "test_support/FullDisk.h"

namespace velmora {

// A merchant whose line, disk and server let him down, and what he sees of it in the chat with one customer.
class Mishaps : public Talk {
 protected:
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
  int onServer() const { return server.chat.mailbox.waiting(BROKER); }
  static int unread() { return UnReadNews::getInstance().msgNewsNum; }

  // Whatever either side has sent so far has been handled by the other, and so have the answers.
  void quiet() {
    for (size_t before = 0; before != server.im.requests.size() + 1;) {
      before = server.im.requests.size() + 1;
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
    server.im.requests.clear();
    press("fangchan", BaseIdentityChooseType::HOUSE);
  }
  [[nodiscard]] bool loaded() {
    return within(60, [&] { return asked("get_offline_msg") > 0 && !user->isOffline(); });
  }
  // Does it once, just before the server says the first thing for which the condition holds.
  void when(std::function<bool()> holds, std::function<void(localserver::IMSession&)> act) {
    server.im.temper.spoil = [=, done = false](localserver::IMSession& session, const QByteArray& frame) mutable {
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
    for (const auto& request : server.im.requests)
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

  int said = 0;

 private:
  void say(int count, qint64 time) {
    for (; count > 0; --count) server.chat.customers.say(LI, BROKER, QString("第%1条").arg(++said), time);
  }
};

}  // namespace velmora
