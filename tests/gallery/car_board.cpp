// Saves pictures of the car dealer's click promotion, and of the urgent board.
#include "Gallery.h"
#include "car/parts/ImageGroup.h"
#include "ui/imcomponents/IMTextArea.h"

namespace velmora {
namespace {

const GalleryTour carPromotion("car_promotion", [](Tour& app) {
  app.logIn(demo::DEALER);
  app.tap("车源管理");
  app.tap("精准推广");
  app.tap("暂停中");
  app.tap("暂停中");
  app.keep("state");
  app.tap("修改");
  for (const char* city : {"成都", "广州", "杭州"}) {
    app.tap("添加城市");
    // The city list is pictured once, in the first round and before a city is chosen. QString
    // makes this a comparison of texts; two plain char pointers would be compared by address.
    if (city == QString("成都")) app.keep("cities");
    app.tap(city);
  }
  app.tap("我已阅读并同意");
  app.keep("form");
});

const GalleryTour carBoard("car_board", [](Tour& app) {
  app.logIn(demo::DEALER);
  app.tap("急求急售");
  app.keep("wants");
  app.scrollTo(icon("quick_business_expired.png"));
  app.keep("expired");
  app.tap("管理急求");
  app.keep("own");
  app.tap("我的急售");
  app.keep("own-empty");
  app.tap("发布急售信息");
  // The text area is found by its type, not by a text on the screen.
  app.type(a<IMTextArea>(), "急售2019年碧涛潮生，白色，4.2万公里，一手车，8.6万。");
  app.tap("发布");
  app.wait(3);
  app.keep("form");
  app.back();
  app.back();
  app.tap("急售");
  app.wait(1);
  app.keep("sells");
  // Several entries can have photos; nth(0) takes the first group.
  app.tap(a<ImageGroup>().nth(0));
  app.wait(1);
  app.keep("photos");
  app.back();
  app.tap("全国");
  app.keep("area");
});

}  // namespace
}  // namespace velmora
