#pragma once

#include "chat/message/MsgXMLAnalysis.h"
#include "chat/view/ChatView.h"
#include "driver/Merchants.h"
#include "model/UserSession.h"
#include "mvc/Configuration.h"
#include "mvc/Framework.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

// Takes the place of the chat model: answers the requests of a chat window with what a test has given it.
class ChatDesk : public HandleController {
 public:
  static constexpr char ID[] = "chatDesk";

  // Returns the only ChatDesk, in its initial state. The windows of makeWindow() send their requests to it.
  static ChatDesk& fresh() {
    if (!Configuration::getConfig(ID)) {
      Configuration document;
      document.bean<ChatDesk>(ID);
      document.init();
    }
    UserSession::instance().end();  // else the text that the last test has typed would still be there
    auto& desk = static_cast<ChatDesk&>(*Framework::getInstance().getControllerById(ID));
    desk.log.clear();
    desk.waiting.clear();
    desk.asked.clear();
    desk.held.clear();
    desk.holds.clear();
    desk.takes = true;
    desk.user->selfUid = "10001";
    desk.user->status = UserInfo::ONLINE;
    desk.user->chatViewStatus = "text";
    desk.partner = std::make_shared<Friend>();
    desk.partner->uid = demo::LIN;
    desk.partner->setNickName("李梦洁");
    desk.partner->status = 1;
    return desk;
  }

  std::vector<ChatMsgData> log;  // the stored conversation, oldest first
  std::deque<std::shared_ptr<MessageToShow>> waiting;
  std::shared_ptr<UserInfo> user = std::make_shared<UserInfo>();
  std::shared_ptr<Friend> partner;
  bool takes = true;                  // whether requests to send a message succeed
  QStringList holds;                  // types of requests that stay unanswered for now
  std::vector<HandleTokenPtr> held;   // the unanswered requests
  std::vector<HandleTokenPtr> asked;  // all requests of the chat window that are not in `held`

  std::shared_ptr<ChatView> makeWindow() const {
    const auto view = std::make_shared<ChatView>();
    view->setControllerId(ID);
    const auto info = std::make_shared<ChatViewInfo>();
    info->partner = partner;
    view->setInfoVo(info);
    return view;
  }
  // Adds a message to the stored conversation, under the next id. The age is in milliseconds.
  ChatMsgData& store(bool own, const QString& body, qint64 age = 0) {
    const qint64 now = Clock::instance().now();
    log.push_back({partner->uid, QString::number(++lastId_), body, own, now - age});
    return log.back();
  }
  ChatMsgData& write(bool own, const QString& text, qint64 age = 0) {
    return store(own, MsgXMLAnalysis::createMsgXml(text, "某人"), age);
  }
  // Delivers a message to the open window. `laterId` is the id of the message below it; empty if there is none.
  QString announce(ChatView& view, const ChatMsgData& record, const QString& laterId = {}) {
    const auto message = std::make_shared<MessageToShow>();
    message->partner = partner;
    message->msgItem = MsgXMLAnalysis::getMsgItem(record, user->selfUid, record.isOutgoing);
    message->msgItem->laterId = laterId;
    message->msgid = record.msgid;
    waiting.push_back(message);
    view.getMessageToShow(record.msgid);
    return record.msgid;
  }
  int count(const EventName& type) const {
    return int(std::count_if(asked.begin(), asked.end(), [&](const auto& token) { return token->eventType == type; }));
  }

 protected:
  void req(const HandleTokenPtr& token) override {
    const QString& type = token->eventType;
    if (holds.contains(type)) {
      held.push_back(token);
      return;
    }
    asked.push_back(token);
    if (type == ChatEvent::GET_USERINFO) return token->result(ChatEvent::GET_USERINFO, user);
    if (type == ChatEvent::GET_SQL_MESSAGES) return token->result(ChatEvent::GET_SQL_MESSAGES, newest());
    if (type == ChatEvent::GET_MESSAGE_TO_SHOW) return token->result(ChatEvent::GET_MESSAGE_TO_SHOW, take(token));
    if (type == ChatEvent::GET_FAST_REPLY)
      return token->result(ChatEvent::GET_FAST_REPLY,
                           std::vector<ChatFastReplyRow>{{1, "您好，很高兴为您服务，请问有什么可以帮您？"},
                                                         {2, "这套房子还在，随时可以看房"},
                                                         {3, "请留下您的联系方式，我马上给您回电话"},
                                                         {4, "房东同意小幅议价，方便的话今天下午一起看看，见面再谈"}});
    if (type == ChatEvent::SEND_MESSAGE && !takes) return token->result(Failure{ResultCode::FAIL_CLIENT});
    if (type == ChatEvent::SEND_MESSAGE) return token->result(ChatEvent::SEND_MESSAGE, Nothing{});
    if (type == ChatEvent::SHOW_TIP) {
      const auto tip = token->carried(ChatEvent::SHOW_TIP);
      waiting.push_back(tip);
      if (const auto view = ViewNavigator::instance().getViewByClass<ChatView>()) view->getMessageToShow(tip->msgid);
    }
    token->destory();
  }

 private:
  std::vector<ChatMsgData> newest() const {
    return {log.end() - std::min<std::ptrdiff_t>(30, std::ssize(log)), log.end()};
  }
  std::shared_ptr<MessageToShow> take(const HandleTokenPtr& token) {
    const auto found = std::find_if(
        waiting.begin(), waiting.end(),
        [id = token->carried(ChatEvent::GET_MESSAGE_TO_SHOW)](const auto& one) { return one->msgid == id; });
    if (found == waiting.end()) return nullptr;
    const auto message = *found;
    waiting.erase(found);
    return message;
  }

  inline static qint64 lastId_ = 1000;
};

}  // namespace velmora
