/*
 * Walks one user through their own posts, the categories for a new post, the drafts, and the
 * choice of city and community, keeping a picture at each stop. Drafts and one community name go
 * straight into the local proxies, just before the screen that shows them opens.
 */
#include "Gallery.h"
#include "platform/desktop/DeviceFiles.h"
#include "sql/proxy/PublishProxy.h"
#include "sql/proxy/VillageProxy.h"

namespace velmora {
namespace {

// The category doubles as the draft's msgId, so the three drafts below get different ids only
// because their categories differ.
void leaveDraft(const QString& category, const QString& title) {
  PublishData draft;
  draft.msgId = category;
  draft.uid = QString::number(demo::OTHER.uid);
  draft.cateName = category;
  draft.title = title;
  PublishProxy::getInstance().insertPublishData(draft);
}

const GalleryTour ownPostsTour("posts", [](Tour& app) {
  QFile place(DeviceFiles::path("location.json"));
  if (QDir().mkpath(QFileInfo(place).path()) && place.open(QIODevice::WriteOnly))
    place.write(R"({"latitude": 39.914, "longitude": 116.4545})");
  place.close();
  app.logIn(demo::OTHER);
  app.tap(icon("desk/post.png"));
  app.tap("厢式小货车");
  app.keep("own");

  app.tap("发布");
  app.tap("房产");
  app.tap("商铺租售/生意转让");
  app.keep("categories");
  leaveDraft("整租", "朝阳国贸 光华里 2室 南北通透 精装修 随时看房");
  // This draft has an empty title, and the tour later taps it by the text 无标题.
  leaveDraft("商铺出租", "");
  leaveDraft("二手房", "富力城 3室 128m²");
  app.tap("草稿箱");
  app.keep("drafts");
  app.tap("编辑");
  app.tap("无标题");
  app.keep("drafts-editing");
  app.back();

  app.tap("整租");
  app.keep("cities");
  VillageProxy::getInstance().insertPublishData("富力城");
  app.tap(Target("北京").nth(0));
  app.tap("光华里");
  app.keep("communities");
  app.type("请输入小区名称", "城");
  app.keep("suggestions");
});

}  // namespace
}  // namespace velmora
