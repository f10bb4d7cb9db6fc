/*
 * Takes the recruiter through the search for job seekers and the paid download of a résumé. City,
 * district, age, experience and keyword end up as parameters of hire.searchlist, and lastSearch()
 * reads them back from the latest request for a first page. A download takes two calls in a fixed
 * order: hire.downloadconfirm1 decides whether the pop-up offers it, and hire.downloadresume, sent
 * from that pop-up, brings the number. Tests hold or replace an answer before the tap that asks
 * for it.
 */
#include "Searching.h"
#include "events/RechargeEvent.h"
#include "model/RechargeInfoVO.h"
#include "mvc/Framework.h"
#include "runtime/Limits.h"
#include "runtime/TextLabel.h"
#include "ui/component/Button.h"
#include "zp/ZPEvents.h"
#include "zp/cities/Cities.h"

namespace velmora {
namespace {

class ResumeSearches : public Searching {
 protected:
  // Returns the conditions of the last search, as in "age=2 localid=1".
  QString lastSearch() {
    // Pages loaded by scrolling repeat the conditions, so only requests for page 1 count as
    // searches.
    const auto values = server["hire.searchlist"].with("p", "1").last().values;
    QStringList pairs;
    // The fixed order of keys makes the result comparable, and a parameter that was not sent is
    // missing from it. The inner parentheses are needed: key + '=' alone would move the pointer
    // instead of joining text.
    for (const char* key : {"age", "exper", "localid", "keyword"})
      if (values.contains(key)) pairs += key + ('=' + values.value(key));
    return pairs.join(' ');
  }
  void choose(const char* filter, const Target& option) {
    tap(filter);
    tap(option);
  }
};

TEST_F(ResumeSearches, OfThousandsOfHotPositionsTheFirstHundredsAreShown) {
  server["hire.hotpositionlist"].say(R"({"resultcode": 0, "result": [)" +
                                     QByteArray(R"({"catename": "服务员"},)").repeated(3000) + "{}]}");
  openSearch();
  see("热门职位");
  EXPECT_EQ(get<Button>(Target("服务员").nth(0)).parent()->numChildren(), limits::ROWS);
}

TEST_F(ResumeSearches, FiltersAddUpAndComeBackWithTheScreen) {
  openSearch();
  see("赠送简历点数：2");
  see("剩余推广金额：226.5元");
  see("北京");
  tap("服务员");
  EXPECT_EQ(lastSearch(), "localid=1 keyword=服务员");
  EXPECT_FALSE(reported("zp_hot_position").isEmpty());
  choose("区域", Target("海淀").nth(0));
  // The new keyword is only typed, not searched for. The next choice of a filter must send it
  // along.
  type("服务员", "店&长");
  choose("年龄", "21-30岁");
  choose("经验", "无经验");
  EXPECT_EQ(lastSearch(), "age=2 exper=1 localid=1143 keyword=店&长");
  see("没有找到合适的简历");
  // Unlike in the inbox, 不限 takes the parameter out altogether, as the search after reopening
  // shows.
  choose("无经验", "不限");

  back();
  openSearch();
  for (const char* text : {"店&长", "海淀", "21-30岁", "经验"}) see(text);
  EXPECT_EQ(lastSearch(), "age=2 localid=1143 keyword=店&长");
  EXPECT_EQ(server["hire.hotpositionlist"].count(), 1);

  tap("北京");
  tap("S");
  tap("上海");
  see("区域");
  // A district belongs to its city, so the new city's id 2 replaces 1143 and the filter reads 区域
  // again.
  EXPECT_EQ(lastSearch(), "age=2 localid=2 keyword=店&长");
  type("店&长", "服务员");
  tap("上海");
  tap("北京");
  EXPECT_EQ(lastSearch(), "age=2 localid=1 keyword=服务员") << "it stands in the field, as for the other filters";

  server["hire.getremains"].say(R"({"resultcode": 0, "result": {}})");
  logIn(demo::RECRUITER);
  openSearch();
  see("热门职位");
  see("北京");
  see("赠送简历点数：0");  // the server leaves out amounts that are 0
  see("剩余推广金额：0元");
  server["hire.getremains"].mend();
  // The event carries an empty record, so the new amount can only come from asking the server
  // again.
  Framework::getInstance().broadcast(IMEvent::RECHARGE_RESULT_CALLBACK, std::make_shared<RechargeInfoVO>());
  see("剩余推广金额：226.5元");
}

TEST_F(ResumeSearches, AReturnFromAResumeKeepsTheDistrictOfANewCity) {
  openSearch();
  tap("北京");
  tap("S");
  tap("上海");
  // Before the first search a new city is merely remembered.
  EXPECT_EQ(server["hire.searchlist"].count(), 0);
  tap("收银员");
  choose("区域", Target("浦东").nth(0));
  const int searches = server["hire.searchlist"].count();
  tap(hit(0));
  see("简历详情");
  back();
  wait(1);
  EXPECT_EQ(server["hire.searchlist"].count(), searches);
  EXPECT_EQ(lastSearch(), "localid=1411 keyword=收银员");
}

TEST_F(ResumeSearches, ACityOfFourCharactersIsReadWhole) {
  openSearch();
  Framework::getInstance().broadcast(ZPEvent::CITY_CHANGE, DispLocal{1, "乌鲁木齐"},
                                     ZPCityListFromViewType::RESUME_SEARCH);
  // The city stands in two layouts, before and after a search. The tap at the end of the first
  // round leads to the second.
  for (const char* button : {"热门职位", "区域"}) {
    see(button);
    const auto& city = get<TextLabel>("乌鲁木齐");
    EXPECT_GE(city.width(), city.block().preferredSize().width()) << button;
    if (shows("收银员")) tap("收银员");
  }
}

TEST_F(ResumeSearches, AFailedPageIsAskedForAgainAndALateOneIsDropped) {
  openSearch();
  choose("搜索", "年龄");
  server["hire.searchlist"].with("p", "2").next().refuse(-2, "系统繁忙");
  tap("31-40岁");
  scrollToEnd();
  // Scrolls again on each try, because page 3 can only be asked for once page 2 has come at the
  // second attempt.
  waitUntil([this] { return scrollToEnd(), server["hire.searchlist"].with("p", "3").count() > 0; }, 60);
  EXPECT_THAT(server["hire.searchlist"].with("age", "3").values("p").mid(0, 4),
              testing::ElementsAre("1", "2", "2", "3"));

  // The search for 16-20岁 is still unanswered when the next one starts. Its rows must not appear
  // under the newer keyword.
  server["hire.searchlist"].next().hold();
  choose("31-40岁", "16-20岁");
  type("职位或关键词", "没有这样的人");
  tap("搜索");
  server["hire.searchlist"].release();
  see("没有找到合适的简历");

  type("没有这样的人", " ");  // a blank is no condition
  tap("搜索");
  wait(1);
  EXPECT_EQ(lastSearch(), "age=1 localid=1");
}

TEST_F(ResumeSearches, WhatIsRefusedIsNeitherShownAsNothingNorKept) {
  for (const char* command : {"hire.getremains", "hire.hotpositionlist", "hire.targetarea", "hire.searchlist"})
    server[command].next().refuse(-1, "系统繁忙");
  openSearch();
  see("--");
  EXPECT_FALSE(shows("热门职位"));
  EXPECT_EQ(hint(), "");
  type("职位或关键词", "收银员");
  tap("搜索");
  see("系统繁忙");
  tap("重试");
  // The first two taps open and close the filter without a hint about the refused districts. The
  // third opens it again, and now the options come.
  tap("区域");
  tap("区域");
  EXPECT_EQ(hint(), "");
  tap("区域");
  see("不限");
  tap("区域");
  EXPECT_FALSE(shows("不限"));
}

TEST_F(ResumeSearches, ADownloadThatIsDeniedBringsNoNumber) {
  findCashiers();
  const Target download = icon("download_normal.png").nth(0);
  server["hire.downloadconfirm1"].next().say(R"({"resultcode":0,"result":{"canDown":"false","msgContent":"已关闭"}})");
  tap(download);
  EXPECT_EQ(popUp(), QStringList({"已关闭", "确定"}));
  tap("确定");
  tap(download);
  // The points vanish after the offer was made, so the refusal comes from the second call.
  server.get<localserver::ResumeSales>().pointsOf(recruiter()) = {0, 0};
  tap("下载简历");
  EXPECT_EQ(popUp(), QStringList({"下载条件已变化，请重新确认", "确定"}));
  tap("确定");
  server.get<localserver::ResumeSales>().pointsOf(recruiter()) = {1, 0};
  // This success brings no phone number. The server's message is shown all the same.
  server["hire.downloadresume"].next().say(R"({"resultcode":0,"result":{"success":"true","msgContent":"已下载"}})");
  tap(download);
  tap("下载简历");
  EXPECT_EQ(popUp(), QStringList({"已下载", "确定"})) << "it has cost a point";
}

TEST_F(ResumeSearches, NothingIsOfferedOverAnotherScreen) {
  findCashiers();
  server["hire.downloadconfirm1"].next().hold();
  tap(icon("download_normal.png").nth(0));
  Framework::getInstance().broadcast(ZPEvent::SHOW_JOBSEEKER_VIEW_EVENT);
  see("陈小梅");
  server["hire.downloadconfirm1"].release();
  wait(1);
  EXPECT_EQ(popUp(), QStringList());
}

TEST_F(ResumeSearches, WhatADownloadAsksAndBringsWaitsUntilHeHasTyped) {
  findCashiers();
  const std::pair<const char*, Target> steps[] = {{"hire.downloadconfirm1", icon("download_normal.png").nth(0)},
                                                  {"hire.downloadresume", "下载简历"}};
  for (const auto& [call, button] : steps) {
    server[call].next().hold();
    tap(button);
    // Puts the recruiter into the keyword field, where a pop-up would interrupt his typing. 搜索
    // ends the typing, and only then may the answer show; in the second round its button comes
    // from the first pop-up.
    tap("收银员");
    server[call].release();
    wait(1);
    EXPECT_EQ(popUp(), QStringList()) << call;
    tap("搜索");
    wait(1);
  }
  EXPECT_THAT(alert().toStdString(), testing::HasSubstr("求职者电话"));
}

TEST_F(ResumeSearches, WhatWaitsUntilHeHasTypedIsAskedOnce) {
  findCashiers();
  const auto verdict = server["hire.downloadconfirm1"];
  verdict.next().hold();
  tap(icon("download_normal.png").nth(0));
  tap("收银员");
  verdict.release();
  wait(1);
  // The earlier verdict is still waiting for the typing to end. This tap asks for a new one, and
  // after the download no second question may be left behind.
  tap(icon("download_normal.png").nth(0));
  EXPECT_EQ(verdict.count(), 2);
  wait(1);
  tap("下载简历");
  tap("关闭");
  wait(1);
  EXPECT_EQ(popUp(), QStringList());
}

TEST_F(ResumeSearches, ADownloadTurnsTheRowsButtonIntoACall) {
  findCashiers();
  const Target download = icon("download_normal.png").nth(0);
  tap(download);
  tap("下载简历");
  const QString number =
      server.get<localserver::Resumes>().find(server["hire.downloadresume"].values("rid").last().toLongLong())->phone;
  EXPECT_THAT(alert().toStdString(), testing::HasSubstr("求职者电话:" + number.toStdString()));
  tap("拨打电话");
  EXPECT_EQ(opened, QList{QUrl("tel:" + number)});
  see("赠送简历点数：1");

  server["hire.downloadconfirm1"].next().say(
      R"({"resultcode":-98,"resultmsg":"无需重复下载","result":{"phone":"13800000000"}})");
  // The first row now has a call button, so the same target finds the second row. The answer
  // refuses the download but includes the number, which is why that row can be called as well.
  tap(download);
  EXPECT_EQ(popUp(), QStringList({"无需重复下载", "确定"}));
  tap("确定");
  tap(icon("call_normal.png").nth(1));
  EXPECT_EQ(opened.last(), QUrl("tel:13800000000"));
  EXPECT_EQ(screen(), "ZPResumeSearchView");
  EXPECT_FALSE(reported("zp_resume_download_click_0_1").isEmpty());
}

}  // namespace
}  // namespace velmora
