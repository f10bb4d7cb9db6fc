/*
 * Plays a recruiter who publishes a job, and checks the screens, the requests that reached the
 * local server and the stored drafts against each other. NewJob supplies the recurring steps:
 * fillIn() enters the least input, leaveSaving() keeps it as a draft, published() scripts and
 * counts the requests, and drafts() reads the database. Much of the code is about an answer that
 * is late, missing or negative while the recruiter corrects, leaves or reopens the form. An answer
 * has to be scripted before the tap that sends its request, and release() then decides the moment
 * at which it arrives.
 */
#include "JobFormStory.h"
#include "contacts/ContactEvents.h"
#include "events/NotificationEvents.h"
#include "localserver/people/UserService.h"
#include "model/Friend.h"
#include "model/Settings.h"
#include "platform/PlatformManager.h"
#include "platform/desktop/DeviceFiles.h"
#include "runtime/Stage.h"
#include "sql/proxy/PublishProxy.h"
#include "test_support/FullDisk.h"
#include "zp/ZPEvents.h"
#include "zp/jobs/ZPJobEvent.h"

namespace velmora {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsSupersetOf;

class NewJob : public JobFormStory {
 protected:
  // Enters only what the form cannot find out by itself. Contact, benefits and place come from the
  // recruiter's last job, and the category is suggested by "hire.matchjob" once a name is typed.
  void fillIn(const QString& name = "服务员") {
    type("职位名称：", name);
    pick("薪资水平：", {"5000-8000"});
  }
  // Needs a form with unsaved input, because only then does the back key ask the question that has
  // the button "保存".
  void leaveSaving() {
    back();
    tap("保存");
  }
  // Puts the app into the background for a moment.
  void putAway() {
    stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
    stage().dispatchEvent(EventObject(Stage::ACTIVATE));
  }
  // Writes the position to the file that stands for the device's receiver and then has the
  // location manager read it, so the file must be closed first. For example, 39.91 and 116.40
  // become {"latitude":39.91,"longitude":116.4}. A failed ASSERT_TRUE leaves only this method, and
  // the calling test goes on.
  void deliverFix(double latitude, double longitude) {
    QFile place(DeviceFiles::path("location.json"));
    QDir().mkpath(QFileInfo(place).path());
    ASSERT_TRUE(place.open(QIODevice::WriteOnly));
    place.write(QString(R"({"latitude":%1,"longitude":%2})").arg(latitude).arg(longitude).toUtf8());
    place.close();
    PlatformManager::instance().locationManager().getNowLocation();
    wait(1);
  }
  // Reads the rows of demo::RECRUITER, whoever is logged in at the moment.
  std::vector<PublishRow> drafts() {
    return PublishProxy::getInstance().selectPublishMsgByUid(QString::number(demo::RECRUITER.uid));
  }
  localserver::Route published() { return server["hire.publishjob"]; }

