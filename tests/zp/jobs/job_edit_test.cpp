/*
 * Drives the form that changes an existing job through its screens, then compares what they show
 * with what the local server received. openList() leads to a list with a single job, "修改" opens
 * the form, and modified() gives access to the requests with which the form is saved. Several
 * tests script an answer there: hold() keeps it back until release(), and refuse() turns the
 * request down. Such a script has to be set before the tap that sends the request.
 */
#include "JobFormStory.h"

namespace velmora {
namespace {

using testing::IsSupersetOf;

class EditedJob : public JobFormStory {
 protected:
  // Opens the list of jobs with only one job, whose row is unfolded.
  void openList(bool isPremium = false) {
    jobs().resize(1);
    if (isPremium) jobs()[0].premiumUntil = localserver::World::now().addDays(7);
    openDesk();
    tap("职位管理");
  }
  // Saves a new name. The server has it then, but holds back the answer.
  void saveSlowly() {
    openList();
    tap("修改");
    type("职位名称：", "前厅服务员");
    modified().next().hold();
    tap("保存修改");
    see("修改还没有收到回复，请先查看结果，再决定是否重试", 16);
  }
  localserver::Route modified() { return server["hire.modifyjob"]; }
};

TEST_F(EditedJob, ShowsTheServersJobAndSendsItBackChanged) {
  openList();
  tap("修改");
  EXPECT_EQ(server["hire.getlastedinfo"].last().value("infoid"), QString::number(jobs()[0].id));
  EXPECT_THAT(texts(), IsSupersetOf({"服务员", "5000-8000/月", "3", "不限", "1-2年", "五险一金/包吃/包住", "赵建国"}));
  back();
  EXPECT_EQ(screen(), "ZPJobListView");

  tap("服务员");  // opens its menu again
  tap("修改");
  type("职位名称：", "前厅服务员");
  type("招聘人数：", "0");
  pick("学历要求：", {"高中"});
  // Picking a benefit that is chosen already takes it away. The job starts with 五险一金/包吃/包住, so
  // without 包吃 the request carries 1|3.
  pick("福利保障：", {"包吃", "完成"});
  tap("保存修改");
  EXPECT_EQ(hint(), "招聘人数只能填写1-999的阿拉伯数字或“若干”哦");
  type("招聘人数：", "12");
  tap("工作地点：");
  pick("城市", {"广州"});
  type("地址", "天河区天河路208号");
  confirmPlace();
  modified().next().refuse(-2, "审核中");
  tap("保存修改");
  EXPECT_EQ(hint(), "修改职位信息失败，请稍后重试");
  // After the refusal the input still counts as unsaved, so leaving asks first. Cancelling returns
  // to the same input, which the next save sends.
  tap("返回");
  EXPECT_EQ(alert(), "数据已发生改变，确认离开吗？");
  tap("取消");
  tap("保存修改");
  EXPECT_EQ(hint(), "职位信息修改成功！");
  wait(3);
  EXPECT_EQ(screen(), "ZPJobListView");

  // Experience, company and description were not touched in the form, yet they must go back with
  // the rest. The circleid is the city's own id 3, since no district was picked.
  const QMap<QString, QString> expected{
      {"infoid", QString::number(jobs()[0].id)},
      {"personnumber", "12"},
      {"eduid", "2"},
      {"experienceid", "3"},
      {"welfareid", "1|3"},
      {"circleid", "3"},
      {"companyname", "浦江餐饮管理有限公司"},
      {"jobcontent", "身体健康，做事踏实，持有健康证。\n每周休息一天，入职后带薪培训。"}};
  for (const QString& key : expected.keys()) EXPECT_EQ(modified().last().value(key), expected[key]);
  EXPECT_TRUE(shows("前厅服务员"));
}

TEST_F(EditedJob, ItsEndIsToldAsItWasHoweverLateAndWhereverHeIs) {
  saveSlowly();
  tap("保存修改");
  see("职位信息修改成功！");
  waitUntil([this] { return screen() == "ZPJobListView"; });
  // The first request is still held here, so the answer to the second one alone has closed the
  // form.
  EXPECT_EQ(modified().count(), 2);

  tap("前厅服务员");
  tap("修改");
  type("职位名称：", "领班");
  // Both settings apply to the same request: it is held first, and its refusal arrives with
  // release(), when the form is gone. That is why the message has to name the job.
  modified().next().hold();
  modified().next().refuse(-2, "审核中");
  tap("保存修改");
  back();
  tap("确定");
  waitUntil([this] { return screen() == "ZPJobListView"; });
  modified().release();
  see("“领班”修改失败");
}

TEST_F(EditedJob, WhatIsSavedIsNotLostByLeavingThoughHeHasTouchedTheForm) {
  saveSlowly();
  // A short drag touches the form without changing a value, so the late success must still count
  // for everything in it.
  drag("职位名称：", {0, -0.1});
  modified().release();
  see("职位信息修改成功！");
  readHints();
  back();
  EXPECT_EQ(alert(), "");
  EXPECT_EQ(screen(), "ZPJobListView");
}

TEST_F(EditedJob, ASecondTryKeepsWhatHeHasChangedElsewhereSinceTheFirst) {
  openList();
  tap("修改");
  pick("薪资水平：", {"8000-12000"});
  tap("保存修改");
  waitUntil([this] { return screen() == "ZPJobListView"; });
  const localserver::Call raised = modified().last();
  const QString name = texts().filter("服务员").first();
  tap(name);
  tap("修改");
  pick("薪资水平：", {"5000-8000"});
  tap("保存修改");
  waitUntil([this] { return screen() == "ZPJobListView"; });

  tap(texts().filter("服务员").first());
  tap("修改");
  type("联系姓名：", "赵经理");
  modified().next().hold();
  tap("保存修改");
  see("修改还没有收到回复", 16);
  type("联系姓名：", "钱经理");
  // Repeats the earlier request that raised the salary, as if someone had changed the job
  // elsewhere after this form was opened with 5000-8000.
  raised.again();
  tap("保存修改");
  modified().release();
  waitUntil([this] { return screen() == "ZPJobListView"; }, 20);
  EXPECT_EQ(modified().last().value("contact"), "钱经理");
  // The second try sends the newly typed contact, but the raised salary instead of the older one
  // that the form was opened with.
  EXPECT_EQ(modified().last().value("salaryid"), raised.value("salaryid"));
}

TEST_F(EditedJob, APremiumOneKeepsItsCategory) {
  openList(true);
  tap("修改");
  tap("职位类别：");
  EXPECT_EQ(hint(), "精品职位无法修改职位类别啦");
  EXPECT_EQ(screen(), "ZPJobPublishEditView");
}

TEST_F(EditedJob, AFormWhoseTemplateComesLateIsWhole) {
  openList();
  // The template comes later than the form is ready to wait. The notice of failure appears first
  // and must give way to the complete form.
  server["/template/"].late(20'000);
  tap("修改");
  see("模版加载失败，请返回重试", 20);
  see("保存修改", 10);
  EXPECT_FALSE(shows("模版加载失败，请返回重试"));
}

TEST_F(EditedJob, NoFormOpensWithoutTheJob) {
  openList();
  // A refusal with words of its own is shown in those words. An answer without a job and one that
  // is not JSON both get the general message.
  for (const auto& [page, words] : {std::pair(R"({"resultcode":-2,"resultmsg":"该职位已删除"})", "该职位已删除"),
                                    {R"({"resultcode":0})", "服务器处理失败"},
                                    {"<html>", "服务器处理失败"}}) {
    server["hire.getlastedinfo"].next().say(page);
    tap("修改");
    EXPECT_EQ(hint(), words);
    tap("服务员");  // unfolds the job's row again, to show its button "修改"
  }
}

}  // namespace
}  // namespace velmora
