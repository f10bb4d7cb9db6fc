#include "Day.h"
#include "localserver/chat/ChatServer.h"
#include "runtime/TextField.h"

namespace velmora {

void Day::otherTradesRoad() {
  constexpr quint64 STRANGER = demo::ZHAO_MIN;
  const localserver::Person& merchant = person(demo::OTHER.uid);

  // The merchant publishes a room, refreshes the post and deletes it.
  for (const char* choice : {"发布", "房产", "合租"}) tap(choice);
  tap(Target("北京").nth(0));
  tap("请选择卧室");
  tap("确定");
  type("面积:", "18");
  type("租金:", "2930");
  tap("发布");
  see("分享给客户");
  const QString post = merchant.posts.first().text;
  EXPECT_TRUE(post.endsWith(" 2930元/月")) << post.toStdString();
  backToTheTabs();
  tap(icon("desk/post.png"));
  tap(Target("刷新").near(post));
  tap("确定");
  read("刷新信息成功");
  tap(post);
  tap("删除");
  tap("确定");
  read("删除成功");
  pull();
  see("实木书桌");
  EXPECT_FALSE(shows(post));
  backToTheTabs();

  // The merchant accepts a friend request.
  server.get<localserver::ChatServer>().friends.ask(STRANGER, merchant.uid, "想看看书桌");
  tap("消息");
  tap("系统消息");
  tap("赵敏");
  tap("同意并添加");
  EXPECT_EQ(alert(), "您已经同意并添加赵敏为好友");
  tap("确定");
  backToTheTabs();

  // The merchant adds a quick reply, and answers the new friend with it.
  const QString reply = "五环以内免费送货";
  tap("设置");
  tap("快捷回复");
  tap("添加新回复");
  type(a<TextField>(), reply);
  tap("完成");
  backToTheTabs();
  tap("消息");
  hear(STRANGER, demo::OTHER, "书桌包送吗？");
  tap("书桌包送吗？");
  if (!shows("自定义快捷回复")) tap(icon("chat/more.png"));
  scrollTo(reply);
  tap(reply);
  tap("发送");
  EXPECT_THAT(server["msg.send"].values("msg_data").filter(reply), testing::SizeIs(1));
  backToTheTabs();

  // The merchant opens the customer book.
  tap("客户");
  tap("客户名片");
  see("添加客户");

  // The merchant changes their trade to car dealer. The conversation must still be there. The car search must not have
  // the filter of another dealer who has used this phone before.
  tap("设置");
  tap("身份选择");
  tap(demo::DEALER.trade);
  tap("确定");
  see("收车");
  tap("消息");
  see(reply);
  tap(icon("collectCarTabIconNorm.png"));
  if (shows(icon("collectCarViewGuide.png"))) tap(icon("collectCarViewGuide.png"));
  see("品牌");
}

}  // namespace velmora
