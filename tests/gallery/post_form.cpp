/*
 * Fills in the form for a shared flat, from the empty form to the page after posting, and keeps
 * pictures of the pickers, a refused post and the way out. The furniture window comes last, opened
 * by a broadcast.
 */
#include "Gallery.h"
#include "Photo.h"
#include "model/PostForm.h"
#include "posting/PostingPages.h"

namespace velmora {
namespace {

const GalleryTour postFormTour("post-form", [](Tour& app) {
  app.logIn(demo::BROKER);
  app.tap("发布");
  app.tap("合租");
  app.keep("empty");
  app.tap("请选择小区");
  app.type("请输入小区名称", "富力");
  app.tap("富力城");
  app.tap("朝阳双井");
  app.keep("districts");
  app.tap("确定");
  app.tap("请选择卧室");
  app.keep("choice");
  app.tap("确定");
  app.album = {photo("bedroom", {640, 480}, 0xE9DFD0), photo("lounge", {480, 640}, 0xDCE4E8)};
  // Goes to the album twice, first through the label and then through the icon, so that both ways
  // in are used.
  for (const Target& way : {Target("添加照片"), icon("gallery_add.png")}) {
    app.tap(way);
    app.tap("从相册选择");
  }
  app.type("面积:", "18");
  // A rent of 9 is there to be refused, which gives the picture "objection". With 2900 the same
  // form goes through.
  app.type("租金:", "9");
  app.tap("发布");
  app.wait(3);
  app.keep("objection");
  app.back();
  app.keep("leaving");
  app.back();
  app.type("租金:", "2900");
  app.tap("发布");
  app.see("分享给客户");
  app.rest();
  app.keep("result");

  // Opens the choice of furniture directly: no row of the server's templates leads to it.
  std::vector<std::shared_ptr<CheckListRenderLabelAndSelectedVo>> furniture;
  for (const char* label : {"床", "衣柜", "空调", "冰箱", "洗衣机", "热水器"})
    furniture.emplace_back(std::make_shared<CheckListRenderLabelAndSelectedVo>())->label = label;
  Framework::getInstance().broadcast(IMEvent::SHOW_POST_HOUSE_FURNITURE_WINDOW, std::function([] {}), furniture);
  app.tap("空调");
  app.keep("furniture");
});

}  // namespace
}  // namespace velmora
