// Saves pictures of the lists of visitors, selected and recommended customers, and of the screens behind them.
#include "localserver/leads/Leads.h"

#include "Gallery.h"
#include "chat/leads/LeadEvents.h"
#include "model/ClientRecommendData.h"

namespace velmora {
namespace {

const GalleryTour leadsTour("leads", [](Tour& app) {
  app.logIn(demo::BROKER);
  app.tap("消息");
  app.tap("访客足迹");
  app.keep("empty");
  app.back();
  // The visitors arrive after the empty list has been pictured, so the list is left first and
  // opened again to show them.
  app.server.get<localserver::Leads>().welcome(demo::BROKER.uid);
  app.tap("访客足迹");
  app.keep("visitors");
  app.tap("编辑");
  app.tap("张晴");
  app.keep("editing");
  app.back();
  app.tap("精选客户");
  app.keep("selected");
  app.back();

  app.tap("智能推荐");
  app.keep("guide");
  app.tap(icon("recommendList.png"));
  app.keep("recommended");
  app.tap("小林找房");
  app.tap("建外SOHO 一居室");
  app.keep("details");
  app.tap("中介费折扣");
  app.keep("discount");
  app.back();
  app.back();
  app.tap("设置");
  app.keep("conditions");
  app.tap("朝阳 国贸");
  app.keep("area");
  app.back();
  app.back();

  // The customer is made by hand and sent along with the event, which opens the form for
  // recommending a post without going through a list.
  const auto customer = std::make_shared<ClientRecommendListData>();
  customer->catentryId = "12";
  customer->businessArea = "朝阳 - 双井 - 富力城";
  customer->setPrice("600万元");
  Framework::getInstance().broadcast(IMEvent::SHOW_INTEGRITY_HOUSE_VIEW, customer);
  app.tap("中间楼层");
  app.keep("post");
  // The answer is held back before the button is tapped. Otherwise the request could finish before
  // the picture of the sending state is taken.
  app.server["web.recommend_post"].hold();
  app.tap("发送");
  app.wait(1);
  app.keep("sending");
});

}  // namespace
}  // namespace velmora
