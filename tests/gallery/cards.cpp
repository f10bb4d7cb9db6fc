// Saves pictures of cards and orders in the chat, and of the picker of posts.
#include "Gallery.h"
#include "contacts/UserInfoManager.h"
#include "events/ChatEvent.h"
#include "localserver/chat/OrdersService.h"
#include "model/Chat.h"
#include "mvc/Framework.h"

namespace velmora {
namespace {

constexpr quint64 SEEKER = demo::LIN;

// Opens a chat as the lists of visitors and selected customers do.
void openChat(Tour& app, const QString& uid, ChatViewInfo info) {
  info.partner = Framework::getInstance().bean<UserInfoManager>("userInfoManager")->getFriend(uid);
  Framework::getInstance().broadcast(ChatEvent::SHOW_VIEW, std::make_shared<ChatViewInfo>(info));
  app.wait(2);
}

const GalleryTour cards("cards", [](Tour& app) {
  app.logIn(demo::BROKER);
  app.server.get<localserver::OrdersService>().release(*app.server.get<localserver::People>().find(SEEKER), 2500);
  app.wait(1);
  app.tap("消息");
  app.tap(icon("guideFindHouseList.png"));
  app.tap("[等待应答]");
  app.wait(1);
  app.keep("order");
  app.tap("帖子");
  app.tap("双井富力城 两居室 南北通透");
  app.keep("picker");
  app.tap("中介费折扣");
  app.tap("中介费7折");
  app.keep("discount");
  app.tap("确定");
  app.tap("发送");
  app.see("应答成功");
  app.keep("answered");

  openChat(app, demo::WANG,
           {.yhtjData = ChatViewInfo::SelectedCustomer{"想买百子湾或双井的两居，总价600万左右"},
            .businessData =
                ChatViewInfo::Footprints{{demo::THREE_ROOMS_FOR_SALE, "百子湾后现代城 三居 128平 满五唯一 860万"}}});
  app.keep("guide");
  app.tap(icon("quickAnswer.png"));
  app.tap(icon("more.png"));
  app.keep("notes");
  app.tap("快速应答");
  app.see("已应答");
  app.keep("visited");
});

}  // namespace
}  // namespace velmora
