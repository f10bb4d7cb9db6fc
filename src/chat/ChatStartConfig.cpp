/*
 * Registers the beans of the chat under string names, hands each one the beans that it needs in
 * its fields, and binds events of the bus to their methods. In a conversation, ChatController
 * holds ChatModel, which in turn holds ChatManager. SHOW_MESSAGE, YIDU_MESSAGE, SEND_ENDED and
 * TAKEN_OUT each reach both the model and the controller, so the two change side by side and not
 * by calls from one to the other. The names in with() must match the names under which the beans
 * are declared, letter for letter.
 */
#include "chat/ChatStartConfig.h"

#include "chat/ChatEvents.h"
#include "chat/hub/ChatListView.h"
#include "chat/hub/RecentMessageListController.h"
#include "chat/hub/RecentMessageListModel.h"
#include "chat/talk/ChatController.h"
#include "chat/talk/ChatModel.h"
#include "chat/talk/MsgLinkClickController.h"
#include "contacts/ContactEvents.h"
#include "events/MainScreenEvents.h"
#include "events/NotificationEvents.h"
#include "events/SettingsEvents.h"
#include "ui/core/ViewClass.h"

namespace velmora {

ChatStartConfig::ChatStartConfig() {
  // The beans for conversations with customers, down to declareCards()
  bean<ImgDownload>("imgDownload");
  // The three login events go to three different methods. Only LOGIN_RECONNECT fetches the waiting
  // messages here.
  bean<ChatManager>("chatManager")
      .with(&ChatManager::userInfo, "userInfo")
      .with(&ChatManager::userInfoManager, "userInfoManager")
      .with(&ChatManager::userEventManager, "userEventManager")
      .with(&ChatManager::notificationManager, "notificationExtentionManager")
      .with(&ChatManager::sqlManager, "sqlManager")
      .on(IMEvent::LOGIN_START_LOGIN, &ChatManager::reconnecting)
      .on(IMEvent::LOGIN_SET_DATA, &ChatManager::loggedIn)
      // After a reconnection, fetch the messages that wait on the server at once. The merchant sees them without
      // waiting for the reload of all other data.
      .on(IMEvent::LOGIN_RECONNECT, &ChatManager::getOfflineMsg)
      .on(IMEvent::NOTICE_NOT_STORED, &ChatManager::noticeNotStored)
      .on(ChatEvent::START_LISTENER_AND_CHECK_DATA, &ChatManager::addMsgListener);
  // Of the four events that the model shares with ChatController, only SHOW_MESSAGE gets a
  // priority of its own. Nothing here sets an order for the other three, so a handler of those
  // must not count on the other having run.
  bean<ChatModel>("chatModel")
      .with(&ChatModel::userInfo, "userInfo")
      .with(&ChatModel::sqlManager, "sqlManager")
      .with(&ChatModel::notificationManager, "notificationExtentionManager")
      .with(&ChatModel::userInfoManager, "userInfoManager")
      .with(&ChatModel::friendTempInfo, "friendTempInfoManager")
      .with(&ChatModel::chatManager, "chatManager")
      .with(&ChatModel::houseOrders, "houseOrders")
      // A lower priority is called first. Cache the message before ChatController announces it to the chat window,
      // which reads it from the cache.
      .on(ChatEvent::SHOW_MESSAGE, &ChatModel::cacheMessage, BusListener::DEFAULT_PRIORITY - 1)
      .on(ChatEvent::TAKEN_OUT, &ChatModel::takeOut)
      .on(ChatEvent::YIDU_MESSAGE, &ChatModel::setReadMessage)
      .on(ChatEvent::SEND_ENDED, &ChatModel::sendEnded);
  // Both fast-reply events lead to the same method, so changeFastReply() must suit a changed
  // setting as well as changed replies.
  bean<ChatController>(ChatController::ID)
      .with(&ChatController::model, "chatModel")
      .on(ChatEvent::SHOW_VIEW, &ChatController::showView)
      .on(IMEvent::SHOW_CHAT_VIEW, &ChatController::showChat)
      .on(ChatEvent::SHOW_MESSAGE, &ChatController::showMessage)
      .on(ChatEvent::YIDU_MESSAGE, &ChatController::setReadMessage)
      .on(ChatEvent::SEND_ENDED, &ChatController::sendEnded)
      .on(ChatEvent::TAKEN_OUT, &ChatController::takeOut)
      .on(ChatEvent::FRIEND_INPUT_STATE, &ChatController::setInputState)
      .on(IMEvent::USER_STATUS_CHANGE, &ChatController::userStatusChange)
      .on(IMEvent::FASTREPLY_SETTING_CHANGE, &ChatController::changeFastReply)
      .on(IMEvent::FAST_REPLY_CHANGED, &ChatController::changeFastReply)
      .on(ChatEvent::SEND_POSTS_MESSAGE, &ChatController::sendPostsMessage);
  // Gets the same "imgDownload" bean name that is declared at the top of this constructor.
  bean<MsgLinkClickController>("msgLinkClickController")
      .with(&MsgLinkClickController::imgDownload, "imgDownload")
      .on(ChatEvent::MSG_LINK_CLICK, &MsgLinkClickController::onClick);
  declareCards();

  // The recent messages
  ViewClass::registerName("ChatListView", ViewClass::of<ChatListView>());
  // This bean has no handler for new messages. They come in through RecentMessageListController,
  // which holds this model.
  bean<RecentMessageListModel>("recentMessageListModel")
      .with(&RecentMessageListModel::userInfo, "userInfo")
      .with(&RecentMessageListModel::userInfoManager, "userInfoManager")
      .with(&RecentMessageListModel::sqlManager, "sqlManager")
      .on(IMEvent::LOGIN_SUCC_COMPLETE, &RecentMessageListModel::countNews)
      // onRead() copies the partner's unread count to the row. So it runs after the handler that resets this count.
      .on(IMEvent::READ_MESSAGE, &RecentMessageListModel::onRead, BusListener::DEFAULT_PRIORITY + 1);
  // USER_STATUS_CHANGE is also bound to ChatController above, so one change of status updates the
  // conversation and the list independently.
  bean<RecentMessageListController>("recentMessageListController")
      .with(&RecentMessageListController::model, "recentMessageListModel")
      .on(ChatListEvent::SHOW_CHAT_LIST_VIEW, &RecentMessageListController::showListView)
      .on(ChatListEvent::RECEIVE_NEW_MESSAGE, &RecentMessageListController::receiveNewMessage)
      .on(IMEvent::MIPUSH_CLICK, &RecentMessageListController::checkMiPush)
      .on(IMEvent::SET_MAININTERFACE_TAB_INDEX, &RecentMessageListController::onTabChosen)
      .on(IMEvent::USER_STATUS_CHANGE, &RecentMessageListController::userStatusChange)
      .on(IMEvent::MAININTERFACE_ACTIVE, &RecentMessageListController::updataInfo);

  // These functions are members of this class, so they declare their beans in the same
  // configuration. A feature whose function is not called here has no beans and hears no events.
  declareFriends();
  declareSystemMessages();
  declareTeam();
  declareImageAssistant();
  declareLeads();
}

}  // namespace velmora
