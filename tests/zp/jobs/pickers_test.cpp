#include "driver/Story.h"
#include "mvc/Framework.h"
#include "platform/desktop/DeviceFiles.h"
#include "test_support/StandInWebEngine.h"
#include "zp/jobs/ZPJobEvent.h"

namespace velmora {
namespace {

// Tests the pickers, which are opened as a form does it.
class JobOptionPickers : public Story {
 protected:
  void SetUp() override { logIn(demo::RECRUITER); }

  // Welfare allows several choices and so has an event of its own. Each answer becomes one string,
  // with the id directly before the content and a space between options: 21 with 餐饮 and 2104 with
  // 店长 give "21餐饮 2104店长".
  void pick(const QString& type, const JobOptions& current = {}) {
    const auto& event = type == JobOptionType::WELFARE ? ZPJobEvent::GET_PUBLISH_MULTIPLE_LIST_DATA
                                                       : ZPJobEvent::SHOW_PUBLISH_LIST_VIEW;
    Framework::getInstance().broadcast(event, ZPPublishItemSelectedVO{type, current}, [this](const JobOptions& chosen) {
      QStringList options;
      for (const auto& option : chosen) options += option.id + option.content;
      answers += options.join(' ');
    });
    wait(1);
  }
  // The tick and the label share a row as their parent, which proves that the tick belongs to this
  // option. Without a tick the && ends the check before get() looks for one.
  bool ticks(const QString& text) {
    const Target tick = icon("icon_right.png");
    return shows(tick) && get<Element>(tick).parent() == get<Label>(text).parent();
  }

  QStringList answers;
};

TEST_F(JobOptionPickers, EachListIsFetchedOnceAndAnswersTheTap) {
  const struct {
    const char *type, *command, *title, *id, *option;
  } lists[] = {{JobOptionType::SALARY, "hire.getsalarylevels", "薪资水平", "4", "3000-5000"},
               {JobOptionType::EDUCATION, "hire.postedulist", "学历要求", "6", "本科"},
               {JobOptionType::EXPERIENCE, "hire.postwordexperlist", "工作年限", "3", "1-2年"}};
  for (const auto& list : lists) {
    // No list holds the id 999, so no row may be ticked. The second opening passes the option just
    // chosen, which must be ticked.
    pick(list.type, {{"999", "别的"}});
    see(list.title);
    EXPECT_FALSE(shows(icon("icon_right.png")));
    tap(list.option);
    pick(list.type, {{list.id, list.option}});
    EXPECT_TRUE(ticks(list.option));
    back();
    // Leaving with back() adds no answer, so the tap's answer stands alone. The exchange also
    // empties the list for the next turn of the loop.
    EXPECT_EQ(std::exchange(answers, {}), QStringList(QString(list.id) + list.option));
    EXPECT_EQ(server[list.command].count(), 1);
  }
}

// An empty list counts as a failure just like a failed request, and neither is kept: the second
// pick and the retry both ask the server again.
TEST_F(JobOptionPickers, ABadListIsNotKept) {
  server["hire.getsalarylevels"].next().say(R"({"resultcode": 0, "result": []})");
  pick(JobOptionType::SALARY);
  see("薪资水平选项列表数据加载失败！");
  back();
  server["hire.getsalarylevels"].next().fail();
  pick(JobOptionType::SALARY);
  see("薪资水平选项列表数据加载失败！");
  server["hire.getsalarylevels"].next().say(R"({"result": [{"salid": 1, "salstring": "面议"}]})");
  tap("重试");
  see("面议");
}

TEST_F(JobOptionPickers, ACategoryCountsOnlyWithItsSubCategory) {
  // The reply for category 24 also holds an entry whose parent is 21. That one must be left out,
  // or 店长 would appear under 酒店.
  server["hire.getjobtype"].with("cid", "24").say(R"({"resultcode": 0, "result": [
      {"id": 2401, "jobtypecontent": "客房服务员", "parented": 24},
      {"id": 2104, "jobtypecontent": "店长", "parented": 21}]})");
  pick(JobOptionType::JOB_TYPE);
  tap("酒店");
  see("客房服务员");
  EXPECT_FALSE(shows("店长"));
  back();
  EXPECT_TRUE(answers.isEmpty());

  pick(JobOptionType::JOB_TYPE, {{"21", "餐饮"}, {"2102", "收银员"}});
  tap("餐饮");
  EXPECT_TRUE(ticks("收银员"));
  tap("店长");
  EXPECT_EQ(answers, QStringList("21餐饮 2104店长"));
  // The second opening adds no request for the categories themselves, only the one for the
  // sub-categories of 21.
  EXPECT_EQ(server["hire.getjobtype"].values("cid"), QStringList({"9224", "24", "21"}));
}

