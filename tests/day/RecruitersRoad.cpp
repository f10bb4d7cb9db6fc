#include "Day.h"
#include "localserver/places/Places.h"
#include "localserver/zp/Jobs.h"
#include "localserver/zp/MessageStream.h"
#include "localserver/zp/ResumeSales.h"

namespace velmora {

void Day::publishJob(const QString& name) {
  tap("发布");
  tap("发布其他职位");
  type("职位名称：", name);
  tap("薪资水平：");
  tap("5000-8000");
  type("职位简介：", own("早晚两班轮换，每月休六天，入职即缴社保。"));
  tap("立即发布");
}

QString Day::receiveApplication(const Merchant& recruiter, const QString& job) {
  const QString name = server.get<localserver::MessageStream>().apply(recruiter.uid);
  EXPECT_NE(name, "");
  tap("消息");
  scrollTo(name);
  tap("管理");
  tap("简历管理");
  tap("职位");
  scrollTo(job);
  tap(job);
  see(name);
  backToTheTabs();
  return name;
}

void Day::recruitersRoad() {
  constexpr int BEIJING = 1;
  const localserver::Person& recruiter = person(demo::RECRUITER.uid);
  localserver::Resumes& resumes = server.get<localserver::Resumes>();
  tap("收下了");

  // The recruiter completes the company's profile.
  const QString summary = own("十二家直营门店，正在筹备第十三家");
  tap("设置");
  tap("账号:");
  tap("公司规模");
  tap("50-99人");
  tap("公司简介");
  type("浦江餐饮创立", summary);
  tap("确定");
  tap("保存");
  arriveAt("MainInterface");
  tap("账号:");
  see("50-99人");
  see(summary);
  back();

  // The recruiter publishes a job, and the app invites job seekers who fit it.
  const QString job = own("夜班收银员");
  tap("管理");
  tap("职位管理");
  publishJob(job);
  see("共4位求职者收到邀请！");
  backToTheTabs();
  tap("职位管理");
  see(job);
  back();

  const QString applicant = own(receiveApplication(demo::RECRUITER, job));
  const localserver::Resume& application = *resumes.filedBy(recruiter).first().resume;
  customersPhones += own(application.phone);

  // The recruiter downloads more résumés of cashiers in Beijing, until the points are used up, and then buys a package.
  tap("简历搜索");
  tap("收银员");
  const auto [given, bought] = server.get<localserver::ResumeSales>().pointsOf(recruiter);
  for (int points = given + bought; points > 0; --points) {
    scrollTo(icon("download_normal.png"));
    tap(icon("download_normal.png").nth(0));
    tap("下载简历");
    tap("关闭");
  }
  scrollTo(icon("download_normal.png"));
  tap(icon("download_normal.png").nth(0));
  tap("立即购买");
  EXPECT_EQ(payTheShortfall(demo::RECRUITER), 73.5);
  tap("确定");
  tap(icon("download_normal.png").nth(0));
  tap("下载简历");
  const localserver::Resume& found = *resumes.find(server["hire.downloadresume"].last().value("rid").toLongLong());
  see(customersPhones.emplace_back(own(found.phone)));
  tap("关闭");
  see("可用简历点数：19");
  backToTheTabs();
  tap("简历管理");
  tap("下载");
  see(found.name);
  const QString district = texts().filter(" / ").value(0).section(' ', 0, 0);
  EXPECT_THAT(server.get<localserver::Places>().partsOf(BEIJING),
              testing::Contains(testing::Field(&localserver::Locality::name, district)));
  back();

  // The recruiter invites some of the recommended job seekers.
  tap("消息");
  scrollTo("推荐求职者");
  tap("推荐求职者");
  tap("知道了");
  tap("全选");
  for (int row = 0; row < 2; ++row) tap(icon("checkboxback.png").nth(row));
  tap("发送邀请");
  see("共2位求职者收到邀请！", 20);
  backToTheTabs();

  // The recruiter chats with the applicant.
  hear(application.uid, demo::RECRUITER, "夜班是几点到几点？");
  tap("夜班是几点到几点？");
  write(application.uid, "晚十点到早六点，明天来面试吧");
  backToTheTabs();

  // The first tap on "一键优化" (optimise all) concerns only the jobs that were found right after the login. The new
  // job is found by another check, and needs to be optimised, since it has hardly any views.
  tap("管理");
  tap("一键优化");
  see("已为您优化以下职位", 30);
  back();
  tap("再次检测");
  tap("一键优化");
  see("已为您优化以下职位", 30);
  see(job);
  EXPECT_TRUE(server.get<localserver::Jobs>().find(recruiter, recruiter.posts.first().id)->isPremium());
}

TEST_F(Day, ANewShopsFirstJobBringsAnApplicantAndOpensTheResumes) {
  startLogin(demo::NEW_RECRUITER);
  tap("餐馆");
  type("店铺名称", "阿娘面馆");
  type("联系电话", "021-58881234");
  tap("我要招人");
  tap("厨师长");
  tap("发布职位");
  see("收到邀请");
  backToTheTabs();
  tap("消息");
  tap("收下了");

  receiveApplication(demo::NEW_RECRUITER, "厨师长");
  const quint64 applicant =
      server.get<localserver::Resumes>().filedBy(person(demo::NEW_RECRUITER.uid)).first().resume->uid;
  tap("消息");
  hear(applicant, demo::NEW_RECRUITER, "还招厨师吗？");
  tap("还招厨师吗？");
  write(applicant, "招的");
  backToTheTabs();

  tap("管理");
  tap("简历搜索");
  tap("收银员");
  tap(icon("download_normal.png").nth(0));
  tap("下载简历");
  see("下载成功");
}

}  // namespace velmora
