/*
 * Registers the friend and contact beans of the chat module, and defines the small model behind
 * the contacts screen. Each bean receives its fields by bean name and its handlers by event, so a
 * string here must equal the name under which the other bean is registered. A ScreenController is
 * given its model in the same way, which is how requests from a screen reach the model that serves
 * them.
 */
#include "chat/ChatStartConfig.h"
#include "chat/friends/AddFriendViewController.h"
#include "chat/friends/ContactBoostView.h"
#include "chat/friends/FriendEvents.h"
#include "chat/hub/RecentMessageListData.h"
#include "chat/hub/RecentMessageRows.h"
#include "events/ChatEvent.h"
#include "events/MainScreenEvents.h"
#include "events/SessionEvents.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

// Serves both as the bean name of the ScreenController and as the controller id of the screen; the
// two must stay equal.
constexpr char CONTACTS_CONTROLLER[] = "contactsBoostController";

// Opens the contacts screen, and serves its requests.
class ContactsBoostModel : public AbstractLogicModel {
 public:
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<UserInfoManager> userInfoManager;

  // The fields are still null here, as they are set after construction. The handlers therefore
  // read them only when a request arrives.
  ContactsBoostModel() {
    serve(FriendEvent::GET_CONTACTS, [this] {
      return ContactLists{userInfo->RecentContactsListData, userInfo->friendListData, userInfoManager->getMyShowName()};
    });
    // Besides deleting the contact, this announces it as read and removes its row from the message
    // list, so that neither keeps showing it.
    serve(FriendEvent::REMOVE_RECENT_CONTACT, [this](const std::shared_ptr<Friend>& contact) {
      userInfoManager->deleteRecentContacts({contact});
      broadcast(IMEvent::READ_MESSAGE, contact);
      RecentMessageListData::getInstance().deleteItem_chatMessage(RecentMessageRows::chat(contact));
    });
  }

  void showContactsBoost() {
    // The values for the report are read each time the view reports something, not when the screen
    // opens.
    const auto screen = std::make_shared<ContactBoostView>(
        bound([this](const char* key) { ReportLog::report(key, {"cid"}, {vipUserInfo->userServerCatesValues()}); }));
    screen->setControllerId(CONTACTS_CONTROLLER);
    ViewNavigator::instance().pushView(screen);
  }
};

}  // namespace

void ChatStartConfig::declareFriends() {
  bean<FriendManager>("friendManager")
      .with(&FriendManager::userInfo, "userInfo")
      .with(&FriendManager::userInfoManager, "userInfoManager")
      .with(&FriendManager::userEventManager, "userEventManager")
      .on(IMEvent::START_LISTENER_AND_CHECK_DATA, &FriendManager::startFriendListener);

  // The search screen has FriendManager itself as its model, the same bean that
  // AddFriendViewController calls directly.
  bean<ScreenController>(AddFriendViewController::SEARCH_CONTROLLER).with(&ScreenController::model, "friendManager");
  bean<AddFriendViewController>("addFriendViewController")
      .with(&AddFriendViewController::vipUserInfo, "vipUserInfo")
      .with(&AddFriendViewController::friendManager, "friendManager")
      .on(IMEvent::SHOW_ADD_FRIEND_VIEW, &AddFriendViewController::showAddFriendView)
      .on(IMEvent::ADD_FRIEND_BY_UID, &AddFriendViewController::addFriendByUid);

  bean<ContactsBoostModel>("contactsBoostModel")
      .with(&ContactsBoostModel::userInfo, "userInfo")
      .with(&ContactsBoostModel::vipUserInfo, "vipUserInfo")
      .with(&ContactsBoostModel::userInfoManager, "userInfoManager")
      .on(IMEvent::SHOW_CONTACT_BOOST_TAB, &ContactsBoostModel::showContactsBoost);
  bean<ScreenController>(CONTACTS_CONTROLLER).with(&ScreenController::model, "contactsBoostModel");
}

}  // namespace velmora