  static constexpr char NO_ANSWER[] = "发布还没有收到回复，请先查看结果，再决定是否重试";
  // This question belongs to a request whose outcome is unknown, the next one to a job that is
  // known to be published. Both contain the default name of fillIn(), so they fit only tests that
  // publish under that name.
  static constexpr char PUBLISH_AGAIN[] = "“服务员”的发布没有收到回复，可能已经成功。确定仍要发布吗？";
  static constexpr char PUBLISH_ANOTHER[] = "“服务员”已发布，确定再发布一条吗？";
};

TEST_F(NewJob, ArrivesOnceAsItWasTypedAndIsWhatTheNextOneStartsFrom) {
  const QString company = "上海浦江本帮菜连锁餐饮管理服务股份有限司";
  recruiter().recruiter["companyname"] = company;
  openDesk();
  openForm();
  EXPECT_THAT(texts(), IsSupersetOf({"五险一金/包吃/包住", "浦东新区陆家嘴环路958号3楼", "赵建国", "13800001002"}));
  // The form has no field for a company that is known already, but the request must still carry
  // its name.
  EXPECT_FALSE(shows("公司名称："));
  fillIn("C++开发工程师");
  EXPECT_THAT(texts(), IsSupersetOf({"5000-8000/月", "软件工程师"}));
  // The address and the description contain characters with a meaning in encoded requests.
  // Unescaped, "1+1" would arrive as "1 1", and the address would end at its "&".
  choosePlace({"徐汇", "田林"}, "桂平路A&B座=3#楼");
  type("职位简介：", "提成5%\n1+1");
  published().hold();
  tap("立即发布");
  // Touches the lower edge of the screen while the first request is still held. The count of 1
  // below proves that this does not send the job again.
  touch({360, stage().height() - 60});
  published().release();
  see("恭喜，职位发布成功！");

  ASSERT_EQ(published().count(), 1);
  const QMap<QString, QString> expected{{"jobname", "C++开发工程师"},
                                        {"address", "桂平路A&B座=3#楼"},
                                        {"circleid", "1582"},
                                        {"salaryid", "5"},
                                        {"jobcontent", "提成5%\n1+1"},
                                        {"companyname", company},
                                        {"contact", "赵建国"},
                                        {"phone", "13800001002"},
                                        {"jobtypeid", "3301"},
                                        {"welfareid", "1|2|3"},
                                        {"personnumber", "若干"},
                                        {"eduid", "1"},
                                        {"source", "6"},
                                        {"PostSourceID", "20"}};
  // values() has one entry for each request, so a single expected element checks the value and the
  // number of requests at once.
  for (const QString& key : expected.keys()) EXPECT_THAT(published().values(key), ElementsAre(expected[key]));
  EXPECT_TRUE(published().last().value("longitude").startsWith("121."));
  EXPECT_TRUE(published().last().value("latitude").startsWith("31."));
  EXPECT_EQ(jobs().first().title, "C++开发工程师");
  EXPECT_EQ(server["hire.matchjob"].last().value("cityid"), "2");

  back();
  openForm();
  // The new form shows the sample text of an empty name field, but the place of the job just
  // published.
  EXPECT_THAT(texts(), IsSupersetOf({"如：服务员", "桂平路A&B座=3#楼"}));
  fillIn();
  tap("立即发布");
  EXPECT_THAT(published().values("circleid"), ElementsAre("1582", "1582"));
  // The second form was filled from the job that the app had just sent, so the server was asked
  // for the last job only once.
  EXPECT_EQ(server["hire.getlastedinfo"].count(), 1);
  EXPECT_EQ(reported("zpjobpublish_publishbtn_click_1").size(), 2);
}

TEST_F(NewJob, ShowsInTheListThatItWasBegunFrom) {
  openDesk();
  tap("职位管理");
  openForm();
  fillIn("夜班保安");
  tap("立即发布");
  tap("管理职位");
  EXPECT_EQ(screen(), "ZPJobListView");
  see("夜班保安");
}

TEST_F(NewJob, IsThereAgainForWhoComesByAListThatANoticeLaidOverIt) {
  openDesk();
  openForm();
  fillIn("夜班保安");
  // The broadcast lays the job list over a form that holds input. "发布" must later return to that
  // form with its text instead of opening an empty one, and the form for changes, covered in the
  // same way, must still lie below it.
  Framework::getInstance().broadcast(ZPEvent::SHOW_JOB_LIST_VIEW);
  waitUntil([this] { return screen() == "ZPJobListView"; });
  tap(icon("modify.png"));
  wait(1);
  type("联系姓名：", "赵经理");
  Framework::getInstance().broadcast(ZPEvent::SHOW_JOB_LIST_VIEW);
  waitUntil([this] { return screen() == "ZPJobListView"; });
  tap("发布");
  waitUntil([this] { return screen() == "ZPJobPublishView"; });
  see("夜班保安");
  back();
  tap("不保存");
  back();
  see("赵经理");  // back on the form of the job that was being changed
}

TEST_F(NewJob, InAnotherCityNeedsADistrictOfThatCity) {
  // The ids run from the city to the business area: 2 is 上海, 1411 is 浦东 and 1571 is 陆家嘴. The
  // addressid 77 belongs to this address alone.
  server["hire.getlastedinfo"].say(R"({"resultcode": 0, "result": {
      "displocalids": "2,1411,1571", "displocalnames": "上海,浦东,陆家嘴", "longitude": "121.5", "latitude": "31.2",
      "address": "陆家嘴环路958号", "addressid": 77, "contactperson": "赵建国", "phone": "13800001002"}})");
  openDesk();
  openForm();
  fillIn();
  tap("工作地点：");
  pick("城市", {"广州"});
  // Only the city was changed. The old district does not lie in 广州, so it must not be sent with
  // it, and publishing stops with a hint until a district is chosen.
  confirmPlace();
  tap("立即发布");
  EXPECT_EQ(hint(), "忘记选择工作地点或商圈啦");
  choosePlace({"天河", "员村"}, "天河区员村四横路12号");
  tap("立即发布");
  EXPECT_THAT(published().values("circleid"), ElementsAre("1702"));
  EXPECT_EQ(published().last().value("addressid"), "") << "that is another address";
}

