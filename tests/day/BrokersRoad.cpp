#include "Day.h"
#include "localserver/leads/Leads.h"
#include "localserver/pay/Till.h"

namespace velmora {

void Day::brokersRoad() {
  constexpr quint64 VISITOR = demo::CAO_YING;
  const localserver::Person& broker = person(demo::BROKER.uid);

  // The broker checks in.
  tap("立即签到");
  tap("确定");
  tap("小区签到");
  see("我已连续签到1天");
  back();

  // The broker publishes a flat with two photos.
  tap("发布");
  tap("二手房");
  tap("光华里");  // the nearest estate is proposed
  type("请输入小区名称", "富力");
  tap("富力城");
  addPhoto("添加照片");
  addPhoto(icon("gallery_add.png"));
  type("户型:", "2");
  type("面积:", "87");
  type("售价:", "637");
  tap("发布");
  see("分享给客户");
  const localserver::Post flat = broker.posts.first();
  const QString id = own(QString::number(flat.id)), title = own(flat.text);
  EXPECT_TRUE(title.contains("富力城") && title.endsWith(" 637万")) << title.toStdString();
  backToTheTabs();

  // The broker finds the flat among their listings, and pushes it.
  tap("二手房管理");
  tap(icon("guideList.png"));
  tap(title);
  tap("优先推送");
  tap("3天");
  read("成功");

  // The broker pins the flat for longer than the balance lasts.
  tap("置顶");
  tap("置顶时长");
  tap("30天");
  tap("确认置顶");
  EXPECT_GT(payTheShortfall(demo::BROKER), 0);
  read("设置置顶成功");
  backTo("EstateDetailView");
  see("置顶中");
  EXPECT_EQ(server.get<localserver::Till>().yuanOf(broker), 0);
  back();
  tap("推送房源");
  see(title);
  tap("在线推广");
  see(title);
  backToTheTabs();

  // A visitor looks at the flat, and the broker answers with a card, a chat message that shows the flat.
  server.get<localserver::Leads>().visit(VISITOR, broker.uid, 0);
  tap("消息");
  tap("访客足迹");
  see("访问了 " + title);
  tap(own("曹颖"));
  tap(icon("quickAnswer.png"));
  tap("快速应答");
  see("已应答");
  const QString photo = QFileInfo(server.get<localserver::Posts>().standing(flat).picture).baseName();
  EXPECT_NE(photo, "");
  EXPECT_THAT(sentTo(VISITOR).filter(id).filter(photo), testing::SizeIs(1));
  const QString phone = customersPhones.emplace_back(own("13712340917"));
  hear(VISITOR, demo::BROKER, "想贷四百万，电话" + phone);
  backToTheTabs();

  // The broker adds the visitor to the customer book.
  tap("客户");
  tap("客户名片");
  tap("添加客户");
  type("客户的称呼", "曹颖");
  type("手机或座机号码", phone);
  tap("添加跟进");
  tap("方式");
  tap("带看房");
  type("最多10个字", own("周六看富力城"));
  tap("保存");
  tap("保存");
  read("添加成功");
  see("周六看富力城");
  tap("发送房源");
  see(title);
  backToTheTabs();
  see("曹颖");

  // The broker calculates the customer's mortgage: twenty years at 6.55%.
  tap("工作台");
  scrollTo("常用工具");
  tap("常用工具");
  tap("房贷");
  type("请输入金额", "400");
  tap("开始计算");
  see(own("29940.79元"));
}

}  // namespace velmora
