// Tests the company's profile and its pickers.
#include "CompanyStory.h"
#include "ui/component/CheckBox.h"

namespace velmora {
namespace {

using testing::ElementsAre;

// These helpers only drive the screen. What a save really sent is read from the test server's
// record of the calls, through `saved()` or `server[...]`, so a test can tell a wrong display from
// a wrong request.
class CompanyProfile : public CompanyStory {
 protected:
  // Each call logs in anew, so a test can call it a second time to begin another session of the
  // same recruiter.
  void openSettings() {
    logIn(demo::RECRUITER);
    tap("设置");
  }
  void openProfile() {
    tap("账号:");
    arriveAt("ZPRecruitClientOptionView");
  }
  void choose(const QString& row, const QString& choice) {
    tap(row);
    tap(choice);
  }
  void tick(const QString& trade) { tap(trade); }
  // Reads the hint away after comparing it, so that the next expectation cannot be met by the same
  // old text.
  void expectHint(const QString& text) {
    EXPECT_EQ(hint(), text);
    readHints();
  }
  // The pickers have a "保存" button too. Without the wait, the tap could hit the button of a picker
  // that is still closing.
  void save() {
    arriveAt("ZPRecruitClientOptionView");
    tap("保存");
  }
};

TEST_F(CompanyProfile, WhatHeChoosesBeforeALateAnswerStays) {
  openSettings();
  const auto profile = server["hire.getcompanyinfo"];
  profile.hold();
  openProfile();
  // The hint appears while the profile is still held back, so the choice below is certainly made
  // before the answer comes.
  waitUntil([this] { return !hint().isEmpty(); }, 20);
  choose("公司类型", "美容/美发");
  arriveAt("ZPRecruitClientOptionView");
  profile.release();
  // The late answer must still fill in the summary, which he has not touched, but must not
  // overwrite the type that he chose.
  see("浦江餐饮创立");
  EXPECT_TRUE(shows("美容/美发"));
}

TEST_F(CompanyProfile, WhatIsChosenIsSavedAndComesBack) {
  // The leading space, the plus, the ampersand, the percent sign, the line break, the hash and the
  // equals sign are all changed or misread if a form value is not encoded properly, so the saved
  // text must equal this one exactly.
  const QString summary = " 招C++ & 厨师\n提成10% #1 a=b";
  openSettings();
  openProfile();
  see("餐馆");
  choose("公司类型", "美容/美发");
  tap("所属行业");
  tick("美容/保健");
  // The profile starts with 餐饮业 and 生活服务. 美容/保健 is the third trade, so this fourth one is refused
  // and its box stays empty. Unticking 餐饮业 then leaves "生活服务,美容/保健", which is expected further
  // down.
  tick("酒店/旅游");
  expectHint("公司行业最多选择3项哦！");
  EXPECT_FALSE(get<CheckBox>(a<CheckBox>().near("酒店/旅游")).selected());
  tick("餐饮业");
  tap("保存");
  choose("公司性质", "股份制");
  choose("公司规模", "50-99人");
  choose("公司福利", "房补");
  // The first tap removes this benefit and the second adds it again, behind 房补. This is why it
  // comes last in the expected text, though it was the first in the loaded profile.
  tap("五险一金");
  tap("五险一金");
  tap("保存");
  see("包吃|包住|房补|五险一金");
  tap("公司地址");
  pickArea("徐汇", "田林", "田林路200号A&B座");
  tap("公司简介");
  type("浦江餐饮创立", summary);
  tap("确定");
  save();
  arriveAt("MainInterface");
  EXPECT_EQ(hint(), "");
  EXPECT_EQ(saved().value("summary"), summary);
  // The ids of the city, the district and the area must change together with the picked names; 浦东
  // with 陆家嘴 would give 1411 and 1571.
  EXPECT_EQ(saved().value("cityid") + ' ' + saved().value("localid") + ' ' + saved().value("sqid"), "2 1402 1582");

  openProfile();
  for (const char* text :
       {"美容/美发", "生活服务,美容/保健", "股份制", "50-99人", "包吃|包住|房补|五险一金", "田林路200号A&B座"})
    EXPECT_TRUE(shows(text)) << text;
  choose("公司类型", "其他");
  arriveAt("ZPRecruitClientOptionView");
  // The row does not show the word for this choice, so only the saved "other" proves that it was
  // accepted.
  EXPECT_FALSE(shows("其他"));
  save();
  EXPECT_EQ(saved().value("typeid"), "other");
  EXPECT_EQ(reported("save_company_info_success_true").size(), 2);
  // The second visit opens only the picker of the type, so these three pickers have been viewed
  // and saved once each, while the profile itself was saved twice.
  for (const QString picker : {"trade", "welfare", "summary"})
    for (const char* key : {"show_company_%1_view_true", "click_company_%1_view_save_button_true"})
      EXPECT_EQ(reported(QString(key).arg(picker)).size(), 1) << key << ' ' << picker.toStdString();
}

TEST_F(CompanyProfile, ALongNameIsCutOnlyWhereItIsShown) {
  // The name has 20 characters. Both screens show the first 14, up to 公司, and three dots, but
  // saving must not write this short form back.
  const QString name = "上海浦江餐饮管理服务有限公司浦东第一分部";
  recruiter().recruiter["companyname"] = name;
  openSettings();
  see(name.left(14) + "...");
  openProfile();
  see(name.left(14) + "...");
  save();
  EXPECT_EQ(recruiter().recruiter["companyname"].toString(), name);
}

TEST_F(CompanyProfile, AnAbandonedChoiceIsNotSent) {
  openSettings();
  openProfile();
  choose("公司性质", "国有");
  choose("公司规模", "1000人以上");
  see("1000人以上");
  back();
  openProfile();
  // Opening the picker and going back must not count as choosing a row either.
  tap("公司性质");
  arriveAt("ListPicker");
  back();
  see("私营");
  save();
  // The keys of a QMultiMap come sorted, and a key with two values comes twice. The exact list
  // therefore also proves that each field is sent once and that nothing is added for the abandoned
  // choices.
  EXPECT_THAT(saved().keys(), ElementsAre("address", "cityid", "entTrade", "identical", "latitude", "localid",
                                          "longitude", "sqid", "summary", "typeid", "uid", "welfareid"));
  // The picker was opened on both visits, but its rows were fetched only once.
  EXPECT_EQ(server["hire.getnob"].count(), 1);
}

TEST_F(CompanyProfile, AfterAFailedLoadOnlyWhatWasChosenIsChanged) {
  openSettings();
  // Only the next read is refused. The form stays empty, and each attempt to save names the next
  // gap: the trade, then the nature, then the address.
  server["hire.getcompanyinfo"].next().refuse(-1, "db error");
  openProfile();
  expectHint("服务异常，请稍后重试！");
  save();
  expectHint("所属行业不能为空！");
  tap("所属行业");
  tick("批发/零售");
  tap("保存");
  save();
  expectHint("公司性质不能为空！");
  server["hire.getnob"].next().garble();
  tap("公司性质");
  expectHint("网络不稳定，请稍后再试");
  choose("公司性质", "国有");
  save();
  expectHint("忘记选择公司地址或商圈啦");
  tap("公司地址");
  pickArea("朝阳", "国贸", "建国门外大街1号");
  save();
  EXPECT_EQ(saved().value("address"), "建国门外大街1号");
  openProfile();
  see("批发/零售");
  see("国有");
  // He never saw the summary and the benefits, so the save must leave them as the server had them
  // instead of clearing them.
  see("浦江餐饮创立");
  see("五险一金|包吃|包住");
  EXPECT_EQ(reported("companyinfo_regular_showk_station_1").size(), 1);
}

TEST_F(CompanyProfile, AStreetIsNotSavedWithTheDistrictThatHeHasChosenElsewhere) {
  openSettings();
  openProfile();
  save();
  openProfile();
  const localserver::Call asItWas = server["hire.setcominfo"].last();
  tap("公司地址");
  pickArea("徐汇", "田林", "田林路200号3楼A座");
  save();
  const localserver::Call moved = server["hire.setcominfo"].last();
  // Sending the two recorded saves again puts the company in 浦东 before the profile opens and in 徐汇
  // while it is open, as a change from another device would. The new street must then go out with
  // the ids of 浦东, which he saw, not those of 徐汇.
  asItWas.again();
  openProfile();
  moved.again();
  tap("公司地址");
  type("地址", "浦东新区陆家嘴环路1000号5楼");
  tap("确定");
  waitUntil([this] { return screen() != "ZPWorkAreaView"; }, 20);
  save();
  EXPECT_EQ(saved().value("address"), "浦东新区陆家嘴环路1000号5楼");
  EXPECT_EQ(saved().value("localid") + ' ' + saved().value("sqid"), "1411 1571");
}

TEST_F(CompanyProfile, ACityThatTheServerDoesNotKnowIsLeftOut) {
  openSettings();
  // This answer holds for every read, including the one just before the save. Its city is 0, which
  // must not be sent back as if it were an id.
  server["hire.getcompanyinfo"].say(
      R"({"resultcode":0,"result":{"industry":"餐饮业","industryid":"244","property":"私营","address":"陆家嘴环路958号",)"
      R"("cityid":0,"plocalid":1411,"localname":"浦东","sqid":1571,"sqname":"陆家嘴"}})");
  openProfile();
  save();
  EXPECT_EQ(saved().value("localid"), "1411");
  EXPECT_FALSE(saved().contains("cityid"));
}

TEST_F(CompanyProfile, TheWelfareReachesTheJobsOnceForEachTimeItIsChosen) {
  const auto switchOn = [this] {
    choose("公司福利", "同步到所有职位");
    EXPECT_EQ(alert(), "您确定将所有职位的福利保障替换为所选福利吗？");
    tap("确定");
    tap("保存");
  };
  openSettings();
  openProfile();
  switchOn();
  server["hire.setcominfo"].next().refuse(-2, "公司资料正在审核");
  save();
  expectHint("公司资料正在审核");
  back();

  openProfile();
  choose("公司福利", "同步到所有职位");
  tap("取消");
  tap("保存");
  save();
  openProfile();
  switchOn();
  server["hire.setcominfo"].next().fail();
  save();
  expectHint("保存还没有收到回复，请先查看结果，再决定是否重试");
  save();
  openProfile();
  save();
  // In order: the refused save, the one where he cancelled the question, the one without a reply,
  // its repetition, and a plain save. The repetition carries "1" again because the lost save may
  // never have arrived; after a success the order is used up.
  EXPECT_THAT(server["hire.setcominfo"].values("identical"), ElementsAre("1", "0", "1", "1", "0"));
  openProfile();
  tap("公司福利");
  // The box still shows the switch as on, although the last save sent "0".
  EXPECT_TRUE(get<CheckBox>("同步到所有职位").selected());
}

TEST_F(CompanyProfile, ARefusedSaveIsToldAlsoToOneWhoHasLeft) {
  const auto saving = server["hire.setcominfo"];
  openSettings();
  openProfile();
  // Both settings apply to the same next call: it is held first and answers with the refusal once
  // released.
  saving.next().hold();
  saving.next().refuse(-2, "公司资料正在审核");
  save();
  back();
  arriveAt("MainInterface");
  saving.release();
  EXPECT_EQ(hint(), "公司资料正在审核");
}

TEST_F(CompanyProfile, IsSavedAlsoForOneWhoHasLeftRightAfterTheTap) {
  openSettings();
  openProfile();
  server["hire.getcompanyinfo"].next().hold();  // the profile is read again before it is saved
  save();
  back();
  arriveAt("MainInterface");
  server["hire.getcompanyinfo"].release();
  see("保存成功");
  // Leaving must neither cancel the save nor cause a second one.
  EXPECT_EQ(server["hire.setcominfo"].count(), 1);
}

TEST_F(CompanyProfile, ASaveThatANewerOneReplacesBeforeItHasGoneOutIsNotLostWithoutAWord) {
  openSettings();
  openProfile();
  choose("公司性质", "国有");
  server["hire.getcompanyinfo"].next().hold();  // the profile is read again before it is saved
  save();
  back();
  arriveAt("MainInterface");
  openProfile();
  choose("公司规模", "50-99人");
  save();
  see("保存没有发出");
  arriveAt("MainInterface");
  server["hire.getcompanyinfo"].release();
  // Gives the replaced save time to go out after all; it would then be counted as a second call.
  wait(1);
  EXPECT_EQ(server["hire.setcominfo"].count(), 1);
}

TEST_F(CompanyProfile, ALateSuccessLeavesWhatHeHasWrittenSince) {
  const auto saving = server["hire.setcominfo"];
  const auto summarise = [this](const QString& shown, const QString& text) {
    tap("公司简介");
    type(shown, text);
    tap("确定");
    arriveAt("ZPRecruitClientOptionView");
  };
  openSettings();
  openProfile();
  saving.next().hold();
  save();
  see("保存还没有收到回复", 16);
  summarise("浦江餐饮创立", "本帮菜三十年");
  saving.release();
  see("保存成功");
  // A reload after the late success would need a moment to overwrite the new text, so checking at
  // once could miss it.
  wait(2);
  EXPECT_TRUE(shows("本帮菜三十年"));
}

TEST_F(CompanyProfile, TheWelfareSwitchReachesTheJobs) {
  // With one job left, there is only one "修改" to tap.
  jobs().resize(1);
  openSettings();
  openProfile();
  choose("公司福利", "房补");
  tap("同步到所有职位");
  tap("确定");
  tap("保存");
  save();
  tap("管理");
  tap("职位管理");
  tap("修改");
  see("五险一金/包吃/包住/房补");
}

TEST_F(CompanyProfile, AListIsHeldOnlyWithRowsToChooseAndOnlyForItsRecruiter) {
  const auto openNatures = [this] {
    tap("公司性质");
    arriveAt("ListPicker");
  };
  openSettings();
  openProfile();
  // No row has both a name and an id, so there is nothing to choose and the list is not kept. The
  // second opening asks again, and so does the one after the new login, which makes three calls.
  server["hire.getnob"].next().say(R"({"resultcode":0,"result":[{"name":"国有"},{"id":1477},null]})");
  openNatures();
  EXPECT_FALSE(shows("国有"));
  back();
  openNatures();
  see("国有");

  openSettings();
  openProfile();
  openNatures();
  EXPECT_EQ(server["hire.getnob"].count(), 3);
}

TEST_F(CompanyProfile, APickerWithoutItsListCannotClearTheChoice) {
  openSettings();
  openProfile();
  for (const auto& [row, command] :
       {std::pair("所属行业", "hire.getcompanyindustry"), {"公司福利", "hire.getwelfare"}}) {
    server[command].next().refuse();
    tap(row);
    see("请稍后");
    // Without the list, saving would send an empty choice, so the button is missing until a retry
    // succeeds.
    EXPECT_FALSE(shows("保存"));
    EXPECT_TRUE(log.lines.contains(QString(command).replace("hire", "ZPPublish")));
    tap("重试");
    wait(1);
    tap("保存");
  }
  save();
  EXPECT_EQ(saved().value("entTrade") + ' ' + saved().value("welfareid"), "244,247 1|2|3");
}

}  // namespace
}  // namespace velmora
