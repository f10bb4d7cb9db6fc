// Saves pictures of the broker's desk, and of a listing's details.
#include "Gallery.h"
#include "localserver/World.h"
#include "localserver/people/People.h"

namespace velmora {
namespace {

const GalleryTour brokersDesk("house", [](Tour& app) {
  // Changes the broker's membership on the server before the login, so the app meets the three
  // added categories from the start. The reference points into the stored record, which must
  // already have a first entry for index 0.
  auto& membership = *app.server.get<localserver::People>().find(demo::BROKER.uid)->membership.mutable_vip_infos(0);
  for (const auto& [id, name] : {std::pair(13, "写字楼"), {14, "商铺/生意转让"}, {15, "厂房/仓库/土地"}}) {
    auto& category = *membership.add_cate_infos();
    category.set_cate_id(id);
    category.set_cate_name(name);
  }
  app.logIn(demo::BROKER);
  app.wait(1);
  app.keep("desk");
  app.scrollToEnd();
  app.keep("desk-rows");
  app.tap("租房管理");
  app.tap(icon("guideList.png"));
  app.tap("双井富力城 两居室");
  app.tap("优先推送");
  app.keep("detail-days");
  app.tap("3天");
  // Waits for the hint to go away, so it does not cover the details in the picture.
  app.waitUntil([&] { return app.hint().isEmpty(); });
  app.keep("detail");
  app.tap("新增竞价");
  app.keep("detail-zones");
  app.tap("更多区域、商圈");
  app.keep("detail-areas");
  app.tap("取消");
  app.tap("第3名");
  app.keep("bidding");
});

}  // namespace
}  // namespace velmora