TEST_F(NewJob, InACityWithoutDistrictsIsSomewhereInThatCityAndCanBeEdited) {
  // The only district has the city's own id, 3, and the name "不限". The job is therefore published
  // with circleid 3 and without a choice of district.
  server["hire.targetarea"]
      .with("cid", "3")
      .say(R"({"resultcode": 0, "result": [{"districtid": 3, "districtname": "不限"}]})");
  openDesk();
  openForm();
  fillIn("夜班保安");
  tap("工作地点：");
  pick("城市", {"广州"});
  tap("区域");
  EXPECT_FALSE(shows("请选择"));
  type("地址", "天河路208号底商");
  confirmPlace();
  tap("立即发布");
  see("恭喜，职位发布成功！");
  EXPECT_THAT(published().values("circleid"), ElementsAre("3"));

  tap("管理职位");
  tap("修改");
  tap("工作地点：");
  // Confirms the place untouched: a job that has only a city must pass as complete when it is
  // edited, too.
  confirmPlace();
  tap("保存修改");
  EXPECT_EQ(hint(), "职位信息修改成功！");
  EXPECT_EQ(server["hire.modifyjob"].last().value("circleid"), "3");
}

TEST_F(NewJob, KeepsTheCompanyOfTheLastOneAndTheIdOfItsAddressWhileItIsThere) {
  // Here the ids have two levels, the city 2 and the district 1571 without a business area. The
  // last id is the one that is sent as circleid.
  server["hire.getlastedinfo"].say(R"({"resultcode": 0, "result": {
      "displocalids": "2,1571", "displocalnames": "上海,陆家嘴", "longitude": "121.5", "latitude": "31.2",
      "address": "陆家嘴环路958号", "addressid": 77, "companyname": "浦江餐饮陆家嘴分店", "contactperson": "赵建国",
      "phone": "13800001002"}})");
  openDesk();
  openForm();
  fillIn();
  tap("立即发布");
  see("恭喜，职位发布成功！");
  back();
  openForm();
  fillIn("夜班保安");
  choosePlace({"徐汇", "田林"}, "徐汇区桂平路391号");
  tap("立即发布");
  EXPECT_THAT(published().values("companyname"), testing::Each(QString("浦江餐饮陆家嘴分店")));
  // The first job keeps the address of the last one and so its id 77. The second has an address
  // chosen by hand, to which that id does not belong.
  EXPECT_THAT(published().values("addressid"), ElementsAre("77", ""));
  EXPECT_THAT(published().values("circleid"), ElementsAre("1571", "1582")) << "a district may have no business areas";
}

TEST_F(NewJob, StaysInTheCityOfALastOneWithoutAPosition) {
  // The answer has an address but no longitude or latitude. Such a place does not suffice for
  // publishing, yet its city remains the starting point for choosing another.
  server["hire.getlastedinfo"].say(R"({"resultcode": 0, "result": {"displocalids": "2,1411,1571",
      "displocalnames": "上海,浦东,陆家嘴", "address": "浦东新区陆家嘴环路958号"}})");
  openDesk();
  openForm();
  fillIn();
  tap("立即发布");
  EXPECT_EQ(hint(), "忘记选择工作地点或商圈啦");
  tap("工作地点：");
  EXPECT_TRUE(shows("上海"));
}

TEST_F(NewJob, FollowsTheDeviceUntilAPlaceIsChosen) {
  jobs().clear();
  openDesk();
  server["hire.getlastedinfo"].next().fail();
  openForm();
  back();
  openForm();                    // requests the recruiter's newest job again, since the first request has failed
  EXPECT_TRUE(shows("赵建国"));  // the contact's name is that of the recruiter's profile
  deliverFix(31.23, 121.47);
  see("建国路");
  back();
  EXPECT_EQ(popUp(), QStringList());  // no question, since the recruiter has changed nothing

  openForm();
  fillIn();
  choosePlace({"徐汇", "田林"}, "徐汇区桂平路391号");
  // This second position lies in another city. It must not replace the place that was chosen by
  // hand just before.
  deliverFix(39.91, 116.40);
  tap("立即发布");
  EXPECT_EQ(published().last().value("address"), "徐汇区桂平路391号");
  EXPECT_EQ(published().last().value("circleid"), "1582");
}

TEST_F(NewJob, KeepsThePlaceThatIsChosenBeforeTheLastJobIsThere) {
  jobs().clear();
  openDesk();
  server["hire.getlastedinfo"].next(2).hold();
  openForm();
  back();  // closes the busy cover
  choosePlace({"朝阳", "国贸"}, "朝阳区建国路93号");
  // Both sources of a place arrive after the choice, first the last job and then the device's
  // position. Neither may overwrite what the recruiter has chosen.
  server["hire.getlastedinfo"].release();
  deliverFix(31.23, 121.47);
  fillIn();
  tap("立即发布");
  EXPECT_EQ(published().last().value("address"), "朝阳区建国路93号");
  EXPECT_EQ(published().last().value("circleid"), "1195");
}

