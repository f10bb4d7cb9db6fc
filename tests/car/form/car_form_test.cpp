/*
 * Checks how the fields of the car form depend on each other, when the form objects to a value,
 * and what it takes over about a user without membership. Most tests fill the open form through
 * the helpers of CarFormStory and look at its fields, its hints or the post that arrives. The
 * lists for series and models come from the server on demand, so their answers can be delayed or
 * spoiled. One test judges the description field alone, without a form.
 */
#include "CarFormStory.h"
#include "forms/fields/ParmGroupRadioButton.h"
#include "screens/pickers/WheelPickers.h"

namespace velmora {
namespace {

using CarFormRows = CarFormStory;
using testing::ElementsAre;

TEST_F(CarFormRows, SeriesAndModelFollowWhatTheyDependOn) {
  enter();
  begin();
  // Puts the state into one line: brand, series, two parameters that go into the post, and the
  // number of colours on offer. A value that is not set leaves its place between the commas blank.
  const auto chosen = [this] {
    const QString paras = form().toPost({}).data;
    QStringList values;
    for (const int id : {CarParameter::BRAND, CarParameter::SERIES}) values += form().getValueByID(id);
    for (const char* name : {"chexibieming", "gearbox"}) values += ParameterString::read(paras)[name].value(0);
    return values.join(',') + ',' + QString::number(colours().size());
  };
  openRow("车系:");
  EXPECT_EQ(hint(), "请选择车辆品牌");
  openRow("车型:");
  EXPECT_EQ(hint(), "请选择车辆品牌和车系");
  // Without a brand there is nothing to ask the server for, so the hint has to come without a
  // request.
  EXPECT_EQ(server[CASCADE].count(), 0);

  pickCar();
  EXPECT_EQ(chosen(), "若川,江-3,江-3,自动,4");
  openRow("品牌:");
  back();
  pick("品牌:", "若川");
  EXPECT_EQ(chosen(), "若川,江-3,江-3,自动,4") << "nothing has changed";

  server[CASCADE].with("superior_param_id", "5868").next().fail();
  pick("车型:", "标准型");
  EXPECT_EQ(hint(), "数据拉取失败，请重试");
  // The new model is chosen, but its data did not come. The gearbox of the former model must not
  // stay behind, and choosing the same model again loads the data.
  EXPECT_EQ(chosen(), "若川,江-3,江-3,,4");
  pick("车型:", "标准型");
  EXPECT_EQ(chosen(), "若川,江-3,江-3,手动,4");

  pick("车系:", "海-7");
  // Another series clears the model and what came with it. The colours go from the model's 4 back
  // to the 7 that are offered without a model.
  EXPECT_EQ(chosen(), "若川,海-7,,,7");
  EXPECT_TRUE(shows("请选择车型"));
  pick("品牌:", "白鹭");
  EXPECT_EQ(chosen(), "白鹭,,,,7");
}

TEST_F(CarFormRows, AListThatDoesNotComeCanBeAskedForAgainAtOnce) {
  enter();
  begin();
  pick("品牌:", "白鹭");
  // An empty list and a failed request have different hints, and after both the row can be opened
  // again at once.
  server[CASCADE].next().say({});
  openRow("车系:");
  EXPECT_EQ(hint(), "此选项无数据！");
  server[CASCADE].next().fail();
  openRow("车系:");
  EXPECT_EQ(hint(), "数据拉取失败，请重试");

  // The position is taken beforehand, so that the touch below lands on the brand while the list is
  // still loading.
  const QPointF brand = get<ParmComboBox>("白鹭").toStage({20, 20});
  server[CASCADE].hold();
  openRow("车系:");
  touch(brand);
  wait(1);
  EXPECT_FALSE(shows("品牌选择")) << "the brand stays what the list was asked for";
  server[CASCADE].release();
  see("烟汀");
}

TEST_F(CarFormRows, AColourStaysWithEachModelThatComesInIt) {
  enter();
  begin();
  pick("品牌:", "傲雪");
  pick("车系:", "初晴");
  pick("颜色:", "白色");
  pick("车型:", "尊贵型");
  EXPECT_TRUE(shows("白色"));
  // The new series clears the model but not the colour, because white may still fit the next
  // model.
  pick("车系:", "疏影");
  EXPECT_TRUE(shows("白色"));
  pick("颜色:", "红色");
  pick("车系:", "初晴");
  pick("车型:", "尊贵型");
  // This model does not come in red, so the colour chosen before has to go.
  EXPECT_FALSE(colours().contains("红色"));
  EXPECT_FALSE(shows("红色"));
}

TEST_F(CarFormRows, TheFirstObjectionIsSaidOnItsOwnPage) {
  enter();
  begin();
  tapPublish();
  EXPECT_EQ(hint(), "信息不能为空！");
  fillIn();
  openRow("详细信息:");
  write("过户次数:", "05");
  // Goes from the page with the details back to the main page. The objection to "05" below has to
  // open the details again by itself.
  back();
  see("二手车VIP");
  EXPECT_TRUE(shows("详细信息:")) << "he is where he left";
  tapPublish();
  EXPECT_EQ(hint(), "过户次数请填写0至99");
  write("过户次数:", "");

  // Set through the form, since the field is on the page that is not shown now. The objection has
  // to lead back there.
  form().setValueByKey("description", "太短");
  tapPublish();
  EXPECT_EQ(hint(), "请输入10~2000字之间");
  EXPECT_TRUE(shows("太短"));
  EXPECT_EQ(server[TRANSIT].count(), 0);
}

TEST_F(CarFormRows, ADescriptionIsCountedAsTheSiteCounts) {
  const QString tooShortOrLong = "请输入10~2000字之间";
  const std::pair<QString, QString> cases[] = {
      {"", "补充说明不能为空！"},
      {QString(9, u'车'), tooShortOrLong},
      {QString(10, u'车'), ""},
      {QString(2000, u'车'), ""},
      {QString(2001, u'车'), tooShortOrLong},
      {"一二三四\n六七八九十", ""},
      {"🚗🚗🚗🚗🚗", ""},
      {QString(2000, u'车') + '\n', tooShortOrLong},
  };
  // The field judges its text alone, in UTF-16 units: each car emoji takes two, so five of them
  // make 10. A line break counts as one, so 4 + 1 + 5 characters also make 10, while 2000 and a
  // break are one too many.
  const auto area = std::make_shared<ParmCarTextArea>();
  for (const auto& [text, objection] : cases) {
    area->setText(text);
    EXPECT_EQ(area->judgeWithRegexs(), objection) << text.size();
  }
}

TEST_F(CarFormRows, EachDateHasItsOwnYears) {
  enter();
  begin();
  const auto entries = [this](const char* caption) {
    openRow(caption);
    // The column is copied before the picker closes.
    const QStringList left = get<DoubleSpinnerListComponent>().leftData;
    tap("取消");
    return left;
  };
  const auto year = [](int later) { return QString::number(today().year() + later); };
  // The list starts with this year, so skipping 18 entries leaves the years from 18 back. The last
  // entry covers everything before it.
  EXPECT_THAT(entries("首次上牌:").mid(18), ElementsAre(year(-18), year(-19), year(-20) + "前"));
  openRow("详细信息:");
  EXPECT_THAT(entries("年检到期:"), ElementsAre(year(0), year(1), year(2), "未检"));
  EXPECT_THAT(entries("交强险:"), ElementsAre(year(0), year(1), "过保"));
  EXPECT_THAT(entries("商业险:"), ElementsAre(year(0), year(1), "无商业险"));
}

TEST_F(CarFormRows, WhoIsNoMemberPostsAsWhatTheSiteKnowsHim) {
  logIn(demo::OTHER);
  tap("发布");
  tap("二手车");
  tap("二手车");
  server["/misc/isbroker"].next().say(R"({"respCode":0,"respData":[1,4]})");
  tap("北京");
  see("品牌:");
  EXPECT_EQ(form().getValueByKey("identity"), ParmGroupRadioButton::SELLER);
  back();

  // Now the site's answer comes after he has made his choice, and it must not overwrite that.
  server["/misc/isbroker"].next().hold();
  tap("北京");
  scrollTo("商家");
  tap("商家");
  server["/misc/isbroker"].release();
  fillIn();
  write("联系人:", "周敏");
  write("手机号:", "13911112222");
  const Sent post = publish();
  EXPECT_THAT((QStringList{post["IsBiz"], post["Source"], post["DispLocalID"]}), ElementsAre("1", "0", "1"))
      << "what he says himself counts";
  see("信息已发布成功");
}

TEST_F(CarFormRows, WhoIsNoMemberFindsHisNewPostInHisList) {
  logIn(demo::OTHER);
  tap(Target("我的信息").nth(1));
  tap("发布");
  for (const char* step : {"二手车", "二手车", "北京"}) tap(step);
  fillIn();
  write("联系人:", "周敏");
  write("手机号:", "13911112222");
  publish();
  tap("知道了");
  // The list was opened before the post was written. It has to show the new post on the way back,
  // without a pull.
  waitUntilClosed();
  while (screen() != "HouseListView") ASSERT_TRUE(back());
  see("若川江-3");
}

}  // namespace
}  // namespace velmora
