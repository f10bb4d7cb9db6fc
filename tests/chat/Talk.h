#pragma once

#include "../app/Session.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "chat/talk/ChatController.h"
#include "chat/talk/ChatManager.h"
#include "chat/talk/ChatModel.h"
#include "chat/talk/ChatRequests.h"
#include "model/UnReadNews.h"
#include "sql/proxy/MsglogProxy.h"
#include "utils/ReportLog.h"

namespace velmora {

// A merchant who is logged in, and the customers who write to him.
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
    for (const auto& session : server.im.sessions()) session->reset();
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

  std::shared_ptr<ChatManager> manager;
};

}  // namespace velmora