TEST_F(NewJob, ADraftOutlivesARestartAndEndsWithItsPublication) {
  beNew();
  openDesk();
  openForm();
  fillIn("收银员");
  pick("福利保障：", {"包住", "话补", "完成"});
  // The address imitates separators and a phone field. It must come back from the stored draft as
  // plain text and must not change the phone number.
  choosePlace({"朝阳", "双井"}, "广渠路a=b{;}phone=1号");
  type("职位简介：", "早晚两班\n");
  type("公司名称：", "好味道面馆");
  // One difference is allowed after the restart: the semicolon in "{;}" returns as its full-width
  // form.
  const QStringList typed = texts().replaceInStrings("{;}", "{；}");
  back();
  EXPECT_THAT(popUp(), ElementsAre("是否保存为草稿？", "保存", "不保存"));
  tap("保存");

  restart();
  tap("管理");
  openForm();
  EXPECT_EQ(texts(), typed);
  type("联系姓名：", "赵经理");
  leaveSaving();
  // The reopened draft was changed and saved again. One row means that it replaced the earlier
  // one.
  ASSERT_EQ(drafts().size(), 1u);
  EXPECT_EQ(drafts()[0].msgId, "zppublish_1");
  EXPECT_EQ(drafts()[0].type, 999);
  EXPECT_EQ(drafts()[0].cateName, "好味道面馆");

  openForm();
  tap("立即发布");
  EXPECT_EQ(published().last().value("circleid"), "1196");
  // The position chosen before the restart must come through the draft, since nobody chooses the
  // place again.
  EXPECT_EQ(published().last().value("longitude"), "116.4575");
  EXPECT_EQ(published().last().value("companyname"), "好味道面馆");
  EXPECT_TRUE(drafts().empty());
  back();
  openForm();
  EXPECT_TRUE(shows("赵经理"));
  EXPECT_FALSE(shows("公司名称："));
}

TEST_F(NewJob, ThatIsTakenLateLeavesTheListAsHeHasSetIt) {
  openDesk();
  tap("职位管理");
  openForm();
  fillIn();
  published().next().hold();
  tap("立即发布");
  see(NO_ANSWER, 16);
  readHints();
  back();
  tap("不保存");
  tap("职位状态");
  // The menu of the filter is open when the late success arrives. The news must not close or reset
  // it, so "未显示" can still be tapped and reaches the server as jobstate 0.
  published().release();
  see("“服务员”发布成功");
  tap("未显示");
  EXPECT_EQ(server["hire.getjoblist"].last().value("jobstate"), "0");
}

TEST_F(NewJob, ADraftBelongsToItsRecruiter) {
  server.get<localserver::People>().find(demo::OTHER.uid)->recruiter = {{"contact", "钱小芳"}, {"createqy", 1}};
  openDesk();
  openForm();
  fillIn("面点师傅");
  leaveSaving();

  logIn(demo::OTHER.as(demo::RECRUITER.trade));
  tap("收下了");
  openForm();
  EXPECT_TRUE(shows("钱小芳"));
  EXPECT_FALSE(shows("面点师傅"));
  back();
  openDesk();
  openForm();
  EXPECT_TRUE(shows("面点师傅"));
  // Each recruiter's last job was requested once. Opening the stored draft at the end caused no
  // further request.
  EXPECT_THAT(server["hire.getlastedinfo"].values("uid"), ElementsAre(demo::RECRUITER.uid, demo::OTHER.uid));
}

TEST_F(NewJob, ADraftThatCannotBeStoredLastsForTheLogin) {
  openDesk();
  openForm();
  fillIn("面点师傅");
  {
    // The disk is full only within this block. The form is opened again afterwards, but nothing
    // was written, so its text can come only from memory.
    const FullDisk full;
    leaveSaving();
  }
  EXPECT_EQ(hint(), "草稿未能存入手机，退出登录后将丢失");
  log.errors.clear();
  openForm();
  EXPECT_TRUE(shows("面点师傅"));
}

TEST_F(NewJob, ItsDraftGoesOnceThereIsRoomAfterAFullDisk) {
  openDesk();
  openForm();
  fillIn();
  leaveSaving();
  openForm();
  published().next().hold();
  tap("立即发布");
  {
    const FullDisk full;
    // The job is taken while the database cannot be changed, so its draft cannot be deleted at
    // this moment.
    published().release();
    see("恭喜，职位发布成功！");
  }
  log.errors.clear();
  // Nothing in the test prompts the deletion, so the app has to repeat it by itself once there is
  // room.
  waitUntil([this] { return drafts().empty(); }, 15);
}

