#pragma once

#include "chat/message/MsgXMLAnalysis.h"
#include "chat/view/ChatView.h"
#include "contacts/UserInfoManager.h"
#include "driver/Story.h"
#include "events/ChatEvent.h"
#include "localserver/chat/ChatServer.h"
#include "sql/proxy/MsglogProxy.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

// Base of the tests on cards, which show a post in a chat. The broker is logged in, and customers send nothing on their
// own.
class CardStory : public Story {
 protected:
  static constexpr quint64 LIN = demo::LIN, WANG = demo::WANG;
  static constexpr localserver::Id RENTAL = demo::TWO_ROOMS_TO_LET, STUDIO = demo::STUDIO_TO_LET;
  static constexpr char RENTAL_TITLE[] = "双井富力城 两居室 南北通透 随时看房 6800元/月";
  static constexpr char STUDIO_TITLE[] = "国贸建外SOHO 一居室 精装修 拎包入住 7500元/月";

  void SetUp() override { logIn(demo::BROKER); }

  localserver::ChatServer& chatServer() { return server.get<localserver::ChatServer>(); }
  localserver::Route postInfo() { return server["/misc/getpostinfo"]; }
  static std::shared_ptr<Friend> contact(quint64 uid) {
    return Framework::getInstance().bean<UserInfoManager>("userInfoManager")->getFriend(QString::number(uid));
  }

  // Opens the chat with LIN as another screen does it: by an event.
  void openChat(ChatViewInfo info = {}) {
    wait(1);  // the app opens no chat right after another one
    info.partner = contact(LIN);
    Framework::getInstance().broadcast(ChatEvent::SHOW_VIEW, std::make_shared<ChatViewInfo>(info));
    wait(1);
  }
  void leaveChat() {
    tap("返回");
    wait(1);
  }
  static ChatView& chat() { return *ViewNavigator::instance().getViewByClass<ChatView>(); }
  static QString typed() { return chat().chatViewOperate->msgInputTxt->text(); }
  void write(const QString& text) {
    chat().chatViewOperate->msgInputTxt->setText(text);
    tap("发送");
  }
  void openPicker() {
    if (!shows("帖子")) tap(icon("more.png"));
    tap("帖子");
  }
  void pick(const QString& title, const QString& discount = {}) {
    openPicker();
    tap(title);
    if (!discount.isEmpty()) {
      tap("中介费折扣");
      tap(discount);
      tap("确定");
    }
    tap("发送");
    wait(1);
  }

  // Returns the texts of the chat's messages and tips, whether they are on the screen or not.
  static QStringList lines() {
    QStringList all;
    for (const auto& message : chat().messageData->toVector()) all += message->text;
    return all;
  }
  static QStringList stored() {
    QStringList bodies;
    for (const MsglogRow& row : MsglogProxy::getInstance().check_msglog_from_uid(QString::number(LIN)))
      bodies += row.content;
    return bodies;
  }
  // The bodies of the chat messages that the server got.
  QStringList sent() { return server["msg.send"].values("msg_data") + server["msg.send_tmp"].values("msg_data"); }
};

MATCHER_P(Holds, part, "") {
  return arg.contains(part);
}

}  // namespace velmora