TEST_F(JobOptionPickers, EveryWayOutOfTheBenefitsAnswersInTheOrderOfTheTicks) {
  const JobOptions held{{"3", "包住"}, {"1", "五险一金"}};
  server["hire.getwelfare"].next().fail();
  pick(JobOptionType::WELFARE, held);
  see("福利保障选项列表数据加载失败！");
  tap("返回");
  pick(JobOptionType::WELFARE, held);
  // The held order is 3, 1. The first tap removes 包住, 饭补 goes to the end, and the last tap puts 包住
  // behind it, which gives 1, 9, 3.
  for (const char* tile : {"包住", "饭补", "包住"}) tap(tile);
  tap("完成");
  pick(JobOptionType::WELFARE, held);
  tap("五险一金");
  back();
  EXPECT_EQ(answers, QStringList({"3包住 1五险一金", "1五险一金 9饭补 3包住", "3包住"}));
}

class WorkAreaPicker : public Story {
 protected:
  inline static const ZPWorkAreaVo GUOMAO{"北京", 1, 1142, "朝阳", 1195, "国贸", 116.459, 39.9055, "建国路88号", "77"};

  // The callback may run more than once or not at all, so the tests check the size of answers as
  // well as its content.
  void open(const ZPWorkAreaVo& area, const std::optional<QString>& title = {}) {
    Framework::getInstance().broadcast(
        ZPJobEvent::SHOW_WORK_AREA_VIEW, area, [this](const ZPWorkAreaVo& chosen) { answers += chosen; }, title);
    wait(1);
  }
  static QString lastCommand() { return StandInWebEngine::newest->loaded.last().section('#', 1); }
  // Makes the map page load this address. The real page reports a result by loading an address that contains it.
  void goTo(const QString& address) {
    // A relative address is resolved against the map page, the first address loaded, and so stays
    // on its host. An absolute one replaces it and can name another host.
    StandInWebEngine::newest->load(QUrl(StandInWebEngine::newest->loaded.first()).resolved(address));
    wait(1);
  }
  // The default result "0" carries no coordinates, so the picker has to answer with the position
  // it already holds.
  void confirm(const QString& result = "0") {
    tap("确定");
    goTo("result.html#" + result);
  }
  // The folder is made first because opening a QFile does not create it. The file is closed when
  // it goes out of scope, so the position is on disk before the test logs in.
  static void standInShanghai() {
    QFile file(DeviceFiles::path("location.json"));
    ASSERT_TRUE(QDir().mkpath(QFileInfo(file).path()) && file.open(QIODevice::WriteOnly));
    file.write(R"({"latitude": 31.2304, "longitude": 121.4737})");
  }

  QList<ZPWorkAreaVo> answers;
};

TEST_F(WorkAreaPicker, ThePlaceIsThatOfThePickersWithTheMarkOfTheMap) {
  logIn(demo::RECRUITER);
  open({.cityName = "", .cityId = 0, .longitude = 0, .latitude = 0}, "公司地址");
  see("公司地址");
  EXPECT_EQ(lastCommand(), "setCenter&北京");
  tap("区域");
  EXPECT_FALSE(shows("不限"));
  server["hire.targetarea"].next().fail();
  tap("海淀");
  EXPECT_EQ(hint(), "服务器处理失败");
  // The result code reports success, but no entry can be read. This counts as a failure and is not
  // kept, so the next tap on 朝阳 asks again.
  server["hire.targetarea"].next().say(R"({"resultcode": 0, "result": [{"districtid": "?"}, 7]})");
  tap("朝阳");
  EXPECT_EQ(hint(), "服务器处理失败");
  tap("朝阳");
  tap("双井");
  see("朝阳-双井");
  EXPECT_EQ(lastCommand(), "setPos&116.4575&39.8965");
  type("地址", "广渠路28号");

  tap("返回");
  EXPECT_EQ(lastCommand(), "getPos");
  goTo("http://elsewhere.example/result.html#2&100&30");
  EXPECT_TRUE(answers.isEmpty()) << "only the map's host is believed";
  // The answer has the coordinates of the mark, 116.46 and 39.89, and not the 116.4575 and 39.8965
  // to which 双井 had moved the map. The extra field at the end does no harm.
  goTo("result.html#3&116.46&39.89&x");
  EXPECT_EQ(answers, QList<ZPWorkAreaVo>({{"北京", 1, 1142, "朝阳", 1196, "双井", 116.46, 39.89, "广渠路28号"}}));
  EXPECT_NE(screen(), "ZPWorkAreaView");
}

