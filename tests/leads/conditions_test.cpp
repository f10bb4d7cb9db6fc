/*
 * Checks the page on which a merchant sets the areas, prices and the switch for his
 * recommendations. SetUp() leaves each test in the feed, one tap away from the settings. Saving
 * sends one user.set_broker request for each condition and writes the switch through
 * user.set_info, and the tests compare both series of requests. Much of the code delays or refuses
 * one chosen request, to see what an unfinished or overtaken save leaves behind.
 */
#include "LeadsStory.h"
#include "runtime/Limits.h"
#include "ui/component/ToggleSwitch.h"
#include "ui/widgets/DualSpinnerComponent.h"

namespace velmora {
namespace {

using testing::ElementsAre;

class Conditions : public LeadsStory {
 protected:
  void SetUp() override {
    logIn(demo::BROKER);
    leads.recommend(LIN, BROKER);
    openFeed("智能推荐");
  }
  // The filter on the field keeps other writes of user.set_info out of the list. The value is 1
  // while the switch is on and 0 once it was turned off.
  QStringList switchWrites() {
    return server["user.set_info"].with("set_values.field", "39").values("set_values.info_value");
  }

  // Touches the left spinner one row below its middle: with a height of 200 and rows of 40 that is
  // y = 140. The wait lets the spinner turn and the areas of the new district be asked for.
  void turnToNextDistrict() {
    const SpinnerList& districts = *get<DualSpinnerComponent>().leftSpinner;
    touch(districts.toStage({districts.width() / 2, districts.height() / 2 + districts.rowHeight()}));
    wait(1);
  }