TEST_F(NewJob, OnlyATemplateThatBuildsIsKeptAndThatIsFetchedOnce) {
  const QString copy = Settings::instance().dataPath() + "/velmora/mobile/templet/version_1.0.0/Templet_10.xml";
  const auto templet = server["/template/"];
  openDesk();
  const int before = templet.count();
  // Wraps the given content in a component that the app knows, so that a failure is due to the
  // inner part alone.
  const auto labelWith = [](const QByteArray& inside) -> QByteArray {
    return R"(<templet><item type="com.velmora.mobile.buss.zp.publish.components.PLabel">)" + inside +
           "</item></templet>";
  };
  const QByteArrayList pages{"<html><item/></html>",
                             "<templet/>",
                             R"(<templet><item type="Nobody"/></templet>)",
                             labelWith(R"(<pro key="style" value="Nobody"/>)"),
                             labelWith(R"(<item type="views.imcomponents.IMSpacer"/>)"),
                             ""};
  for (const QByteArray& page : pages) {
    // The empty page in the list stands for a request that fails altogether. The others arrive but
    // cannot be built into a form.
    page.isEmpty() ? templet.next().fail() : templet.next().say(page);
    openForm();
    see("模版加载失败，请返回重试");
    EXPECT_FALSE(shows("立即发布"));
    EXPECT_FALSE(QFile::exists(copy));
    tap(icon("back.png"));
  }
  openForm();
  const QStringList fields = texts();
  EXPECT_THAT(fields, Contains("职位名称："));
  back();
  openForm();
  EXPECT_EQ(texts(), fields);
  // Six unusable pages cost one request each and the good one costs the seventh. The last opening
  // takes the stored copy and adds none.
  EXPECT_EQ(templet.count() - before, pages.size() + 1);
  EXPECT_TRUE(QFile::exists(copy));
}

TEST_F(NewJob, KeepsWhatWasTypedWhateverTheServerDoes) {
  server["hire.getlastedinfo"].next().hold();
  server["hire.matchjob"].next().hold();
  openDesk();
  openForm();
  back();  // closes the busy cover
  type("联系姓名：", "赵经理");
  server["hire.getlastedinfo"].release();
  // The answer fills in all fields but the one that the recruiter has typed into.
  EXPECT_THAT(texts(), IsSupersetOf({"赵经理", "13800001002", "五险一金/包吃/包住"}));
  type("职位名称：", "服务员");
  pick("职位类别：", {"酒店", "酒店前台"});
  // The suggestion arrives after a category was picked by hand, and must not replace "酒店前台".
  server["hire.matchjob"].release();
  pick("薪资水平：", {"面议"});
  choosePlace({"徐汇", "田林"}, "徐汇区桂平路391号");
  type("联系电话：", "010-87654321");
  const QStringList typed{"赵经理", "服务员", "酒店前台", "面议"};

  published().next().refuse(-2, "今日发布已达上限");
  tap("立即发布");
  EXPECT_EQ(hint(), "职位发布失败！今日发布已达上限");
  // The refusal before had a known outcome, so this tap sends the job at once. A silent server
  // leaves the outcome open, which is why the try after it has to be confirmed.
  published().next().silent();
  tap("立即发布");
  see(NO_ANSWER, 20);
  EXPECT_THAT(texts(), IsSupersetOf(typed));

  // Once the job is published, the back key must not ask whether to save it, even while the app still looks for job
  // seekers.
  wait(110);
  server["hire.getjobseekerlist"].hold();
  tap("立即发布");
  tap("确定");
  back();
  EXPECT_EQ(screen(), "ZPJobPublishView") << "the first takes the cover away";
  back();
  EXPECT_EQ(hint(), "职位发布成功");
  EXPECT_NE(screen(), "ZPJobPublishView");
  EXPECT_EQ(jobs().first().title, "服务员");
}

TEST_F(NewJob, IsCheckedAtOnceAndTakesNoSuggestedCategoryAfterwards) {
  openDesk();
  openForm();
  pick("薪资水平：", {"5000-8000"});
  server["hire.matchjob"].next().hold();
  type("职位名称：", "服务员");
  tap("立即发布");
  EXPECT_EQ(hint(), "忘记选择职位类别啦");
  const QStringList fields = texts();
  // The suggestion is still on its way when the form reports the missing category. Arriving later,
  // it must leave the fields as they were when he read the hint.
  server["hire.matchjob"].release();
  wait(1);
  EXPECT_EQ(texts(), fields);
}

