// Tests the screens on which a new recruiter describes the shop that needs staff: its kind and its details.
#include "../company/CompanyStory.h"
#include "model/ZPUserInfo.h"
#include "platform/PlatformManager.h"
#include "platform/desktop/DeviceFiles.h"
#include "test_support/StandInWebEngine.h"
#include "zp/batch/shop/ShopChecks.h"

namespace velmora {
namespace {

class NewShop : public CompanyStory {
 protected:
  // Describes a recruiter without jobs and company, whom the app leads to the choice of a shop. It
  // does not log in, since this must be set before arrive() or a test does so.
  void SetUp() override {
    recruiter().recruiter["hasPost"] = 0;
    recruiter().recruiter["createqy"] = 0;
  }
  void arrive() {
    startLogin(demo::RECRUITER);
    arriveAt("ZPBatchJobShopView");
  }
  void moveTo(double latitude, double longitude) {
    QFile file(DeviceFiles::path("location.json"));
    // QFile creates a missing file but not its folder.
    QDir().mkpath(QFileInfo(file).path());
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(QJsonDocument({{"latitude", latitude}, {"longitude", longitude}}).toJson());
    // Closed before the app asks for the position, because the text may still be in the buffer
    // until then.
    file.close();
    PlatformManager::instance().locationManager().getNowLocation();
    wait(1);
  }
  void fillIn(const QString& name) {
    type("店铺名称", name);
    type("联系电话", "021-58881234");
  }
};

TEST_F(NewShop, IsSavedWhereTheDeviceIsAndLeadsToItsJobs) {
  arrive();
  tap("KTV");
  see("人在找工作");
  see("13800001002");  // the recruiter's own number
  tap("我要招人");
  // The app names one missing entry at a time: first the name, then, once that is filled in, the
  // place.
  EXPECT_EQ(hint(), "忘记填写店铺名称啦！");
  fillIn("金色年华");
  tap("我要招人");
  EXPECT_EQ(hint(), "忘记选择店面地址或商圈啦");
  readHints();
  tap("店面地址");
  arriveAt("ZPWorkAreaView");
  tap("返回");  // looking at the map chooses no place
  waitUntil([this] { return screen() == "ZPBatchShopInfoView"; }, 20);
  moveTo(31.23, 121.5);
  see("建国路");
  // The answer cannot be read, so the app does not know whether the shop was saved. It stays on
  // the screen, and a second tap sends the entries again.
  server["hire.setcominfo"].next().garble();
  tap("我要招人");
  EXPECT_EQ(hint(), "保存还没有收到回复，请先查看结果，再决定是否重试");
  readHints();
  tap("我要招人");
  arriveAt("ZPRecruitJobsView");
  QStringList sent;
  for (const char* key : {"typeid", "entname", "phone", "longitude", "latitude", "localid", "sqid"})
    sent << saved().value(key);
  EXPECT_EQ(sent.join(' '), "6 金色年华 021-58881234 121.5 31.23 1411 1571");
  // The kind that was saved with the shop also selects the ready-made jobs.
  EXPECT_EQ(server["hire.getcompanyjoblist"].last().value("type"), "6");
  EXPECT_EQ(reported("select_job_shop_click_6_1").size(), 1);
}

TEST_F(NewShop, ALookAtTheMapLeavesThePlaceWhereTheDeviceWasLocatedMeanwhile) {
  arrive();
  tap("KTV");
  tap("店面地址");
  arriveAt("ZPWorkAreaView");
  // The device is located while the map is open. Going back without a choice must not restore the
  // empty place from before.
  moveTo(31.23, 121.5);
  tap("返回");
  waitUntil([this] { return screen() == "ZPBatchShopInfoView"; }, 20);
  see("建国路");
}

TEST_F(NewShop, APositionWithoutAStreetLeavesTheAddress) {
  arrive();
  tap("KTV");
  moveTo(31.23, 121.5);
  see("建国路");
  // Fails only after the first address has arrived. The new position is then saved with the old
  // street, as the last line shows.
  server["/geocoder/v2/"].fail();
  moveTo(39.91, 116.4);
  see("建国路");
  fillIn("金色年华");
  tap("我要招人");
  EXPECT_EQ(saved().value("latitude") + ' ' + saved().value("longitude"), "39.91 116.4");
}

TEST_F(NewShop, ALateSuccessLeavesWhatHeHasTypedSince) {
  const auto saving = server["hire.setcominfo"];
  arrive();
  tap("KTV");
  fillIn("金色年华");
  moveTo(31.23, 121.5);
  saving.next().hold();
  tap("我要招人");
  see("保存还没有收到回复", 16);
  // Differs from the name that was sent. A success that came in time would lead on to the jobs;
  // this late one must neither leave the screen nor replace the text.
  type("店铺名称", "金色年代");
  saving.release();
  see("保存成功");
  wait(2);
  EXPECT_EQ(screen(), "ZPBatchShopInfoView");
  EXPECT_TRUE(shows("金色年代"));
}

TEST_F(NewShop, OfOneWhoIsNoMemberPublishesItsJobsAndIsHisCompanyFromThenOn) {
  startLogin(demo::NEW_RECRUITER);
  tap("餐馆");
  fillIn("阿娘面馆");
  moveTo(31.23, 121.5);
  tap("我要招人");
  // Publishes without a choice, with the jobs that the picker has selected itself.
  tap("发布职位");
  see("位求职者收到邀请");
  EXPECT_EQ(server["hire.batchpublishjob"].last().value("source"), "0");
  back();
  tap("设置");
  tap("账号:");
  arriveAt("ZPRecruitClientOptionView");
  back();
  tap("管理");
  tap("职位管理");
  tap("修改");
  see(saved().value("address"));
  EXPECT_FALSE(shows("五险一金")) << "he has chosen no benefits";
}

TEST_F(NewShop, FromTheSettingsAPickedPlaceOutlastsALaterFixAndTheProfileFollows) {
  const QString name = "上海浦江餐饮管理服务有限公司浦东第一分部";
  arrive();
  tap("跳过");
  tap("设置");
  tap("您尚未填写公司资料");
  moveTo(31.23, 121.5);
  // This text belongs to the guide, where it follows the choice of a kind. Here none was chosen,
  // so -1 is saved as the typeid below.
  EXPECT_FALSE(shows("人在找工作"));
  fillIn(name);
  tap("店面地址");
  pickArea("徐汇", "田林", "田林路200号底商");
  // The place was picked by hand, so this later position must not replace it.
  moveTo(39.91, 116.4);
  tap("确定");
  arriveAt("ZPRecruitClientOptionView");
  see("田林路200号底商");
  EXPECT_EQ(saved().value("typeid") + ' ' + saved().value("sqid") + ' ' + saved().value("entname"), "-1 1582 " + name);
  back();
  arriveAt("MainInterface");
  // The name has 20 characters, of which the main screen shows 14 and three dots. The user's data
  // keep it whole.
  see(name.left(14) + "...");
  EXPECT_EQ(Framework::getInstance().bean<ZPUserInfo>("zpUserInfo")->companyName(), name);
}

TEST_F(NewShop, TheGuideOutlastsARefusalToPublishAndComesOnce) {
  arrive();
  server["hire.canpublishjob"].next().refuse(-1, "今日发布已达上限");
  tap("发布其他职位");
  EXPECT_EQ(hint(), "今日发布已达上限");
  back();
  restart();
  arriveAt("MainInterface");
  // Gives the guide time to appear, which it must not do a second time.
  wait(2);
  EXPECT_EQ(screen(), "MainInterface");
}

TEST(ShopEntries, AreJudgedInOrder) {
  const QString length = "店名请填写2-50个字哦", signs = "店名只能填写汉字、字母及数字哦";
  // A name of 2 or 50 characters passes, one of 1 or 51 does not. "." breaks the rule on signs as
  // well, but the length is judged first. A line break gives the complaint about length, a space
  // the one about signs.
  const std::pair<QString, QString> names[] = {{"小店", ""},    {"a_1", ""},        {QString(50, 'a'), ""},
                                               {".", length},   {"小\n店", length}, {QString(51, 'a'), length},
                                               {"小 店", signs}};
  for (const auto& [name, complaint] : names) EXPECT_EQ(ShopChecks::ofName(name), complaint) << name.toStdString();

  for (const char* phone :
       {"17012345678", "(086)13812345678", "010-2345678-12", "58881234", "4001234567-1", "95013123456"})
    EXPECT_EQ(ShopChecks::ofPhone(phone), "") << phone;
  // Among these are a line break at the end, which a pattern closed by $ may let through, and a
  // full-width １, which Unicode counts as a digit.
  for (const char* phone : {"16012345678", "010-12345678", "+8613812345678", "13812345678\n", "１3812345678"})
    EXPECT_EQ(ShopChecks::ofPhone(phone), "电话格式不对啦。") << phone;

  const QString size = "店面地址请填写8-50个字哦";
  const std::pair<int, QString> addresses[] = {{0, "忘记填写店面地址啦！"}, {7, size}, {8, ""}, {50, ""}, {51, size}};
  for (const auto& [characters, complaint] : addresses) {
    ZPWorkAreaVo place{.commerialGroupId = 1571, .commerialGroupName = "陆家嘴", .address = QString(characters, 'a')};
    EXPECT_EQ(ShopChecks::ofPlace(place), complaint) << characters;
    // Without a business area the complaint is the same for all five lengths, even for an empty
    // address, so the area is judged first.
    place.commerialGroupId = 0;
    EXPECT_EQ(ShopChecks::ofPlace(place), "忘记选择店面地址或商圈啦");
  }
}

}  // namespace
}  // namespace velmora
