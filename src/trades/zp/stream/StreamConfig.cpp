/*
 * Wires the stream's objects together by name: every bean here that needs others gets them as
 * fields, and some beans also have methods bound to events. The news manager feeds the view model,
 * which in turn feeds the view controller. These links are strings, so the compiler does not
 * notice when a name and its registration drift apart.
 */
#include "contacts/ContactEvents.h"
#include "events/ChatListEvent.h"
#include "events/MainScreenEvents.h"
#include "events/NotificationEvents.h"
#include "ui/core/ViewClass.h"
#include "zp/ZPStartConfig.h"
#include "zp/stream/ZPFeedbackModel.h"
#include "zp/stream/ZPMessageView.h"
#include "zp/stream/ZPMessageViewController.h"
#include "zp/stream/ZPMessageViewModel.h"
#include "zp/stream/ZPMipushReceiveModel.h"
#include "zp/stream/ZPPhoneListenerModel.h"

namespace velmora {

void ZPStartConfig::declareStream() {
  ViewClass::registerName("ZPMessageView", ViewClass::of<ZPMessageView>());
  bean<ZPNewsManager>("zpNewsManager").with(&ZPNewsManager::zpUserInfo, "zpUserInfo");
  // Each name given to `with` has to match a registered bean letter for letter, as "zpNewsManager"
  // matches the line above, so keep "notificationExtentionManager" as it is spelt. The two chat
  // list events go to different methods: RECEIVE_ZP_SYSTEM_MESSAGE to receiveZPMessage, and
  // RECEIVE_ZP_TEL_MESSAGE to receiveZPNewMessage.
  bean<ZPMessageViewModel>("zpMessageViewModel")
      .with(&ZPMessageViewModel::userInfo, "userInfo")
      .with(&ZPMessageViewModel::zpUserInfo, "zpUserInfo")
      .with(&ZPMessageViewModel::zpNewsManager, "zpNewsManager")
      .with(&ZPMessageViewModel::notificationManager, "notificationExtentionManager")
      .with(&ZPMessageViewModel::recentMessageListModel, "recentMessageListModel")
      .on(ChatListEvent::RECEIVE_ZP_SYSTEM_MESSAGE, &ZPMessageViewModel::receiveZPMessage)
      .on(ChatListEvent::RECEIVE_ZP_TEL_MESSAGE, &ZPMessageViewModel::receiveZPNewMessage)
      .on(ZPMessageEvent::STORE_READ_CARD, &ZPMessageViewModel::storeRead)
      .on(ZPResumeListEvent::PHONE_KNOWN, &ZPMessageViewModel::storePhone)
      .on(ZPMessageEvent::DELETE_CARD, &ZPMessageViewModel::deleteCard)
      .on(IMEvent::SHOW_ZP_DESK_TAB, &ZPMessageViewModel::noticesSeen)
      .on(IMEvent::SHOW_COMMOM_TYPE, &ZPMessageViewModel::getSkipTypeHandler);
  // The name comes from the controller's ID constant, while its model is found by the literal used
  // for the bean above. Renaming that bean means changing both strings.
  bean<ZPMessageViewController>(ZPMessageViewController::ID)
      .with(&ZPMessageViewController::model, "zpMessageViewModel");
  bean<ZPFeedbackModel>("zpFeedbackModel")
      .with(&ZPFeedbackModel::friendTempInfo, "friendTempInfoManager")
      .with(&ZPFeedbackModel::userInfoManager, "userInfoManager")
      .on(ZPMessageEvent::TO_CHAT_VIEW_FROM_RESUME, &ZPFeedbackModel::setChatViewData);
  bean<ZPPhoneListenerModel>("zpPhoneListenerModel")
      .with(&ZPPhoneListenerModel::userInfo, "userInfo")
      .with(&ZPPhoneListenerModel::zpUserInfo, "zpUserInfo")
      .with(&ZPPhoneListenerModel::zpUserInfoManager, "zpUserInfoManager")
      .on(ZPEvent::INIT_PHONE_LISTENER, &ZPPhoneListenerModel::start);
  bean<ZPMipushReceiveModel>("zpMipushReceiveModel")
      .with(&ZPMipushReceiveModel::userInfo, "userInfo")
      .with(&ZPMipushReceiveModel::zpUserInfo, "zpUserInfo")
      .on(IMEvent::MIPUSH_CLICK, &ZPMipushReceiveModel::mipushReceiveHandle);
}

}  // namespace velmora
