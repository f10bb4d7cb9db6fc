// Saves pictures of the system messages, the friends, the team's pages and the image assistant.
#include "Gallery.h"
#include "events/MainScreenEvents.h"
#include "localserver/chat/SiteNotices.h"
#include "mvc/Framework.h"

namespace velmora {
namespace {

const GalleryTour friendsTour("friends", [](Tour& app) {
  app.logIn(demo::BROKER);
  // The notices and the customers' messages reach the server before the messages tab is opened, so
  // its lists have something to show.
  app.server.get<localserver::SiteNotices>().send(demo::BROKER.uid);
  for (const quint64 customer : {demo::ZHANG_QING, demo::LIN})
    app.server.get<localserver::ChatServer>().customers.say(customer, demo::BROKER.uid, "在吗？");
  app.tap("消息");
  app.tap("系统消息");
  app.keep("system-messages");
  app.tap("苏婷");
  app.keep("request");
  app.tap("拒绝");
  app.keep("refusal");
  // Cancelling leaves the request unanswered, so the same name can still be tapped in edit mode
  // below.
  app.tap("取消");
  app.back();
  app.tap("编辑");
  app.tap("苏婷");
  app.keep("editing");
  app.tap("完成");
  app.tap("访客足迹全新上线");
  app.see("查看详情");
  app.wait(1);
  app.keep("notice");
  app.back();
  app.back();

  app.tap("Velmora团队");
  app.keep("team-guide");
  app.tap(icon("featurehelp.png"));
  app.keep("team");
  app.tap("功能介绍");
  app.keep("features");
  app.tap(icon("feature/footprint.png"));
  app.keep("feature");
  // The feature page, the list of features and the team's page lie on top of each other, so it
  // takes three steps to leave them.
  for (int screens = 0; screens < 3; ++screens) app.back();

  app.tap("添加");
  app.type("请输入对方的用户名", "caoying_cy");
  app.tap("搜索");
  app.keep("search");
  app.tap(icon("rightArrow.png"));
  app.tap("好");
  app.keep("introduction");
  app.tap("取消");

  // Opens the contacts by broadcasting the event, without a tap.
  Framework::getInstance().broadcast(IMEvent::SHOW_CONTACT_BOOST_TAB);
  app.see("最近联系人");
  app.rest();
  app.keep("recent-contacts");
  app.tap("好友");
  app.tap("看房客户");
  app.keep("contacts");
});

const GalleryTour assistantTour("assistant", [](Tour& app) {
  app.logIn(demo::OTHER);
  app.tap("常用工具");
  app.tap("发图助手");
  app.keep("empty");
  // The album must be filled before it is opened, as its two pictures are what the tap sends.
  app.album = {ASSETS_FOLDER "/resource3_0/dpi_320/feature/registration.png",
               ASSETS_FOLDER "/resource3_0/dpi_320/feature/featurehelp.png"};
  app.tap("相册");
  app.see("图片已发送至Velmora桌面版");
  // The failure is set up after the album's pictures have been reported as sent, so it hits the
  // photo. The timeline then shows pictures that arrived next to one that offers to be sent again.
  app.server["/upload"].fail();
  app.tap("拍照");
  app.see("重新发送");
  app.wait(1);
  app.keep("timeline");
});

}  // namespace
}  // namespace velmora