TEST_F(WorkAreaPicker, TheMarkCountsWhileAPictureOfTheMapIsLate) {
  logIn(demo::RECRUITER);
  StandInWebEngine::installSilent();
  open(GUOMAO);
  WebEngine::Client& page = *StandInWebEngine::newest->client;
  // The test calls the page's client itself. The command must go out as soon as the page is
  // readable, and the result must count from the change of address alone.
  page.pageReadable();
  EXPECT_EQ(lastCommand(), "setPos&116.459&39.9055");
  tap("确定");
  EXPECT_EQ(lastCommand(), "getPos");
  page.addressChanged(QUrl(StandInWebEngine::newest->loaded.first()).resolved(QUrl("result.html#2&116.46&39.89")));
  wait(1);
  ASSERT_EQ(answers.size(), 1);
  EXPECT_EQ(answers[0].longitude, 116.46);
}

TEST_F(WorkAreaPicker, NoAreaOfAnotherCityOrDistrictStays) {
  logIn(demo::RECRUITER);
  open(GUOMAO);
  server["hire.targetarea"].next().say(R"({"resultcode": 0, "result": []})");
  tap("区域");
  see("朝阳-国贸");
  tap("城市");
  tap("成都");
  EXPECT_EQ(lastCommand(), "setCenter&成都");
  confirm();
  // A new city drops district, area and position. The city's id 14 fills both lower ids, their
  // names stay empty, and the typed address is kept.
  EXPECT_EQ(answers.value(0), (ZPWorkAreaVo{"成都", 14, 14, "", 14, "", -1, -1, "建国路88号"}));

  server["hire.targetarea"].with("cid", "1143").say(R"({"result": [{"districtid": 0, "districtname": "不限"}]})");
  open(GUOMAO);
  tap("区域");
  tap("海淀");
  // A longitude of nan is no position, yet the answer must still have one. With 不限 as the sole
  // area, the district's own id and name stand in for the area.
  confirm("2&nan&39");
  ASSERT_EQ(answers.size(), 2);
  EXPECT_EQ(answers[1].commerialGroupId, 1143);
  EXPECT_EQ(answers[1].commerialGroupName, "海淀");
  EXPECT_TRUE(answers[1].hasPosition());
  open(answers[1]);
  see("海淀");
  EXPECT_FALSE(shows("海淀-海淀"));
}

TEST_F(WorkAreaPicker, AnAddressThatWasMadeUpForHimNamesNoOtherCity) {
  logIn(demo::RECRUITER);
  open(GUOMAO);
  // With the address empty, the picker fills in city and district itself. That text goes when the
  // city changes, whereas an address typed by the recruiter stays.
  type("建国路88号", "");
  tap("区域");
  tap("海淀");
  tap("中关村");
  see("北京海淀");
  tap("城市");
  tap("成都");
  EXPECT_FALSE(shows("北京海淀"));
  type("地址", "人民南路18号");
  tap("城市");
  tap("北京");
  see("人民南路18号");
}

TEST_F(WorkAreaPicker, APremiumJobStaysInItsCityWhereverTheDeviceIs) {
  standInShanghai();
  logIn(demo::RECRUITER);
  ZPWorkAreaVo premium = GUOMAO;
  premium.ispromotion = 1;
  open(premium);
  tap("城市");
  EXPECT_EQ(hint(), "精品职位无法修改城市！");
  tap("区域");
  see("海淀");
  // The device is in Shanghai and the job is bound to Beijing, so the current position may not be
  // offered as an area.
  EXPECT_FALSE(shows("当前位置"));
  back();
  back();
  EXPECT_TRUE(answers.isEmpty());

  open(GUOMAO);
  tap("区域");
  tap("浦东-陆家嘴");
  confirm();
  // The map reported no coordinates, so the position is that of the device file.
  EXPECT_EQ(answers.value(0),
            (ZPWorkAreaVo{"上海", 2, 1411, "浦东", 1571, "陆家嘴", 121.4737, 31.2304, "建国路88号", "77"}));
  EXPECT_EQ(server["hire.targetarea"].count(), 1);

  open(GUOMAO);
  tap("城市");
  tap("当前定位城市");
  EXPECT_EQ(lastCommand(), "setCenter&上海");
}

TEST_F(WorkAreaPicker, ASilentMapLeavesThePositionAsItWasAndTheBackKeyGivesUp) {
  logIn(demo::RECRUITER);
  open(GUOMAO);
  tap("确定");
  tap("返回");
  // The picker stops waiting for the map within this time and answers with the unchanged area.
  // After the back key the same wait shows that no late answer follows.
  wait(16);
  EXPECT_EQ(answers, QList({GUOMAO}));

  open(GUOMAO);
  tap("确定");
  back();
  wait(16);
  EXPECT_EQ(answers.size(), 1);
}

TEST_F(WorkAreaPicker, CitiesThatDoNotComeCanBeAskedForAgain) {
  logIn(demo::RECRUITER);
  open(GUOMAO);
  server["vip.get_displocal"].fail();
  tap("城市");
  see("城市信息获取失败!", 20);
  server["vip.get_displocal"].mend();
  back();
  tap("城市");
  see("成都");
}

}  // namespace
}  // namespace velmora
