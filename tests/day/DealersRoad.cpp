#include "Day.h"
#include "desk/DeskScreen.h"
#include "localserver/car/CarMarket.h"
#include "localserver/car/CarStock.h"
#include "localserver/leads/Leads.h"
#include "localserver/people/SmsCodes.h"
#include "localserver/posts/ClickPromotions.h"
#include "ui/component/TextInput.h"
#include "ui/imcomponents/IMTextArea.h"

namespace velmora {

void Day::dealersRoad() {
  constexpr quint64 VISITOR = demo::CHUN, DEALERS_PHONE = 13800001003;
  const localserver::Person& dealer = person(demo::DEALER.uid);
  see("显示中74 刷新12 精准推广3 优先推送2");

  // The dealer publishes a car.
  tap("车源管理");
  tap("发布");
  tap("二手车");
  for (const char* choice : {"请选择车辆品牌", "碧涛", "请选择车系", "潮生", "请选择车型", "舒适型", "请选择颜色"})
    tap(choice);
  tap(Target("色").nth(1));
  tap("请选择上牌时间");
  tap("确定");
  type("请填写里程", "4.2");
  type("请填写售价", "15.83");
  addPhoto("添加照片");
  scrollTo("补充说明");
  type("补充说明", own("个人一手车，全程4S店保养，支持第三方检测。"));
  tap(Target("发布").nth(0));
  see("知道了", 20);
  tap("知道了");
  own(QString::number(dealer.posts.first().id));
  const QString price = own("15.83万元");
  wait(1);

  // The dealer promotes the car in two ways: by "优先推送" (push), and by "精准推广" (click promotion), which must be
  // confirmed with a code from a text message.
  tap(price);
  tap("优先推送");
  tap("3天");
  read("操作成功");
  server.get<localserver::ClickPromotions>().asksForCode = true;
  tap("精准推广");
  tap("添加城市");
  tap("广州");
  tap("我已阅读并同意");
  tap("确定推广");
  read("操作存在风险");
  type("请输入验证码", QString::fromStdString(server.get<localserver::SmsCodes>().sentTo(DEALERS_PHONE)));
  tap("提交");
  read("操作成功");
  see("使用中");
  back();
  for (const char* list : {"优先推送", "精准推广"}) {
    tap(list);
    see(price);
  }

  // The desk counts the new car, its promotions and its first visitor.
  server.get<localserver::Leads>().visit(VISITOR, dealer.uid, 0);
  backToTheTabs();
  see("显示中75 刷新12 精准推广4 优先推送3");
  waitUntil([this] { return get<DeskScreen>().fangKeCount() == 1; });

  // The dealer posts on the urgent board that a car is wanted.
  const QString wish = own("急求三年内的碧涛潮生，白色优先");
  tap("急求急售");
  tap("发布急求");
  type(a<IMTextArea>(), wish);
  tap("发布城市");
  tap("确定");
  type(a<TextInput>().nth(0), "黄志强");
  type(a<TextInput>().nth(1), QString::number(DEALERS_PHONE));
  tap("发布");
  waitUntil([this] { return screen() == "CarQuickBusinessListView"; }, 8);
  tap("管理急求");
  see(wish);
  backToTheTabs();

  // The dealer finds such a car in the market, and writes to its seller.
  tap(icon("collectCarTabIconNorm.png"));
  tap(icon("collectCarViewGuide.png"));
  for (const char* choice : {"品牌", "碧涛", "潮生"}) tap(choice);
  wait(1);
  tap(Target("碧涛 潮生").nth(0));
  tap("聊天");
  arriveAt("ChatView");
  const QList<localserver::CarMarket::Offer>& offers = server.get<localserver::CarMarket>().offers;
  const QString id = server["/misc/getpostinfo"].last().value("postid");
  const auto offer = std::ranges::find_if(offers, [&](const auto& one) { return QString::number(one.id) == id; });
  ASSERT_NE(offer, offers.end());
  EXPECT_EQ(offer->series->name, "潮生");
  write(offer->seller->uid, "车还在吗？今天可以上门看车");
  EXPECT_THAT(sentTo(offer->seller->uid).filter(id), testing::SizeIs(1));
  hear(offer->seller->uid, demo::DEALER, "还在，下午三点以后都行");
}

}  // namespace velmora