TEST_F(NewJob, ThatIsTakenLateIsNotSentAgainAndLeavesWhatHeHasCorrectedSince) {
  openDesk();
  openForm();
  fillIn();
  published().next().hold();
  tap("立即发布");
  see(NO_ANSWER, 16);
  // The correction does not make it a different job: the first version may have been taken, so the
  // app still asks before sending.
  pick("薪资水平：", {"8000-12000"});
  tap("立即发布");
  EXPECT_EQ(question(), PUBLISH_AGAIN);
  tap("取消");
  EXPECT_EQ(published().count(), 1);
  leaveSaving();
  published().release();
  // The first version is published now, but the draft has another salary and must therefore stay.
  see("“服务员”发布成功");
  wait(READING);

  openForm();
  see("8000-12000/月");
  tap("立即发布");
  EXPECT_EQ(alert(), PUBLISH_ANOTHER);
  tap("确定");
  see("恭喜，职位发布成功！");
  // 5 is the salary of the version that was taken late, 6 the corrected one that was confirmed as
  // a further job.
  EXPECT_THAT(published().values("salaryid"), ElementsAre("5", "6"));
  EXPECT_TRUE(drafts().empty());
}

TEST_F(NewJob, ThatIsTakenWhileItsDraftIsOpenAgainIsNotPublishedTwice) {
  openDesk();
  openForm();
  fillIn();
  published().next().hold();
  tap("立即发布");
  see(NO_ANSWER, 16);
  pick("薪资水平：", {"8000-12000"});
  // The salary is back at its first value, so the saved draft equals the job that is still on its
  // way.
  pick("薪资水平：", {"5000-8000"});
  leaveSaving();
  openForm();
  tap("立即发布");
  EXPECT_EQ(question(), PUBLISH_AGAIN);
  // The answer arrives while the question is open. From then on the outcome is known, and the next
  // tap has to ask about a second publication instead.
  published().release();
  see("“服务员”发布成功");
  tap("取消");
  tap("立即发布");
  EXPECT_EQ(alert(), PUBLISH_ANOTHER);
  EXPECT_EQ(published().count(), 1);
}

TEST_F(NewJob, OfAnotherShopTellsNothingOfOneWithoutAnAnswer) {
  const auto publishAt = [this](const char* address) {
    openForm();
    type("职位名称：", "服务员");
    pick("薪资水平：", {"5000-8000"});
    choosePlace({"徐汇", "田林"}, address);
    tap("立即发布");
  };
  openDesk();
  published().next().fail();
  publishAt("徐汇区桂平路391号");
  see(NO_ANSWER);
  back();
  tap("不保存");
  // The same job at another address counts as a different one, so it is sent without a question
  // about the first.
  publishAt("徐汇区田林路200号");
  see("恭喜，职位发布成功！");
  back();

  publishAt("徐汇区桂平路391号");
  EXPECT_EQ(question(), PUBLISH_AGAIN);
  tap("确定");
  see("恭喜，职位发布成功！");
  // The three requests are the failed one, the one for the other address and the confirmed
  // repetition.
  EXPECT_EQ(published().count(), 3);
}

TEST_F(NewJob, ThatIsTakenBelowAnotherScreenDoesNotComeBackAsADraft) {
  openDesk();
  openForm();
  fillIn();
  published().next().hold();
  tap("立即发布");
  // The click on a push message lays the job list over the form, so the answer arrives while the
  // form is covered.
  Framework::getInstance().broadcast(IMEvent::MIPUSH_CLICK, QString("mipush"), QString("zp_job"));
  see("职位管理");
  rest();
  published().release();
  see("“服务员”发布成功");
  back();  // leaves the list for the main screen, since no form with unsaved input is left between them
  // Has no effect, since the main screen is open already.
  back();
  EXPECT_EQ(screen(), "MainInterface");
  EXPECT_TRUE(drafts().empty());
}

TEST_F(NewJob, ThatWasOnItsWayAtTheLogOutIsNotPublishedAgainUnasked) {
  openDesk();
  openForm();
  fillIn();
  published().next().hold();
  tap("立即发布");
  // Opens the desk in a new login while the request is still held. Both the text and the knowledge
  // that it was sent must outlast the change, or the job could be published twice without a
  // question.
  openDesk();
  openForm();
  EXPECT_TRUE(shows("服务员"));
  tap("立即发布");
  EXPECT_EQ(question(), PUBLISH_AGAIN);
  tap("取消");
  EXPECT_EQ(published().count(), 1);
}

