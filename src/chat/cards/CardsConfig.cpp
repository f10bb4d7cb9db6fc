#include "chat/ChatEvents.h"
#include "chat/ChatStartConfig.h"
#include "chat/orders/HouseOrders.h"
#include "chat/picker/ChatPostList.h"
#include "chat/pushes/SitePushes.h"

namespace velmora {

void ChatStartConfig::declareCards() {
  // A lower priority is called first. SitePushes and HouseOrders must listen before the chat manager fetches the
  // messages that wait on the server. Among these may be notices for them, which would be lost without a listener.
  constexpr int EARLY = BusListener::DEFAULT_PRIORITY - 1;
  bean<SitePushes>("sitePushes")
      .with(&SitePushes::userInfo, "userInfo")
      .with(&SitePushes::userInfoManager, "userInfoManager")
      .on(IMEvent::START_LISTENER_AND_CHECK_DATA, &SitePushes::listen, EARLY);
  bean<HouseOrders>("houseOrders")
      .with(&HouseOrders::userInfo, "userInfo")
      .with(&HouseOrders::chatManager, "chatManager")
      .on(IMEvent::START_LISTENER_AND_CHECK_DATA, &HouseOrders::listen, EARLY);

  bean<ChatPostListModel>("chatPostListModel");
  bean<ChatPostListController>("chatPostListController")
      .with(&ChatPostListController::model, "chatPostListModel")
      .on(ChatEvent::SHOW_CHAT_POST_LIST_VIEW, &ChatPostListController::showPostListView);
}

}  // namespace velmora
