/*
 * Connects the system messages to the rest of the chat. The model never opens a screen: it
 * broadcasts an event, and the controller defined here opens the matching one.
 */
#include "chat/ChatStartConfig.h"
#include "chat/Reports.h"
#include "chat/system/SystemMessageDetailView.h"
#include "chat/system/SystemMessageModel.h"
#include "chat/system/SystemMessageView.h"
#include "contacts/ContactEvents.h"
#include "runtime/DLogger.h"
#include "screens/ScreenOpener.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

class SystemMessageViewController : public ScreenOpener {
 public:
  void showSystemMessageView() {
    DLogger::log("显示系统消息TAB");
    openAnew<SystemMessageView>();
    ReportLog::report(ReportLogData::USE_SYSTEMMSGVIEW);
  }
  void showSystemMessageDetail(const std::shared_ptr<SystemMessage>& message) {
    // The detail screen uses its message without a null check, so an event without a message must
    // stop here.
    if (message) open<SystemMessageDetailView>(message);
  }
};

}  // namespace

void ChatStartConfig::declareSystemMessages() {
  // FriendEvent::ADD completes what ADD_SENDER began: onRequestTaken() then deletes the message
  // whose sender was added.
  bean<SystemMessageModel>("systemMessageModel")
      .with(&SystemMessageModel::userInfo, "userInfo")
      .with(&SystemMessageModel::userInfoManager, "userInfoManager")
      .with(&SystemMessageModel::notificationManager, "notificationExtentionManager")
      .with(&SystemMessageModel::friendManager, "friendManager")
      .on(FriendEvent::ADD, &SystemMessageModel::onRequestTaken);
  // The detail event comes from SystemMessageModel::open(), so the message is already marked as
  // read when its screen opens.
  bean<SystemMessageViewController>("systemMessageViewController")
      .with(&ScreenController::model, "systemMessageModel")
      .on(IMEvent::SHOW_SYSTEM_MESSAGE_TAB, &SystemMessageViewController::showSystemMessageView)
      .on(IMEvent::SHOW_SYSTEM_MESSAGE_DETAIL, &SystemMessageViewController::showSystemMessageDetail);
}

}  // namespace velmora