TEST_F(NewJob, WhoLeavesEarlyIsToldTheOutcomeAndKeepsTheDraftThatHeWanted) {
  openDesk();
  for (const char* wish : {"不保存", "保存"}) {
    openForm();
    fillIn();
    // One request gets both settings: it is held until the form has been left, and only then
    // refused.
    published().next().refuse(-2, "今日发布已达上限");
    published().next().hold();
    tap("立即发布");
    back();
    tap(wish);
    published().release();
    see("“服务员”职位发布失败！今日发布已达上限");
    back();  // has no effect on the main screen
  }
  openForm();
  // The second round ended with "保存", so the refused job is still there as a draft.
  EXPECT_TRUE(shows("5000-8000/月"));
  published().next().hold();
  tap("立即发布");
  back();
  openForm();
  type("职位名称：", "面点师傅");
  leaveSaving();
  // The success belongs to "服务员". The draft meanwhile has another name and must not be removed
  // with it.
  published().release();
  see("“服务员”发布成功");
  back();
  openForm();
  EXPECT_TRUE(shows("面点师傅"));
}

TEST_F(NewJob, ThatIsTakenWhileHeIsAskedIsNoDraft) {
  openDesk();
  openForm();
  fillIn();
  published().next().hold();
  // Holding the search for job seekers keeps the app from going on to the success screen, so the
  // question about the draft can still be answered after the job was taken.
  server["hire.getjobseekerlist"].hold();
  tap("立即发布");
  back();
  published().release();
  wait(1);
  tap("保存");
  EXPECT_TRUE(drafts().empty());
}

TEST_F(NewJob, ThatWasRefusedGoesWithWhatHeHasCorrectedWhenHeThrowsThatAway) {
  openDesk();
  openForm();
  fillIn();
  published().next().refuse(-2, "今日发布已达上限");
  tap("立即发布");
  readHints();
  pick("薪资水平：", {"8000-12000"});
  back();
  // Throwing the input away covers both the corrected salary and the version that was refused.
  // Neither may return in the next form.
  tap("不保存");
  EXPECT_TRUE(drafts().empty());
  openForm();
  EXPECT_TRUE(shows("如：服务员"));
}

TEST_F(NewJob, ACorrectionThatHeThrowsAwayDoesNotComeBackWhileTheFirstVersionIsOnItsWay) {
  openDesk();
  for (const bool isTaken : {false, true}) {
    openForm();
    // The first round ends with "服务员" being published. A second job of that name would raise the
    // question about publishing another one, so this round takes a different name.
    fillIn(isTaken ? "夜班保安" : "服务员");
    published().next().hold();
    tap("立即发布");
    see(NO_ANSWER, 16);
    pick("薪资水平：", {"8000-12000"});
    tap("立即发布");
    tap("取消");
    // Undo the correction: this is the salary with which the first version was sent.
    pick("薪资水平：", {"5000-8000"});
    // The app goes into the background while the form again equals the version that was sent.
    // Whatever it keeps at that moment must not turn up later as a draft.
    putAway();
    if (isTaken) published().release();
    readHints();
    back();
    // A job that was taken leaves nothing to save, so the question comes only in the round where
    // the answer is still held.
    if (!isTaken) tap("不保存");
    EXPECT_EQ(alert(), "");
    openForm();
    EXPECT_TRUE(shows("如：服务员"));
    back();
    if (!isTaken) published().release();
    wait(1);
    EXPECT_TRUE(drafts().empty());
    readHints();
  }
}

TEST_F(NewJob, ItsInvitationsWaitBelowAChat) {
  QJsonArray seekers;
  // Counts up from one seeker's uid until the array has four entries, so each has a uid of its own
  // although the names are equal.
  for (quint64 uid = localserver::ids::SEEKERS[200]; seekers.size() < 4; ++uid)
    seekers.append(QJsonObject{{"uid", QString::number(uid)}, {"name", "王芳"}, {"ispush", "false"}});
  server.get<localserver::HireService>().onCommand("getjobseekerlist", [=](auto&, auto&) { return seekers; });
  openDesk();
  const QString main = screen();
  openForm();
  fillIn();
  server["hire.getjobseekerlist"].next().hold();
  tap("立即发布");
  const auto customer = std::make_shared<Friend>();
  customer->uid = demo::LIN;
  Framework::getInstance().broadcast(IMEvent::SHOW_CHAT_VIEW, customer);
  wait(1);
  // The job seekers arrive while the chat is open. Their list must wait until the chat is closed
  // instead of covering it.
  server["hire.getjobseekerlist"].release();
  wait(2);
  EXPECT_EQ(screen(), "ChatView");

  tap("返回");
  waitUntil([this] { return screen() == "ZPFeedbackListView"; });
  EXPECT_THAT(server["hire.getjobseekerlist"].last().values.values(), Contains(QString::number(jobs().first().id)));
  EXPECT_EQ(server["hire.pushjobseekerlist"].count(), 1);
  back();
  EXPECT_EQ(screen(), main);
}

