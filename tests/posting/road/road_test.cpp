/*
 * Follows the way to a publishing form and out again: choosing a category, a city and a community,
 * then publishing or saving a draft. The witness records which form was opened and with what, so
 * most checks compare its lines or the screen reached. Lists of categories and cities come from
 * the scripted server, and several tests hold an answer back until the user has moved on. The
 * order of hold, tap and release is what makes those cases.
 */
#include "../PostingStory.h"
#include "forms/fields/ParmComboBox.h"
#include "localserver/web/HttpServer.h"
#include "posting/SignRow.h"
#include "sql/proxy/VillageProxy.h"
#include "ui/widgets/NewSearchTextInput.h"

namespace velmora {
namespace {

using testing::ElementsAre;

constexpr char HOUSE_LIST[] = "/template/publiccategory04.xml", SUGGEST[] = "/searchsuggest_6.do";

class RoadToTheForm : public PostingStory {
 protected:
  // Opens the community window as a form would and returns once it stands. The callback appends to
  // named, so several picks in one test are kept in order.
  void pickCommunity(int city = 1) {
    const std::function<void(const QString&)> chosen = [this](const QString& name) { named += name; };
    Framework::getInstance().broadcast(IMEvent::SHOW_POST_AREASELECT_WINDOW, chosen, city);
    waitUntil([this] { return screen() == "PostAreaSelectWindow"; });
  }
  void search(const QString& text) { type(a<NewSearchTextInput>(), text); }
  // Fills in a shop to let in 成都 and stops before publishing, so the caller decides whether to
  // publish or leave.
  void writeOfShop() {
    tap(icon("desk/post.png"));
    beginPost();
    tap("商铺租售/生意转让");
    tap("商铺出租");
    tap("成都");
    for (const char* caption : {"类型:", "区域:"}) {
      // Tapping only 确定 accepts whatever value the picker opens with.
      tap(a<ParmComboBox>().near(caption));
      tap("确定");
    }
    type("地段:", "红星路");
    type("面积:", "45");
    type("租金:", "9000");
  }