  const localserver::Route saves = server["user.set_broker"];
};

TEST_F(Conditions, OneThatIsRefusedFailsTheSaveAndTheNextMendsItOverASlowLine) {
  tap("设置");
  tap("朝阳 国贸");
  get<DualSpinnerComponent>().rightSpinner->setSelectedIndex(1);
  tap("确定");
  see("朝阳 双井");
  tap(a<ToggleSwitch>().near("接收智能推荐"));
  // Lets the first condition through and refuses the second. The switch must then not be written,
  // since the save as a whole has failed.
  saves.after(1).next().refuse();
  tap("保存");
  EXPECT_EQ(hint(), "保存设置失败");
  EXPECT_EQ(screen(), "RecommendSettingView");
  EXPECT_THAT(switchWrites(), ElementsAre());

  readHints();
  server["*"].late(8000);
  tap("保存");
  see("保存设置中...");
  see("推荐商圈：朝阳 双井", 60);
  // The first save moved condition one from 1195 to 1196 and failed on condition two. The second
  // save therefore has to name 1196 as the old area of the first, but still 1195 for the other.
  EXPECT_THAT(saves.values("oldbizid"), ElementsAre("1195", "1195", "1196", "1195"));
  EXPECT_THAT(switchWrites(), ElementsAre("0"));
  EXPECT_FALSE(leads.recommend(WANG, BROKER));
}

TEST_F(Conditions, ASaveThatFailsBehindAChatIsToldThereAndCanBeRepeated) {
  tap("设置");
  tap("朝阳 国贸");
  turnToNextDistrict();
  tap("确定");
  see("海淀 中关村");
  saves.next().refuse();
  // Holding the second request keeps the save unfinished until the chat is open, so the failure
  // has to be told there.
  saves.after(1).next().hold();
  tap(icon("back.png"));
  // The page has a button of the same name; the one near 取消 belongs to the question.
  tap(Target("保存").near("取消"));
  server.get<localserver::ChatServer>().messages.write(WANG, BROKER, R"(<msg><text c="在吗"/></msg>)");
  tapNotification("王先生");
  see("在吗");
  saves.release();
  EXPECT_EQ(hint(), "保存设置失败");
  while (screen() == "ChatView") back();
  tap("保存");
  see("推荐商圈：海淀 中关村");
}

TEST_F(Conditions, AreasThatDoNotComeAreMissedAloud) {
  tap("设置");
  // The areas go missing in three ways: too late, with an error, and as an empty answer. None of
  // them may let him confirm a district without an area, and the area chosen before has to stay.
  server["vip.get_displocal"].next().hold();
  tap("朝阳 国贸");
  tap("确定");
  EXPECT_EQ(hint(), "请选择商圈");
  server["vip.get_displocal"].release();
  wait(1);
  server["vip.get_displocal"].next().fail();
  turnToNextDistrict();
  EXPECT_EQ(hint(), "网络不给力，请重试");

  tap("朝阳 国贸");
  server["vip.get_displocal"].next().hold();
  turnToNextDistrict();
  tap("确定");
  EXPECT_EQ(hint(), "请选择商圈");
  server["vip.get_displocal"].release();
  tap("确定");
  see("海淀 中关村");

  tap("海淀 中关村");
  server["vip.get_displocal"].next().say("");
  turnToNextDistrict();
  tap("确定");
  EXPECT_EQ(hint(), "请选择商圈");
  see("海淀 中关村");
}

TEST_F(Conditions, TwoOfAKindKeepTheirOwnAreasAndPrices) {
  auto& conditions = server.get<localserver::People>().find(BROKER)->conditions;
  // Makes both conditions the same kind, so that kind alone cannot tell them apart. Only the first
  // maximum is edited; the 5000 of the second must come back unchanged.
  conditions[1] = conditions[0];
  conditions[1].set_bizid(1196);
  conditions[1].set_businessname("朝阳 双井");
  conditions[1].set_pricemax(5000);
  tap("设置");
  type("8000", "9000");
  tap("保存");
  see("推荐商圈");
  EXPECT_THAT(saves.values("newbizid"), ElementsAre("1195", "1196"));
  EXPECT_THAT(saves.values("pricemax"), ElementsAre("9000", "5000"));
}

TEST_F(Conditions, KeepTheAreaThatHeHasChosenElsewhereMeanwhile) {
  tap("设置");
  // The page was loaded with the old area. He edits a price only, so the save has to combine his
  // 9000 with the area that the server holds by now.
  for (auto& condition : server.get<localserver::People>().find(BROKER)->conditions) {
    condition.set_bizid(1196);
    condition.set_businessname("朝阳 双井");
  }
  type("8000", "9000");
  tap("保存");
  see("推荐商圈：朝阳 双井");
  EXPECT_THAT(saves.values("newbizid"), testing::Each("1196"));
  EXPECT_THAT(saves.values("newbusinessname"), testing::Each("朝阳 双井"));
  EXPECT_THAT(saves.values("pricemax"), ElementsAre("9000", "1000000"));
}

TEST_F(Conditions, OfThousandsTheFirstHundredsAreShown) {
  auto& conditions = server.get<localserver::People>().find(BROKER)->conditions;
  conditions.resize(3000, conditions[0]);
  tap("设置");
  see("商圈");
  // The grandparent of a switch holds the rows. The 10 leaves room for children beyond the limit
  // on rows, far below the 3000 conditions.
  EXPECT_LT(get<ToggleSwitch>(a<ToggleSwitch>()).parent()->parent()->numChildren(), limits::ROWS + 10);
}

TEST_F(Conditions, AreNotSaidToBeSavedWhereTheServerHasThemNoMore) {
  tap("设置");
  type("8000", "9000");
  server.get<localserver::People>().find(BROKER)->conditions.clear();
  tap("保存");
  EXPECT_EQ(hint(), "保存设置失败");
  EXPECT_EQ(screen(), "RecommendSettingView");
}

TEST_F(Conditions, StandAsTheyWereSavedLast) {
  tap("设置");
  type("8000", "9000");
  // The first save hangs before it has stored 9000, which is why the reopened page still shows
  // 8000. When it is released, it must not overwrite the 7000 saved after it.
  server["user.query"].next().hold();
  tap("保存");
  back();
  tap("设置");
  type("8000", "7000");
  tap("保存");
  server["user.query"].release();
  wait(1);
  EXPECT_EQ(server.get<localserver::People>().find(BROKER)->conditions[0].pricemax(), 7000u);
}

TEST_F(Conditions, TheSwitchStandsAsItWasSavedLast) {
  tap("设置");
  saves.next().hold();
  tap("保存");
  back();
  tap("设置");
  tap(a<ToggleSwitch>().near("接收智能推荐"));
  tap("保存");
  saves.release();
  wait(1);
  // The overtaken save would have written 1. Its write has to be dropped, not merely come earlier.
  EXPECT_THAT(switchWrites(), ElementsAre("0"));
}

TEST_F(Conditions, ComeBackAsTheyWereSaved) {
  tap("设置");
  tap(a<ToggleSwitch>().near("接收智能推荐"));
  type("3000", "0");
  tap("保存");
  see("推荐商圈");
  tap("设置");
  tap("保存");
  see("推荐商圈");
  // The second save changes nothing, so it repeats what the page has loaded. A switch that came
  // back as on would show up here as 1.
  EXPECT_THAT(switchWrites(), ElementsAre("0", "0"));
  EXPECT_THAT(saves.values("pricemin"), testing::Each("0"));
  EXPECT_THAT(saves.values("pricemax"), ElementsAre("8000", "1000000", "8000", "1000000"));
}

TEST_F(Conditions, PricesAreCheckedAndLeavingAsksToSaveThem) {
  tap("设置");
  type("3000", "30-50");
  tap("保存");
  EXPECT_EQ(hint(), "租房的价格请填写整数");
  type("30-50", "3000");
  type("8000", "0");
  tap("保存");
  EXPECT_EQ(hint(), "租房的最高价格为零系统将不会为您推荐数据");
  // Minimum and maximum are now both 3000, so equal prices are refused too. Before, a maximum of 0
  // got its own message although it was also below the minimum.
  type("0", "3000");
  tap("保存");
  EXPECT_EQ(hint(), "租房的最高价格应该大于起始价格");
  EXPECT_EQ(saves.count(), 0);

  // With renting switched off its prices are no longer checked and go out as 0 and 0. For the
  // other kind a fraction is accepted but cut: 500.5 is sent as 500.
  tap(a<ToggleSwitch>().near("租房"));
  type("起始价格", "500.5");
  tap(icon("back.png"));
  EXPECT_THAT(popUp(), ElementsAre("推荐设置数据已发生变化，请确认是否保存？", "取消", "保存"));
  tap(Target("保存").near("取消"));
  see("推荐商圈");
  EXPECT_THAT(saves.values("usertype"), ElementsAre("1", "2"));
  EXPECT_THAT(saves.values("isvip"), testing::Each("true"));
  EXPECT_THAT(saves.values("pricemin"), ElementsAre("0", "500"));
  EXPECT_THAT(saves.values("pricemax"), ElementsAre("0", "1000000"));
}

TEST_F(Conditions, NothingIsSavedThatWasNotLoaded) {
  // Loading can fail at either of two requests, each with its own message. After both, saving must
  // write nothing, or values that were never read would replace the stored ones.
  server["user.query"].next().fail();
  tap("设置");
  see("设置加载失败");
  tap("保存");
  server["user.get_broker"].next().fail();
  tap("重试");
  see("加载设置失败");
  tap("保存");
  EXPECT_THAT(switchWrites(), ElementsAre());

  // An empty list that was loaded is valid, unlike one that failed to load: the switch is written,
  // and there is no condition to send.
  server.get<localserver::People>().find(BROKER)->conditions.clear();
  tap("重试");
  tap("保存");
  see("推荐商圈");
  EXPECT_THAT(switchWrites(), ElementsAre("1"));
  EXPECT_EQ(saves.count(), 0);
}

}  // namespace
}  // namespace velmora