TEST_F(NewJob, ThatIsTakenFromHimBecomesHisDraftAndNobodyElses) {
  server.get<localserver::People>().find(demo::OTHER.uid)->recruiter = {{"contact", "钱小芳"}, {"createqy", 1}};
  openDesk();
  openForm();
  fillIn("洗碗工");
  back();
  tap("不保存");
  EXPECT_TRUE(drafts().empty());

  openForm();
  fillIn("面点师傅");
  Framework::getInstance().broadcast(IMEvent::MIPUSH_CLICK, QString("mipush"), QString("zp_job"));
  see("职位管理");
  rest();
  back();  // leads back to the form, since it holds a text; otherwise it would lead to the main screen
  EXPECT_EQ(screen(), "ZPJobPublishView");
  EXPECT_TRUE(shows("面点师傅"));

  type("职位名称：", "切配师傅");
  // The login is ended from the server's side, so nobody can be asked about the input. It has to
  // become a draft of the recruiter who typed it, which the next login with another account must
  // not see.
  server.get<localserver::UserService>().kickOut(demo::RECRUITER.uid);
  see("你已在其他地方登录");
  back();
  logIn(demo::OTHER.as(demo::RECRUITER.trade));
  tap("收下了");
  openForm();
  EXPECT_FALSE(shows("切配师傅"));
  back();
  openDesk();
  openForm();
  EXPECT_TRUE(shows("切配师傅"));
}

TEST_F(NewJob, TheServerSaysWhetherHeMayPublish) {
  const auto check = server["hire.canpublishjob"];
  logIn(demo::RECRUITER);
  tap("收下了");
  const QString main = screen();
  // The answers are a plain no with its reason, a refusal whose text is only a colon, and one
  // without an object. Only the first has words worth showing, so the others get general ones.
  const std::pair<const char*, const char*> refusals[] = {
      {R"({"resultcode":0,"result":{"canpublish":false},"resultmsg":"请先完成认证"})", "请先完成认证"},
      {R"({"resultcode":-2,"resultmsg":":"})", "服务器处理失败！"},
      {"null", "请求数据异常！请稍后重试。"}};
  for (const auto& [page, words] : refusals) {
    check.next().say(page);
    tap("发布");
    EXPECT_EQ(hint(), words);
    EXPECT_EQ(screen(), main);
  }
  // The value of canpublish decides here, although the result code is negative.
  check.next().say(R"({"resultcode":-1,"result":{"canpublish":true}})");
  check.next().hold();
  tap("发布");
  tap("发布");
  check.release();
  see("只需30秒，闪电发布职位！");
  // Three refusals and one permission make four. The second tap during the held check sent
  // nothing.
  EXPECT_EQ(check.count(), 4);
  EXPECT_EQ(check.last().values,
            localserver::HireService::Values(
                {{"uid", demo::RECRUITER.uid}, {"jobtypeid", "574"}, {"isvip", "1"}, {"check", "0"}}));
}

TEST_F(NewJob, ItsSuccessLeadsOnOrBackToWhereItBegan) {
  openDesk();
  const QString main = screen();
  const auto succeed = [this](int origin) {
    // Shows the success screen directly, because only the origin matters here: it determines where
    // the back key leads.
    Framework::getInstance().broadcast(ZPJobEvent::SHOW_JOBPUBLISH_SUCESS_VIEW, origin);
    see("恭喜，职位发布成功！");
  };
  tap("简历管理");
  succeed(PublishOrigin::DESK);
  back();
  EXPECT_EQ(screen(), "ZPJobseekerView");
  // With this origin the back key leads to the main screen, although the list of résumés was open
  // before.
  succeed(PublishOrigin::BATCH);
  back();
  EXPECT_EQ(screen(), main);
  succeed(PublishOrigin::DESK);
  tap("搜索简历");
  EXPECT_EQ(screen(), "ZPResumeSearchView");
  back();
  EXPECT_EQ(screen(), main);

  tap("职位管理");
  succeed(PublishOrigin::JOB_LIST);
  // The title changes on the server behind the success screen. Seeing it afterwards proves that
  // the list was loaded anew on the way back.
  jobs().first().title = "夜班保安";
  back();
  see("夜班保安");
  // Drop the complaints of `eye`, which checks reported successes: this test shows success screens without publishing.
  std::ignore = eye.takeFindings();
}

}  // namespace
}  // namespace velmora
