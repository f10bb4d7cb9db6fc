// Saves pictures of the customer book.
#include "Gallery.h"
#include "crm/CRMCustomerEvents.h"
#include "crm/leads/CRMFootPrintView.h"
#include "crm/leads/CRMRecommendView.h"
#include "model/Settings.h"
#include "mvc/Framework.h"
#include "screens/Screen.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

// Both tours call this before they log in, so the folder is already set when the app starts to
// work for the user.
void useDemoDevice() {
  Settings::instance().deviceFolder = DEMO_DEVICE;
}

// Puts a page on a screen of its own, without the taps that would lead to it. The reference is
// valid only while the pushed screen keeps the page alive, because the local pointer to the screen
// ends with this function.
template <class Page>
Page& hosted(const QString& title) {
  const auto screen = std::make_shared<Screen>(title);
  ViewNavigator::instance().pushView(screen);
  return *screen->body->add<Page>();
}

const GalleryTour customers("customers", [](Tour& app) {
  useDemoDevice();
  app.logIn(demo::BROKER);
  app.tap("客户");
  app.tap("客户名片");
  app.keep("empty");
  app.tap("导入");
  for (const char* name : {"陈立新", "郭师傅", "林小雨", "刘经理"}) app.tap(name);
  app.keep("import");
  app.tap("导入");
  app.wait(4);
  app.tap("添加客户");
  app.keep("add");
  app.type("客户的称呼", "徐先生");
  app.type("手机或座机号码", "13800138482");
  app.type("预算、偏好等", "望京或酒仙桥两居，预算六千以内，要近地铁，周末看房");
  app.tap("添加跟进");
  app.tap("方式");
  app.tap("带看房");
  app.keep("follow-up");
  app.type("最多10个字", "看了西园三区两套");
  app.tap("保存");
  app.keep("edit");
  app.tap("保存");
  app.wait(3);
  app.keep("card");
  app.tap("发送房源");
  app.wait(1);
  app.keep("posts");
  // Two steps back: from the list of posts to the customer's card, then to the list of cards.
  app.back();
  app.back();
  app.keep("cards");
  app.tap("通讯录");
  app.wait(1);
  app.keep("calls");
  app.tap("群发短信");
  app.tap("林小雨");
  app.keep("recipients");
  Framework::getInstance().broadcast(CRMCustomerEvents::SHOW_BATCH_SEND_MSG_FROM_CUSTOMER_LIST);
  app.wait(1);
  app.keep("batch");

  // From here on the tour builds its data by hand and hosts the two pages directly, so neither
  // depends on what the server would send.
  const auto footprint = std::make_shared<FootprintData>();
  footprint->title = "双井富力城 两居室 南北通透 随时看房";
  footprint->time = "12-24";
  footprint->showName = "小林找房";
  hosted<CRMFootPrintView>("访客足迹").setFootprintData({footprint});
  app.wait(1);
  app.keep("footprints");

  const auto customer = std::make_shared<ClientRecommendListData>();
  customer->businessArea = "望京";
  customer->setPrice("6000元/月");
  customer->timeStr = "09:05";
  customer->showName = "小林找房";
  customer->catentryName = "租房";
  customer->isPush = 1;
  auto& recommended = hosted<CRMRecommendView>("推荐客户");
  recommended.setRecommendData({customer});
  recommended.setTargetTime(0);
  app.wait(1);
  app.keep("recommended");
});

const GalleryTour addressBook("address-book", [](Tour& app) {
  // The phone setting is changed before the restart, so it is in place when the app comes up
  // again. The device folder follows after the restart but still before the login.
  Settings::instance().phone = "ios";
  app.restart();
  useDemoDevice();
  app.logIn(demo::OTHER);
  app.tap("客户");
  app.wait(1);
  app.keep("contacts");
  app.tap("搜索");
  app.type("搜索姓名", "李");
  app.keep("search");
});

}  // namespace
}  // namespace velmora