  QStringList named;
};

TEST_F(RoadToTheForm, AMemberGoesStraightToTheFormOfWhatHeHasPaidFor) {
  logIn(demo::BROKER);
  tap("发布");
  tap("写字楼租售");
  tap("写字楼出租");
  EXPECT_EQ(alert(), "您尚未购买相关VIP服务，如有需要请联系销售。");
  tap("确定");
  // Opening this group must close the office one, and tapping it again must close it too.
  tap("商铺租售/生意转让");
  EXPECT_FALSE(shows("写字楼出租"));
  EXPECT_TRUE(shows("商铺出售"));
  tap("商铺租售/生意转让");
  EXPECT_FALSE(shows("商铺出售"));
  tap("二手房");
  EXPECT_THAT(witness().forms, ElementsAre("house 12 3.66 二手房 city 1 vip"));
}

TEST_F(RoadToTheForm, OthersChooseTheCityFirst) {
  standInGuomao();
  logIn(demo::OTHER);
  beginPost();
  tap("写字楼租售");
  tap("写字楼出售");
  EXPECT_THAT(reported("geo_location_info"), ElementsAre("cid=&longitude=116.4545&latitude=39.914&cityname=北京"));
  // 北京 is on the screen more than once. The first is tapped here and the second for the car below;
  // both must lead to city 1.
  tap(Target("北京").nth(0));
  backTo("PostCityView");
  EXPECT_EQ(texts().mid(5, 4), QStringList({"北京", "上海", "广州", "深圳"})) << "in the server's order";
  scrollTo("深圳");
  tap("深圳");
  backTo("MainInterface");

  beginPost("二手车");
  tap("二手车");
  tap(Target("北京").nth(1));
  EXPECT_THAT(witness().forms, ElementsAre("house 13_sell 3.66 写字楼出售 city 1",
                                           "house 13_sell 3.66 写字楼出售 city 4", "car 29 二手车 city 1"));
}

TEST_F(RoadToTheForm, APageThatIsNoCategoryListIsNotKept) {
  logIn(demo::BROKER);
  // Only one answer is spoiled. If that page were stored as the list, the second opening would
  // show it again instead of 整租.
  server[HOUSE_LIST].next().say("<html><body>欢迎使用酒店网络</body></html>");
  tap("发布");
  EXPECT_EQ(alert(), "网络不给力，请重试");
  tap("确定");
  back();
  tap("发布");
  see("整租");
}

TEST_F(RoadToTheForm, WhoLeavesTheListAndComesBackReadsThatItsAnswerIsLostAndTriesAgain) {
  logIn(demo::BROKER);
  const auto versions = server["/config/dictConfig.xml"];
  // Holds one version request for each of the two openings, so both are pending when he returns.
  versions.next(2).hold();
  tap("发布");
  waitUntil([&] { return versions.held() == 1; });
  back();
  tap("发布");
  waitUntil([&] { return versions.held() == 2; });
  // Silenced before the versions are released; otherwise the list could be answered at once and no
  // alert would come.
  server[HOUSE_LIST].silent();
  versions.release();
  waitUntil([this] { return !alert().isEmpty(); }, 35);
  server[HOUSE_LIST].mend();
  tap("确定");
  back();
  tap("发布");
  see("整租");
}

TEST_F(RoadToTheForm, ANewVersionOfTheListCountsAsSoonAsItHasCome) {
  logIn(demo::BROKER);
  tap("发布");
  see("整租");
  server["/config/dictConfig.xml"].say(R"(<dicts><dict k1="1" k2="04" v="2"/></dicts>)");
  server[HOUSE_LIST].say(
      "<public><category><cname>整租</cname><cid>8</cid><cversion>3.67</cversion></category></public>");
  restart();
  callWitness();
  tap("发布");
  EXPECT_TRUE(shows("合租")) << "the copy that is held shows at once";
  // The new list has no 合租, so seeing it above proves the old copy was shown. The form's 3.67
  // proves the new list had replaced it by this tap.
  tap("整租");
  EXPECT_THAT(witness().forms, ElementsAre("house 8 3.67 整租 city 1 vip"));
}

TEST_F(RoadToTheForm, CitiesThatComeAfterHeHasReadThatTheyFailedAreThereAllTheSame) {
  standInGuomao(1501);
  logIn(demo::OTHER);
  beginPost();
  const auto cities = server["vip.get_displocal"];
  cities.next().say({});  // an empty list
  tap("整租");
  EXPECT_EQ(hint(), "城市信息获取失败!");
  tap(a<SignRow>());  // refused, since the position is not exact enough
  EXPECT_TRUE(witness().forms.isEmpty());
  back();
  // Now the answer is late rather than empty. After the failure has been announced, the release
  // must fill the list without another tap.
  cities.hold();
  tap("整租");
  see("城市信息获取失败!", 20);
  cities.release();
  see("成都");
}

TEST_F(RoadToTheForm, TheCommunityIsARecentOneANearOneOrWhatWasTyped) {
  standInGuomao();
  logIn(demo::BROKER);
  // Nine are stored a second apart, so their age is distinct. 2 is still offered and 1 is not,
  // which leaves room for the eight newest.
  for (int number = 1; number <= 9; ++number) {
    VillageProxy::getInstance().insertPublishData(QString("望京%1区").arg(number));
    wait(1);
  }
  pickCommunity();
  see("望京2区");
  EXPECT_FALSE(shows("望京1区"));
  tap("望京9区");
  pickCommunity();
  scrollTo("光华里");
  tap("光华里");
  pickCommunity();
  // The spaces must be trimmed, and the & must be encoded in the request, or the server would read
  // inputbox as 新盘 alone.
  search(" 新盘&1 ");
  tap("确定");
  pickCommunity();
  // Confirming with nothing typed must name nothing, which is why named holds three entries after
  // five openings.
  tap("确定");
  pickCommunity(2);
  search("富力");
  back();
  EXPECT_EQ(server[SUGGEST].last().value("cityid"), "2");
  EXPECT_THAT(named, ElementsAre("望京9区", "光华里", "新盘&1"));
  EXPECT_EQ(server["vip.get_near_dic"].count(), 1);
  EXPECT_THAT(server[SUGGEST].values("inputbox"), testing::Contains("新盘&1"));
}

TEST_F(RoadToTheForm, OnlyTheAnswerToTheNewestTextSuggests) {
  logIn(demo::BROKER);
  pickCommunity();
  // The answer for 城 is held while 里 is answered. Once released it is out of date, and its 富力城
  // must not appear.
  server[SUGGEST].next().hold();
  search("城");
  search("里");
  see("农光里");
  server[SUGGEST].release();
  EXPECT_FALSE(shows("富力城"));
  server[SUGGEST].next().fail();
  search("富");
  // A failed request leaves the earlier suggestions standing.
  EXPECT_TRUE(shows("农光里"));

  server.get<localserver::HttpServer>().on(SUGGEST, [](const localserver::HttpRequest& request) {
    // Wraps the answer in a function name that is the requested one with a 3 added, so it belongs
    // to no request and must be ignored. 知春里, tapped next, is still there from the search for 里.
    return localserver::HttpResponse{.body = request.value("callback").toUtf8() + R"(3({"w": [{"k": "别家小区"}]}))"};
  });
  search("光");
  EXPECT_FALSE(shows("别家小区"));
  tap("知春里");
  EXPECT_THAT(named, ElementsAre("知春里"));
}

TEST_F(RoadToTheForm, APostInADistrictOfTheChosenCityEndsAmongHisOwn) {
  logIn(demo::OTHER);
  writeOfShop();
  EXPECT_TRUE(shows("发布城市：成都"));
  scrollTo("发布");
  server["/service/fabu/velmora"].hold();
  tap("发布");
  back();
  backTo("HouseListView");
  wait(5);
  // While the answer is held the post must not be listed; after the release it must appear without
  // a reload.
  EXPECT_FALSE(shows("锦江 春熙路 红星路"));
  server["/service/fabu/velmora"].release();
  see("锦江 春熙路 红星路");
}

TEST_F(RoadToTheForm, WhoPublishesADraftComesBackToTheOthers) {
  logIn(demo::OTHER);
  writeOfShop();
  back();
  tap("保存");
  backTo("PostTypeListView");
  tap("草稿箱");
  tap("商铺出租");
  // Waits for the draft's form to stand before scrolling to its button.
  see("类型:");
  scrollTo("发布");
  tap("发布");
  see("发布成功");
  back();
  // Back leads to the drafts he came from, not to the category list.
  EXPECT_EQ(screen(), "DraftBoxView");
}

}  // namespace
}  // namespace velmora
