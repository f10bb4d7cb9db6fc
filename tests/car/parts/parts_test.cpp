/*
 * Checks how the city list's JSON becomes provinces, how the picker on that list recovers from a
 * failure, and when the photo strip loads its photos. The first test calls provincesOf directly.
 * The others log in, tap or stroke, and count the requests at the server.
 */
#include "car/parts/CollectCarPhotoList.h"
#include "car/parts/LocalChooseView.h"
#include "driver/Story.h"
#include "runtime/Stage.h"
#include "utils/Thumbnail.h"

namespace velmora {
namespace {

TEST(CityList, OffersWholeProvincesAsItIsTold) {
  const Json list = Json::parse(R"({"全国": ["甲", "北京"], "甲": [{"id": 3, "nm": "乙"}, {"id": "4", "nm": "丙"}],
                                    "北京": [{"id": 1, "nm": "北京"}]})");
  // Provinces keep the order of the JSON. 不限 gets the ids of its cities, each followed by a comma:
  // 3 and "4" give "3,4,". 全国 holds bare names, so its 不限 has no id, and without includeAll it
  // drops out.
  const std::pair<CityOptions, QStringList> cases[] = {
      {{}, {"全国 不限=", "甲 不限=3,4, 乙=3 丙=4", "北京 不限=1, 北京=1"}},
      {{.isZhiXiaShiOption = true}, {"全国 不限=", "甲 不限=3,4, 乙=3 丙=4", "北京 北京=1"}},
      {{.includeAll = false}, {"甲 乙=3 丙=4", "北京 北京=1"}},
  };
  for (const auto& [options, expected] : cases) {
    const auto provinces = provincesOf(list, options);
    QStringList lines;
    for (const auto& province : provinces.value()) {
      lines += province->text;
      for (const auto& city : province->citys->toVector()) lines.last() += " " + city->text + "=" + city->id;
    }
    EXPECT_EQ(lines, expected);
  }
}

using CarParts = Story;

TEST_F(CarParts, TheCityPickerFetchesItsListAgainAfterAFailure) {
  logIn(demo::DEALER);
  QStringList chosen;
  const auto picker = std::make_shared<LocalChooseView>(
      CityOptions{.includeAll = false}, [&](const CityChoice& choice) { chosen += choice.caption + choice.city.id; });
  server["/misc/citylist"].next().say(R"({"respCode":0})");
  picker->show();
  waitUntil([this] { return hint() == "服务异常，请稍后重试！"; });
  EXPECT_FALSE(picker->stage());
  wait(3);
  log.lines.clear();
  for (const char* button : {"确定", "取消", "确定"}) {
    picker->show();
    tap(button);
  }
  // 取消 adds no choice. Of the two requests one failed, and the other serves all three openings.
  EXPECT_EQ(chosen, QStringList({"北京1", "北京1"}));
  EXPECT_EQ(server["/misc/citylist"].count(), 2);
  EXPECT_THAT(log.lines.filter("弹出内容"), testing::IsEmpty());
}

TEST_F(CarParts, TheStripFetchesEachPhotoWhenItIsFirstShown) {
  logIn(demo::DEALER);
  const auto strip = stage().add<CollectCarPhotoList>();
  strip->setPercentWidth(100);
  strip->setHeight(400);
  strip->setPhotoUrls(
      {thumbnailOf("/cards/tiny/car.jpg"), thumbnailOf("/cards/tiny/room.jpg"), thumbnailOf("/cards/tiny/lost.jpg")});
  const auto swipe = [this](double way) { stroke({360, 200}, {360 + way, 200}, true); };
  see(icon("car.jpg"));
  swipe(300);
  wait(1);
  EXPECT_EQ(server["/cards/tiny/"].count(), 1);
  swipe(-300);
  swipe(-300);  // ignored, as the photos are still sliding
  wait(1);
  EXPECT_TRUE(shows(icon("room.jpg")));
  EXPECT_FALSE(shows(icon("car.jpg")));
  // The first swipe leads to lost.jpg, the second pulls beyond the last photo and changes nothing.
  for (int i = 0; i < 2; ++i) {
    swipe(-300);
    wait(1);
  }
  see(icon("defaultPicture.png"));
  EXPECT_FALSE(shows(a<BusyIndicator>()));
  // A swipe counts if it is quick or at least 30 units long. This one is only long enough.
  swipe(40);
  see(icon("room.jpg"));
  // One request for each photo: returning to room.jpg fetches nothing.
  EXPECT_EQ(server["/cards/tiny/"].count(), 3);
  strip->destroy();
}

}  // namespace
}  // namespace velmora
