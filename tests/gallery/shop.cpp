// Saves pictures of the life-service shop: its desk, appointments, comments and posts.
#include "Gallery.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/leads/Leads.h"

namespace velmora {
namespace {

const GalleryTour shop("shop", [](Tour& app) {
  app.logIn(demo::SHOP);
  // The message and the visit are put into the local server after the login, so they reach a shop
  // whose desk is already open.
  app.server.get<localserver::ChatServer>().customers.say(demo::ZHANG_QING, demo::SHOP.uid, "周六上午还能约保洁吗？");
  app.server.get<localserver::Leads>().visit(demo::LI_LEI, demo::SHOP.uid, 0, 600);
  app.see("周六上午");
  app.keep("desk");
  // Positions count from 0, so this confirms the third entry. The picture "flight" is taken at
  // once, and the wait after it lets the movement end before the next tap.
  app.tap(Target("确认").nth(2));
  app.keep("flight");
  app.wait(4);
  app.tap("我的预约");
  app.keep("appointments");
  app.tap(Target("预约订单").nth(0));
  app.wait(1);
  app.keep("appointment");
  // Two steps back: from the appointment to the list, and from the list to the desk.
  app.back();
  app.back();
  app.tap("我的评价");
  app.keep("comments");
  app.tap("阿姨提前十分钟");
  app.wait(1);
  app.keep("comment");
  app.type("回复这位顾客", "谢谢推荐，邻居报您的名字可以打九折。");
  app.tap("提交");
  app.keep("answered");
  app.back();
  app.back();
  app.tap("管理");
  app.tap("[搬家]景田");
  app.keep("posts");
  app.tap("查看");
  app.wait(1);
  app.keep("post");
});

}  // namespace
}  // namespace velmora
